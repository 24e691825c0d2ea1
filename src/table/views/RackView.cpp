/*
 * Hands a rack's discarded tile to its stack view, or back to the rack's pool when no such stack
 * is set.
 */
#include "table/views/RackView.h"

#include "table/views/StackView.h"

namespace Tessaro {

void RackView::SetStackView(const engine::Ref<IStackPileView>& stackView) {
    _stackView = stackView.As<Tessaro::StackView>();
}

void RackView::PushToStack(TileView& tileView) {
    if (_stackView) _stackView->Push(tileView);
    else if (const auto rack = Rack.lock()) rack->AddToPool(tileView);
}

}    // namespace Tessaro
