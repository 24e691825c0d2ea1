#include "table/screen/GoingDoublePopup.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void GoingDoublePopup::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("tile", tile);
    fields.Link("context", context);
    fields.Link("emptyNote", emptyNote);
    fields.Operation("Hide", this, &GoingDoublePopup::Hide);
}

void GoingDoublePopup::Show(const std::vector<TilePtr>& tiles) {
    if (GetNode().IsActive()) return;
    BaseView::Show();
    emptyNote->SetActive(tiles.empty());
    for (const TilePtr& shown : tiles) {
        bool isThere = false;
        for (const auto& made : _tileList)
            if (made->TileId() == shown->Id) {
                made->GetNode().SetActive(true);
                isThere = true;
            }
        if (isThere) continue;
        const engine::Ref<engine::Node> copy = tile->GetNode().Copy(context.Get());
        copy->Get<UITile>()->SetTile(shown);
        copy->SetActive(true);
        _tileList.push_back(copy->Get<UITile>());
    }
}

void GoingDoublePopup::Hide() {
    for (const auto& made : _tileList) made->GetNode().SetActive(false);
    BaseView::Hide();
}

void GoingDoublePopup::Dispose() {
    BaseView::Dispose();
    _tileList.clear();
}

}    // namespace Tessaro
