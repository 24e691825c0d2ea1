#pragma once
#include "engine/ui/text.h"
#include "table/objects/TableObjectInterfaces.h"
#include "table/views/TableViewInterfaces.h"
#include "table/views/TileView.h"
#include "table/views/TileViewContainer.h"

namespace Tessaro {

// The pile in the middle, its top tile face down, and beside it the indicator.
class PoolView : public TileViewContainer, public IPoolPileView {
public:
    void OnTopTileUpdated(const TilePtr& tile) override;    // ignored while the last one is there
    void AddRackView(const engine::Ref<IRackView>& rackView) override;
    void SetStackView(const engine::Ref<IStackPileView>& stackView) override { _stackPile = stackView; }
    void OnTilePushedToRack(const TilePtr& tile, int rackIndex) override;
    void OnTilePushedToStack(const TilePtr& tile) override;
    void OnTileCountChanged(int count) override;
    void SetSpectator(bool) override {}
    void SetPoolListener(const std::shared_ptr<IPoolListener>& listener) override { _poolListener = listener; }
    void SetTrumpTile(int tileId) override;
    void OnShowedTrump() override;

    void ResetRemainingCount();
    void Dispose() override;
    void Describe(engine::Fields& fields) override;

protected:
    TileView* PopTopTileView(const TilePtr& tile);    // null when there is no listener to lend one
    engine::Ref<IRackView> GetRackView(int rackIndex) const;
    void PushTileViewToRackView(int rackIndex, TileView& view);
    void PushWithDragToRackView(int rackIndex, TileView& view, engine::Vec3 position);

private:
    engine::Ref<BasicTileView> trumpTile, fakeTrumpTile;    // the second one wobbles when somebody shows the indicator
    engine::Ref<engine::Text> counterText;
    engine::Ref<engine::Node> tilePoolObject;    // the tiles below the top one
    float rotation = 0;                          // degrees

    std::weak_ptr<IPoolListener> _poolListener;
    std::vector<engine::Ref<IRackView>> _rackViews;    // as the pile counts them
    engine::Ref<TileView> _topTileView;
    engine::Ref<IStackPileView> _stackPile;
    engine::OwnedTween _wobble;
};

// The pile as the player draws from it, by pressing the top tile.
class BasicPlayerPoolView : public PoolView, public IPlayerPoolPileView {
public:
    void SetPlayerPool(const std::shared_ptr<IPlayerPool>& pool) override { _playerPool = pool; }
    void SetPlayerRackView(const engine::Ref<IRackView>& rackView) override { _playerRackView = rackView; }
    void AddRackView(const engine::Ref<IRackView>& rackView) override;
    void OnTilePushedToRack(const TilePtr& tile, int rackIndex) override;
    void OnTileBeginDrag(TileView& view, engine::Vec3 position) override;
    void OnEmptyButtonPressed();
    void OnUpdate(float seconds) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> cue;    // that the player may draw, or finish with the tile in his hand
    engine::Ref<IRackView> _playerRackView;
    std::weak_ptr<IPlayerPool> _playerPool;
    bool _pushedToPlayer = false;    // inside the player's own press
    engine::Vec3 _beginDragPos;
};

class BasicRemotePoolView : public PoolView {
public:
    void SetSpectator(bool isSpectator) override {
        if (isSpectator) SetLocalPosition(spectatorPosition);
    }
    void Describe(engine::Fields& fields) override;

private:
    engine::Vec3 spectatorPosition;
};

}    // namespace Tessaro
