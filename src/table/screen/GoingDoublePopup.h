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
    engine::Ref<UITile> tile;                      // made anew for each
    engine::Ref<engine::Node> context;             // where they lie
    engine::Ref<engine::Node> emptyNote;           // in their place, when there are none
    std::vector<engine::Ref<UITile>> _tileList;    // all that there have been
};

}    // namespace Tessaro
