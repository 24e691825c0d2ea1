#include "table/rules/PlayerRack.h"

#include <algorithm>

#include "engine/async/pool.h"
#include "server_link/requests/IRequestService.h"
#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/InfoBarModel.h"

namespace Tessaro {

PlayerRack::PlayerRack(IServiceLocator& locator, IContext* context)
    : Rack(locator, context), _infoBarModel(locator.Require<InfoBarModel>()) {}

bool PlayerRack::IsTrumpTurn() const { return ActiveGameModel->IsTrumpTurn; }

void PlayerRack::SetRights(bool canDraw, bool canPush) {
    _canDrawTile = canDraw;
    _canPushTile = canPush;
}

void PlayerRack::OnTurnEnded() {
    SetRights(/*canDraw=*/false, /*canPush=*/false);
    _pulledTileFromLeft = nullptr;
}

void PlayerRack::Reset() {
    if (RackView) RackView->Reset();
    OnTurnEnded();
    _whyNoWin.clear();
    _tileListInRack.Clear();
    _tileSets.clear();
    _smartSorter = std::make_shared<OkeySorter>();    // a new one, as a sort under way still uses the old
}

// --- tiles come

void PlayerRack::AddTileAt(const TilePtr& tile, Index2D index) {
    SetTileIndex(tile, index);
    if (const auto view = PlayerRackView()) view->OnTilesAdded({tile});
}

void PlayerRack::AddTiles(const std::vector<TilePtr>& tiles) {
    for (const TilePtr& tile : tiles) AddTile(tile);
    UpdateSets();
    if (const auto view = PlayerRackView()) view->OnTilesAdded(tiles);
}

void PlayerRack::AddTilesForGameEnd(const std::vector<TileSetPtr>& tileSets) {
    for (const TileSetPtr& set : tileSets)
        for (const TilePtr& tile : set->GetTiles()) AddTile(tile);
    if (const auto view = PlayerRackView()) view->OnEndGameTilesAdded(tileSets);
    UpdateSets();
}

void PlayerRack::PushTile(const TilePtr& tile, bool fromLeft) {
    SetRights(/*canDraw=*/false, /*canPush=*/true);
    _pulledTileFromLeft = fromLeft ? tile : nullptr;
    AddTile(tile);
    UpdateSets();
}

bool PlayerRack::TryToPullTile(const TilePtr& tile) {
    if (!tile || tile != _pulledTileFromLeft) return false;
    SetRights(/*canDraw=*/true, /*canPush=*/false);
    _pulledTileFromLeft = nullptr;
    RemoveTile(tile);
    return true;
}

// --- they move on the rack

bool PlayerRack::TryToInsertAt(Index2D index, const TilePtr& tile) {
    RemoveTile(tile);
    const bool isFree = _tileListInRack.TryToInsertWithShiftingAt(index, tile);
    UpdateSets();
    return isFree;
}

bool PlayerRack::TryToMoveTileSetAt(const TileSetPtr& tileSet, Index2D targetIndex, const TilePtr& holdingTile) {
    const bool isMoved = _tileListInRack.TryToMoveTileSet(*tileSet, targetIndex, *holdingTile);
    if (isMoved) UpdateSets();
    return isMoved;
}

TileSetPtr PlayerRack::TryToGetSet(const TilePtr& tile) const {
    const auto found =
        std::ranges::find_if(_tileSets, [&](const TileSetPtr& set) { return set->IsSorted() && set->Contains(*tile); });
    return found == _tileSets.end() ? nullptr : *found;
}

engine::Task<std::shared_ptr<RackList>> PlayerRack::Sort(OkeySorter::SortType sortType) const {
    return engine::StartOnPool([rack = _tileListInRack, sorter = _smartSorter, indicator = Indicator, sortType] {
        return rack.Sort(*sorter, indicator, sortType);
    });
}

void PlayerRack::ApplySort(const RackList& grid) {
    _tileListInRack.ApplySort(grid);
    UpdateSets();
}

// --- and leave it

bool PlayerRack::MayPush() const {
    if (!_canPushTile)
        _infoBarModel->AddMessage(
            Util::Localized(ActiveGameModel->IsMyTurn() ? "alert_pick_tile" : "alert_not_your_turn"));
    return _canPushTile;
}

void PlayerRack::Discard(const TilePtr& tile) {
    PushToStackPile(tile, /*isAutoMove=*/false);
    RemoveTile(tile);
    SetRights(/*canDraw=*/false, /*canPush=*/false);
}

bool PlayerRack::TryToPushTileToStackPile(const TilePtr& tile) {
    if (!MayPush()) return false;
    Discard(tile);
    OnTilePushedToStackPile(tile);
    UpdateSets();
    return true;
}

void PlayerRack::PushTileToStackPileForAutoThrow(const TilePtr& tile) {
    if (!_canPushTile) return;
    Discard(tile);
    UpdateSets();
}

// The server wants the sets by number, and decides whether they win.
void PlayerRack::TryFinishGame(const TilePtr& finishedTile, bool wasOnlyDrawn) {
    if (!MayPush()) return;
    const auto numberOf = [this](int id) {
        return (id > Tile::FakeOkeyIdLimit ? Indicator + 1 : id) % Tile::MaxTileIndex;
    };
    constexpr int pairsOfHand = 7;
    int pairs = 0;
    std::vector<std::vector<int>> board;
    for (const TileSetPtr& set : _tileListInRack.GetSets(Indicator, finishedTile.get())) {
        if (set->Count() < 2) continue;
        pairs += set->IsPair() || (set->Count() == 2 && set->Last()->IsJoker);    // two okeys are a pair, too
        std::vector<int>& ids = board.emplace_back();
        for (const TilePtr& tile : set->GetTiles()) ids.push_back(tile->Id);
        std::ranges::stable_sort(ids, {}, numberOf);
    }
    _whyNoWin = wasOnlyDrawn                      ? ""
                : ActiveGameModel->AmIGoingDouble ? "alert_only_pairs_win"
                : pairs == pairsOfHand            ? "alert_go_double_first"
                                                  : "alert_no_winning_hand";
    RequestService->SendGameEnd(finishedTile->Id, board, ActiveGameModel->GameId);
}

void PlayerRack::OnFinishRefused() {
    if (_whyNoWin.empty()) return;
    const bool isInTime = ActiveGameModel->IsMyTurn();    // else the server had moved for the player before
    _infoBarModel->AddMessage(Util::Localized(isInTime ? _whyNoWin : "alert_not_your_turn"));
}

void PlayerRack::SendTrumpRequest(int tileId) {
    RequestService->SendTrump(tileId);
    if (GetTileCount() >= FullHand) ActiveGameModel->IsTrumpTurn = false;    // the same tile may end the game next
}

}    // namespace Tessaro
