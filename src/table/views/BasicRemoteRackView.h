#pragma once
#include "table/views/RackView.h"
#include "table/views/TablePositionPointPair.h"

namespace Tessaro {

// Another player's rack: nobody sees its tiles. They vanish at the seat, and come from there.
class BasicRemoteRackView : public RackView {
public:
    void SetPosition(TablePosition position) override;
    void OnRackRepositioned();
    TileView* GetTileView(const TilePtr& tile) override;
    void Push(TileView& tileView) override;
    void OnTilePushedToStackPile(const TilePtr& tile, bool isAutoMove) override;
    void Reset() override {}
    void Describe(engine::Fields& fields) override;

private:
    std::vector<TablePositionPointPair> pairs;
    engine::Ref<ObjectPositioner> _place;
};

}    // namespace Tessaro
