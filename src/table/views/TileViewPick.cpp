#include "table/views/TileViewPick.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void TileViewPick::Describe(engine::Fields& fields) {
    NodeView::Describe(fields);
    fields.Value("cursor", cursor, engine::Need::Optional);
    fields.Link("spRenderer", spRenderer);
}

void TileViewPick::Initialize() {
    SetShow(false);
    NodeView::Initialize();
}

void TileViewPick::SetShow(bool show) {
    GetNode().SetActive(show);
    if (!show) _isOnPick = false;
}

}    // namespace Tessaro
