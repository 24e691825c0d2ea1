#pragma once
#include "shell/ui/SpriteButton.h"
#include "table/objects/TableObjectInterfaces.h"
#include "table/views/TableViewInterfaces.h"
#include "table/views/TileView.h"
#include "table/views/TileViewContainer.h"

namespace Tessaro {

// What a player discarded, the last tile on top. Only that one can be touched.
class StackView : public TileViewContainer, public IStackPileView {
public:
    void Push(TileView& tileView);    // flies there from wherever it is
    TileView* Pop();
    TileView* Peek() const { return _tileViews.empty() ? nullptr : _tileViews.back().Get(); }

    void SetTilePool(const std::shared_ptr<ITilePool>& pool) override { _tilePool = pool; }
    void SetRack(const engine::Ref<IRackView>& rackView) override { RackView = rackView; }
    void SetStackPile(const std::shared_ptr<IStackPile>& stackPile) override { _stackPileListener = stackPile; }
    void SetPosition(TablePosition position) override { _position = position; }
    void OnTilePushedToRack(const TilePtr& tile) override;
    void OnTilePushedFromRack(const TilePtr&) override {}    // the rack's view brings it
    void OnTilePushedFromPool(TileView& tileView) override { Push(tileView); }
    void OnFilled(const std::vector<TilePtr>& tiles) override;
    void Reset() override;
    void SetDoubleIndicatorActive(bool isActive) override;

    virtual void OnStackRepositioned();
    void ShowDoublePopup();
    void ShowCue(bool isShown) { cue->SetActive(isShown); }    // that the player's next move is here
    void Hide() override;
    void Describe(engine::Fields& fields) override;

protected:
    engine::Ref<IRackView> RackView;    // which draws from here

private:
    void Lay(TileView& tileView, int place);
    void Settle();    // sets which tile can be touched, and how the others lie below

    engine::Ref<SpriteButton> leftDoubleIndicator, rightDoubleIndicator;
    engine::Ref<engine::Node> cue;
    std::vector<engine::Ref<TileView>> _tileViews;
    std::weak_ptr<ITilePool> _tilePool;
    std::weak_ptr<IStackPile> _stackPileListener;
    TablePosition _position = TablePosition::Bottom;    // of who discards here
};

// The one that the player draws from, by pressing its top tile.
class BasicPlayerStackView : public StackView {
public:
    void Initialize() override;
    void SetPlayerStackPile(const std::shared_ptr<IPlayerStackPile>& stackPile) {
        _playerStackPileListener = stackPile;
    }
    void SetTile(const TilePtr& tile) {
        if (tileView) tileView->SetTile(tile);
    }
    void OnTileBeginDrag(TileView& view, engine::Vec3 position) override;
    void OnTilePushedToRack(const TilePtr&) override {}    // the press brings it
    void OnUpdate(float seconds) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<TileView> tileView;
    std::weak_ptr<IPlayerStackPile> _playerStackPileListener;
};

}    // namespace Tessaro
