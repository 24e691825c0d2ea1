#pragma once
#include "table/rules/Rack.h"
#include "table/rules/RackList.h"

namespace Tessaro {

class InfoBarModel;

// The player's own rack: the hand, and the right to draw and discard. It moves tiles at once; the server confirms
// later.
class PlayerRack : public Rack, public IPlayerRack {
public:
    PlayerRack(IServiceLocator& locator, IContext* context);

    const RackList& TileListInRack() const { return _tileListInRack; }
    void AddTile(const TilePtr& tile) { _tileListInRack.Add(tile); }
    void AddTileAt(const TilePtr& tile, Index2D index);
    void SetTileIndex(const TilePtr& tile, Index2D index) { _tileListInRack[index] = tile; }
    void AddTiles(const std::vector<TilePtr>& tiles);                    // the deal
    void AddTilesForGameEnd(const std::vector<TileSetPtr>& tileSets);    // the winner's hand
    void OnTurnStarted() { _canDrawTile = true; }
    void OnTileDrawn() { SetRights(/*canDraw=*/false, /*canPush=*/true); }    // the server tells later which tile it is
    void OnTurnEnded();
    void Reset();

    bool CanDraw() const override { return _canDrawTile; }
    bool CanPush() const override { return _canPushTile; }
    void PushTile(const TilePtr& tile, bool fromLeft) override;
    bool TryToPullTile(const TilePtr& tile) override;

    std::optional<Index2D> GetItemIndex(const Tile& tile) const override { return _tileListInRack.GetItemIndex(tile); }
    void UpdateSets() override { _tileSets = _tileListInRack.GetSets(Indicator); }
    void UpdateEmptyTile(const TilePtr& tile) override { _tileListInRack.UpdateWithEmptyTile(tile); }
    void SetSets(const std::vector<TileSetPtr>& sets) override { _tileSets = sets; }
    int GetTileCount() const override { return _tileListInRack.Count(); }
    bool IsTrumpTurn() const override;
    void RemoveTile(const TilePtr& tile) override { _tileListInRack.Remove(*tile); }
    bool TryToMoveTileSetAt(const TileSetPtr& tileSet, Index2D targetIndex, const TilePtr& holdingTile) override;
    bool TryToPushTileToStackPile(const TilePtr& tile) override;
    void PushTileToStackPileForAutoThrow(const TilePtr& tile) override;
    bool TryToInsertAt(Index2D index, const TilePtr& tile) override;
    engine::Task<std::shared_ptr<RackList>> PairSort() const override { return Sort(OkeySorter::SortType::Pair); }
    engine::Task<std::shared_ptr<RackList>> SmartSort() const override { return Sort(OkeySorter::SortType::Regular); }
    TilePtr GetItemAt(Index2D index) const override { return _tileListInRack[index]; }
    TileSetPtr TryToGetSet(const TilePtr& tile) const override;
    void TryFinishGame(const TilePtr& finishedTile, bool wasOnlyDrawn) override;
    void SendTrumpRequest(int tileId) override;
    void ApplySort(const RackList& grid) override;

protected:
    virtual void OnTilePushedToStackPile(const TilePtr& tile) = 0;    // by the player
    virtual std::string GetUserId() const = 0;
    void SetRights(bool canDraw, bool canPush);
    void OnFinishRefused();

    const std::shared_ptr<InfoBarModel> _infoBarModel;

private:
    engine::Task<std::shared_ptr<RackList>> Sort(OkeySorter::SortType sortType) const;
    bool MayPush() const;    // else the player reads why not
    void Discard(const TilePtr& tile);
    engine::Ref<IPlayerRackView> PlayerRackView() const { return RackView.As<IPlayerRackView>(); }

    RackList _tileListInRack;
    std::vector<TileSetPtr> _tileSets;
    bool _canDrawTile = false, _canPushTile = false;
    TilePtr _pulledTileFromLeft;    // in this turn
    std::string _whyNoWin;          // text key: why the player's try to finish was refused; empty: he isn't told
    std::shared_ptr<OkeySorter> _smartSorter = std::make_shared<OkeySorter>();
};

}    // namespace Tessaro
