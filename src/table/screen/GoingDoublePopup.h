#pragma once
#include "shell/screens/BaseView.h"
#include "table/screen/IGoingDoublePopup.h"
#include "table/views/UITile.h"

namespace Tessaro {

// All tiles of a discard stack, for who plays pairs.
class GoingDoublePopup : public BaseView, public IGoingDoublePopup {
public:
    void Show(const std::vector<TilePtr>& tiles) override;
    void Show() override {}    // not without tiles
    void Hide() override;
    void Dispose() override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<UITile> tile;                      // copied for each tile
    engine::Ref<engine::Node> context;             // holds the copies
    engine::Ref<engine::Node> emptyNote;           // shown when there are no tiles
    std::vector<engine::Ref<UITile>> _tileList;    // all copies made so far, for reuse
};

}    // namespace Tessaro
