/*
 * Turns drags, presses and clicks on the player's tiles into requests to the rack, and then sends
 * the tiles to the cells the rack gives them. A drag puts its tiles into _movingTileViews, shifts
 * them with the pointer and empties the list at the drop, where the container under the tile
 * decides what is asked for. Clicks work through _selectedView: one picks a tile, the next on the
 * rack itself moves it. Sorting runs as a coroutine, so its result is checked against the hand
 * before it is applied.
 */
#include <algorithm>

#include "engine/render/camera.h"
#include "shell/logging/Logger.h"
#include "table/rules/RackList.h"
#include "table/views/BasicPlayerRackView.h"
#include "table/views/PoolView.h"
#include "table/views/StackView.h"

namespace Tessaro {
namespace {

// Just drawn, and still face down.
bool IsHidden(const TileView& view) { return view.Tile() && view.Tile()->Id == Tile::PooledTileId; }

}    // namespace

// --- in the hand

void BasicPlayerRackView::SetTileMoveProperties(TileView& view) {
    const engine::Vec2 slot = SlotSize() * 1.05f;
    view.SetSize(slot.x, slot.y);
    view.SetHasShadow(true);
    view.SetRenderOrder(MovingTileRenderOrder);
    view.SetRenderLayerId(engine::Layer::UI);
}

// The delta keeps the tile from jumping to the pointer: a tile at x 3 pressed at 3.2 gives -0.2,
// which OnTileDrag adds to each new pointer position. _isFromPile is copied here because
// UpdateLastPulledFromPoolTile clears the tile's own flag while the tile may still be held.
void BasicPlayerRackView::Hold(TileView& view, engine::Vec3 pointer, bool isJustDrawn) {
    _isDragging = false;
    _isJustDrawn = isJustDrawn;
    _isFromPile = isJustDrawn && view.Tile()->IsPulledFromPool;
    _draggingTileDelta = view.LocalPosition() - pointer;
    view.SetRenderOrder(MovingTileRenderOrder);
    view.SetRenderLayerId(engine::Layer::UI);
    _movingTileViews.emplace_back(&view);
}

bool BasicPlayerRackView::IsThrowing() const {
    const auto rack = _playerRack.lock();
    const TileViewRef held = _movingTileViews.size() == 1 ? _movingTileViews.front() : nullptr;
    return rack && rack->CanPush() && held && !IsHidden(*held) && _isDragging && !_isJustDrawn;
}

// The list is emptied before the tiles are placed, so OnTileAnimationEnded no longer counts them
// as held and takes their shadow away.
void BasicPlayerRackView::LetGo() { PlaceTileViewsWithAnimation(std::exchange(_movingTileViews, {})); }

void BasicPlayerRackView::OnTileBeginDrag(TileView& view, engine::Vec3 pointer) {
    LetGo();
    view.StopMoves();
    Hold(view, pointer, /*isJustDrawn=*/false);
    SetTileMoveProperties(view);
}

void BasicPlayerRackView::OnTileDrag(TileView& view, engine::Vec3 pointer) {
    if (!IsIn(_movingTileViews, &view)) return;
    if (!std::exchange(_isDragging, true)) ClearSelected();
    // With a delta of -0.2, a tile at x 3 and the pointer now at 5.2, way is 2, and a whole set
    // shifts by that much.
    const engine::Vec3 way = pointer + _draggingTileDelta - view.LocalPosition();
    for (const TileViewRef& moving : _movingTileViews)
        if (moving) moving->SetLocalPosition(moving->LocalPosition() + way);
}

void BasicPlayerRackView::OnTileLongPress(TileView& view) {
    if (!IsIn(_movingTileViews, &view)) return;
    if (!TryToMoveAsSet(view) && view.Tile()->IsJoker) view.FlipTileBack();
}

bool BasicPlayerRackView::TryToMoveAsSet(TileView& view) {
    const auto rack = _playerRack.lock();
    const auto tileSet = rack ? rack->TryToGetSet(view.Tile()) : nullptr;
    if (!tileSet) return false;
    for (const TilePtr& tile : tileSet->GetTiles()) {
        const TileViewRef other = Find(*tile);
        // The pressed tile is in the list since Hold; adding it again would make OnTileDrag shift
        // it twice.
        if (!other || IsIn(_movingTileViews, other)) continue;
        other->StopMoves();
        SetTileMoveProperties(*other);
        _movingTileViews.push_back(other);
    }
    // The pressed tile is the fixed point of the spread: its own offset is 0, so
    // _draggingTileDelta stays right, while a tile 2 units to its right moves by 0.13.
    const float middle = view.LocalPosition().x;
    for (const TileViewRef& moving : _movingTileViews) {    // they spread a little
        const engine::Vec3 place = moving->LocalPosition();
        moving->SetLocalPosition(place + engine::Vec3(0.065f * (place.x - middle), 0));
    }
    return true;
}

void BasicPlayerRackView::OnPointerEnter(TileView& view) {
    if (!_movingTileViews.empty()) return;
    const auto rack = _playerRack.lock();
    const auto tileSet = rack && view.Tile() ? rack->TryToGetSet(view.Tile()) : nullptr;
    if (const TileViewRef last = tileSet ? Find(*tileSet->Last()) : nullptr) last->SetShowPick(true);
}

void BasicPlayerRackView::OnPointerExit(TileView&) {
    // The marked tile is the set's last and not always the one being left, so all of them are
    // cleared.
    for (const TileViewRef& view : _tileViews)
        if (view) view->SetShowPick(false);
}

// --- clicks

void BasicPlayerRackView::ClearSelected() {
    _selectedView = {};
    for (const TileViewRef& view : _tileViews)
        if (view) view->SetIsSelected(false);
}

void BasicPlayerRackView::OnClick(TileView& view) {
    if (IsHidden(view)) return;
    const bool wasSelected = _selectedView.Get() == &view;
    ClearSelected();
    if (wasSelected) return;
    view.SetIsSelected(true);
    _selectedView = &view;
}

void BasicPlayerRackView::OnDoubleClick(TileView& view) {
    if (!IsHidden(view)) TryToPushTileViewToStack(view);
}

void BasicPlayerRackView::OnPointerClick(const engine::PointerEvent& event) {
    // The copy outlives ClearSelected. IsIn then turns away an empty selection as well as a tile
    // that has left the rack.
    const TileViewRef selected = _selectedView;
    ClearSelected();
    if (!IsIn(_tileViews, selected)) return;
    LetGo();    // an okey is still held while it turns over
    SetTileMoveProperties(*selected);
    RelocateViewAt(*selected, GetNearestIndex(ToLayout(engine::camera.ToWorld(event.position))));
}

// --- drops

void BasicPlayerRackView::OnTileEndDrag(TileView& view, engine::Vec3, TileViewContainer* container, float dragTime,
                                        engine::Vec3) {
    if (!IsIn(_tileViews, &view)) return;
    // The tile is no longer held, for instance after LetGo, so the drop counts for nothing and it
    // only returns to its cell.
    if (!IsIn(_movingTileViews, &view)) return PlaceTileViewsWithAnimation({&view});
    const auto rack = _playerRack.lock();
    // Emptied before the rack is asked or anything is placed, so AtRest includes these tiles again
    // and RelocateViewAt can place them.
    const TileViews moving = std::exchange(_movingTileViews, {});
    const bool isOneKnown = moving.size() == 1 && !IsHidden(view);
    const bool isBrought = isOneKnown && _isDragging;    // and not only drawn, by a press on the pile
    if (!rack) return;

    if (container == this) {
        TryToRelocateTileViews(view, moving, /*goesBack=*/false);
    } else if (container && container == _stackView.Get() && isOneKnown) {
        TryToPushTileViewToStack(view);
    } else if (dynamic_cast<BasicPlayerStackView*>(container)) {
        TryToRelocateTileViews(view, moving, /*goesBack=*/true);
    } else if (isBrought && CanShowTrump(*rack, *view.Tile(), container)) {
        rack->SendTrumpRequest(view.Tile()->Id);
        TryToRelocateTileViews(view, moving, rack->GetTileCount() >= FullHand);    // a complete hand stays as it lies
    } else if (isBrought && CanFinishGame(*rack, container, dragTime)) {
        rack->TryFinishGame(view.Tile(), _isFromPile);
        TryToRelocateTileViews(view, moving, /*goesBack=*/true);
    } else {
        PlaceTileViewsWithAnimation(moving);
    }
}

// With fifteen tiles the hand may be complete: then only the indicator's twin shows it, and any other tile finishes.
bool BasicPlayerRackView::CanShowTrump(const IPlayerRack& rack, const Tile& tile, const TileViewContainer* container) {
    // In a trump turn, any tile will do with 14 tiles, only one whose IsTrumpTwin is set with 15,
    // and none with 13.
    const int count = rack.GetTileCount();
    return rack.IsTrumpTurn() && (count == FullHand - 1 || (count >= FullHand && tile.IsTrumpTwin)) &&
           dynamic_cast<const PoolView*>(container);
}

// A tile may come from the rack as quickly as anybody likes. One that was pressed on the pile itself is only drawn by a
// quick finger.
bool BasicPlayerRackView::CanFinishGame(const IPlayerRack& rack, const TileViewContainer* container,
                                        float dragTime) const {
    if (!dynamic_cast<const PoolView*>(container)) return false;
    const bool isMeant = !_isFromPile || dragTime > 0.3f;
    Logger::Info("Finish Game Attempt: {0}:1:{1}", rack.GetTileCount(), isMeant ? "True" : "False");
    return isMeant;
}

// A set moves as a whole to the cell nearest the pressed tile; goesBack matters only for a single
// tile. Other tiles may have to make room for the set, so the whole rack is placed afterwards.
void BasicPlayerRackView::TryToRelocateTileViews(TileView& view, const TileViews& moving, bool goesBack) {
    if (moving.size() == 1) return RelocateView(view, goesBack);
    const auto rack = _playerRack.lock();
    const auto tileSet = rack->TryToGetSet(view.Tile());
    if (!tileSet) return PlaceTileViewsWithAnimation(moving);
    rack->TryToMoveTileSetAt(tileSet, GetNearestIndex(view.LocalPosition()), view.Tile());
    PlaceTileViewsWithAnimation(_tileViews);
}

void BasicPlayerRackView::RelocateView(TileView& view, bool goesBack) {
    const auto current = GetItemIndex(view);
    if (!current) return;
    const Index2D nearest = GetNearestIndex(view.LocalPosition());
    Logger::Info("BasicPlayerRackView.RelocateView; prevIndex: {0} :: nextIndex: {1}", current->ToString(),
                 nearest.ToString());
    RelocateViewAt(view, IsHidden(view) || goesBack ? *current : nearest);
}

void BasicPlayerRackView::RelocateViewAt(TileView& view, Index2D cell) {
    const auto rack = _playerRack.lock();
    if (!rack) return;
    // If the cell was free, this tile alone has to fly. Otherwise the rack may have shifted others
    // too, so everything that isn't held is placed anew.
    const bool wasFree = rack->TryToInsertAt(cell, view.Tile());
    PlaceTileViewsWithAnimation(wasFree ? TileViews{&view} : AtRest());
}

void BasicPlayerRackView::TryToPushTileViewToStack(TileView& view) {
    const auto rack = _playerRack.lock();
    if (rack && !rack->TryToPushTileToStackPile(view.Tile())) PlaceTileViewsWithAnimation({&view});
}

// --- buttons

void BasicPlayerRackView::SetSortButtonsActive(bool isActive) {
    for (const auto& button : {pairSortButton, smartSortButton, doubleButton}) button->GetNode().SetActive(isActive);
}

void BasicPlayerRackView::SetSortButtonsInteractable(bool isInteractable) {
    pairSortButton->SetInteractable(isInteractable);
    smartSortButton->SetInteractable(isInteractable);
}

void BasicPlayerRackView::OnDoubleButtonClicked() {
    Logger::Info("OnDoubleButtonClicked");
    if (const auto rack = _playerRack.lock()) rack->GoToDouble();
}

void BasicPlayerRackView::OnRunSortClicked() {
    Logger::Info("OnRunSortClicked");
    engine::ReportIfFails(OnSortEvent(OkeySorter::SortType::Regular));
}

void BasicPlayerRackView::OnPairSortClicked() {
    Logger::Info("OnPairSortClicked");
    engine::ReportIfFails(OnSortEvent(OkeySorter::SortType::Pair));
}

// Each sort takes a number, and after the wait only the newest goes on: if sort 2 starts while 1
// waits, 1 stops and leaves the buttons to 2. A sort that throws leaves grid empty, which counts
// as outdated, so the buttons are enabled again without a change to the hand.
engine::Task<> BasicPlayerRackView::OnSortEvent(OkeySorter::SortType sortType) {
    if (_tileViews.size() < FullHand - 1 || _playerRack.expired()) co_return;
    SetSortButtonsInteractable(false);
    // A pending call from the last sort would enable the buttons in the middle of this one.
    _buttonsBack.Cancel();
    const int sort = ++_latestSort;
    const TileViews before = _tileViews;
    std::shared_ptr<RackList> grid;
    try {
        const auto sorting = sortType == OkeySorter::SortType::Regular ? _playerRack.lock()->SmartSort()
                                                                       : _playerRack.lock()->PairSort();
        grid = co_await sorting;
    } catch (const std::exception&) { engine::ReportException(); }
    if (sort != _latestSort) co_return;    // a newer sort runs, and enables the buttons at its end

    // A tile may have come, gone or changed since the sort began.
    const auto rack = _playerRack.lock();
    // Equal counts and a hit for each view together mean that the grid holds the tiles shown and
    // no others. Comparing with before also rejects a hand whose views were exchanged during the
    // wait.
    const bool isUpToDate =
        rack && grid && _tileViews == before && grid->Count() == static_cast<int>(_tileViews.size()) &&
        std::ranges::all_of(_tileViews, [&](const TileViewRef& view) { return view && grid->Contains(view->Tile()); });
    if (!isUpToDate) co_return SetSortButtonsInteractable(true);
    Logger::Info("Sorter result successful.");
    rack->ApplySort(*grid);
    PlaceTileViewsWithAnimation(AtRest());
    _buttonsBack = engine::DelayedCall(0.5, [this] { SetSortButtonsInteractable(true); });
}

}    // namespace Tessaro
