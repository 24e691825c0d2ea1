/*
 * Moves a stack to the point that its table position selects from pairs.
 * StackView::OnStackRepositioned runs after the move, so the base class already sees the new
 * place.
 */
#include "table/views/BasicRemoteStackView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void BasicRemoteStackView::Describe(engine::Fields& fields) {
    StackView::Describe(fields);
    fields.Records("pairs", pairs);
}

void BasicRemoteStackView::SetPosition(TablePosition position) {
    StackView::SetPosition(position);
    _place = Choose(pairs, position);
    OnStackRepositioned();
}

void BasicRemoteStackView::OnStackRepositioned() {
    if (_place) SetLocalPosition(_place->LocalPosition());
    StackView::OnStackRepositioned();
}

}    // namespace Tessaro
