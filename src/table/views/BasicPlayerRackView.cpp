/*
 * Keeps the views of the player's tiles and lays them into the cells that the rack's grid names.
 * Tiles enter by Add at the deal or by Receive when drawn, and leave by Remove or Reset;
 * _tileViews lists them all, _movingTileViews those held. Each placing asks GetItemIndex for the
 * cell and SlotPosition for the point, then either lays the tile at once or flies it there with a
 * TileMoveEvent. If a cell is missing the rack is told of it and the placing stops, since the
 * views may have been rebuilt.
 */
#include "table/views/BasicPlayerRackView.h"

#include <algorithm>

#include "engine/device/screen.h"
#include "engine/render/camera.h"
#include "engine/scene/fields.h"
#include "table/rules/TileSet.h"
#include "table/views/StackView.h"

namespace Tessaro {

void BasicPlayerRackView::Describe(engine::Fields& fields) {
    ScreenListener::Describe(fields);
    fields.Link("smartSortButton", smartSortButton);
    fields.Link("pairSortButton", pairSortButton);
    fields.Link("doubleButton", doubleButton);
    fields.Link("roomNameText", roomNameText, engine::Need::Optional);
    fields.Value("rackWidth", rackWidth);
    fields.Value("rackHeight", rackHeight);
    fields.Value("marginBetweenRows", marginBetweenRows);
    fields.Value("offset", offset, engine::Need::Optional);
    fields.Operation("OnRunSortClicked", this, &BasicPlayerRackView::OnRunSortClicked);
    fields.Operation("OnPairSortClicked", this, &BasicPlayerRackView::OnPairSortClicked);
    fields.Operation("OnDoubleButtonClicked", this, &BasicPlayerRackView::OnDoubleButtonClicked);
    fields.Operation("OnRackPositionUpdated", this, &BasicPlayerRackView::OnRackPositionUpdated);
}

bool BasicPlayerRackView::CanDraw() const {
    const auto rack = _playerRack.lock();
    return rack && rack->CanDraw();
}

void BasicPlayerRackView::OnUpdate(float) {
    const auto rack = _playerRack.lock();
    if (_stackView) _stackView->ShowCue(rack && rack->CanPush());
}

void BasicPlayerRackView::SetRack(const std::shared_ptr<IRack>& rack) {
    ScreenListener::SetRack(rack);
    _playerRack = std::dynamic_pointer_cast<IPlayerRack>(rack);
}

// --- cells

engine::Vec2 BasicPlayerRackView::SlotSize() const {
    // The margin isn't scaled with the node. A scaled height of 2.2 with a margin of 0.2 and two
    // rows gives cells 1 high.
    const engine::Vec3 scale = LocalScale();
    return {rackWidth * scale.x / ColumnCount, (rackHeight * scale.y - marginBetweenRows) / RowCount};
}

engine::Vec3 BasicPlayerRackView::SlotPosition(Index2D cell) const {
    const engine::Vec2 slot = SlotSize();
    const engine::Vec3 corner =
        LocalPosition() + offset + engine::Vec3(-rackWidth * LocalScale().x / 2, rackHeight * LocalScale().y / 2);
    // The centre of the cell, counted right and down from the top left corner. With slots 1 high
    // and a margin of 0.2, row 0 lies 0.5 below the top and row 1 lies 1.7 below it.
    return corner + engine::Vec3(slot.x * (static_cast<float>(cell.ColumnIndex) + 0.5f),
                                 -slot.y / 2 - (slot.y + marginBetweenRows) * static_cast<float>(cell.RowIndex));
}

// Compares the distances to the centres of the cells, so a point far off the rack still gives a
// cell, occupied or not. On a tie the earlier one stays.
Index2D BasicPlayerRackView::GetNearestIndex(engine::Vec3 position) const {
    Index2D nearest;
    float least = engine::Length(position - SlotPosition(nearest));
    for (int row = 0; row < RowCount; ++row)
        for (int column = 0; column < ColumnCount; ++column) {
            const float distance = engine::Length(position - SlotPosition({column, row}));
            if (distance < least) least = distance, nearest = {column, row};
        }
    return nearest;
}

std::optional<Index2D> BasicPlayerRackView::GetItemIndex(const TileView& view) {
    // These cells are asked first, because a winner's tile would be missed by the grid and end in
    // OnIllegalState.
    for (const auto& [shown, cell] : _winnersCells)
        if (shown.Get() == &view) return cell;
    const auto playerRack = _playerRack.lock();
    if (!playerRack) return {};
    const auto cell = view.Tile() ? playerRack->GetItemIndex(*view.Tile()) : std::nullopt;
    if (const auto rack = Rack.lock(); rack && !cell) rack->OnIllegalState();
    return cell;
}

// --- the screen

// Room for the rack and, at both sides of it, a button.
void BasicPlayerRackView::FitWidth() {
    const auto* rack = GetNode().Get<engine::Renderer>();
    const auto* button = pairSortButton ? pairSortButton->GetNode().Get<engine::Renderer>() : nullptr;
    if (!rack || !button || _safeArea.width <= 0) return;
    // At scale 1.
    const float needed = (rack->Bounds().width + 2 * button->Bounds().width) / GetNode().LocalScale().x;
    // Bounds are measured at the present scale, hence the division above, which keeps repeated
    // calls from compounding. If 12 units are measured at scale 0.5, needed is 24; a safe area of
    // 1800 out of 2000 pixels in a view 20 wide leaves 18, so scale becomes 0.75.
    const float scale =
        _safeArea.width / static_cast<float>(engine::screen.width) * engine::camera.Visible().width / needed;
    GetNode().SetLocalScale({scale, scale, scale});
}

void BasicPlayerRackView::OnSafeAreaChanged(const engine::Rect& safeArea) {
    _safeArea = safeArea;
    OnRackPositionUpdated();
}

void BasicPlayerRackView::OnRackPositionUpdated() {
    // The scale comes first, because SlotSize and SlotPosition read it.
    FitWidth();
    if (IsInitialized()) PlaceTileViews();
}

// --- tiles go to their cells

void BasicPlayerRackView::Lay(TileView& view, engine::Vec3 place) {
    const engine::Vec2 slot = SlotSize();
    view.StopMoves();
    view.SetLocalPosition(place);
    view.SetSize(slot.x, slot.y);
    view.SetHasShadow(false);
    view.SetRenderOrder(0);
    view.SetRenderLayerId(engine::Layer::Tile);
}

void BasicPlayerRackView::PlaceTileViews() {
    for (const TileViewRef& view : AtRest()) {
        const auto cell = view ? GetItemIndex(*view) : std::nullopt;
        if (!cell) return;
        Lay(*view, SlotPosition(*cell));
    }
}

void BasicPlayerRackView::PlaceTileViewsWithAnimation(const TileViews& views) {
    int renderOrder = 0;
    // Loops over a copy: some callers pass _tileViews itself, which a rebuild out of GetItemIndex
    // could change in the middle of the loop.
    for (const TileViewRef& view : TileViews(views)) {
        const auto cell = view ? GetItemIndex(*view) : std::nullopt;
        if (!cell) return;
        const engine::Vec3 place = SlotPosition(*cell);
        // A tile within 0.01 of its place is laid without a flight. Those that fly get the orders
        // 0, 2, 4 and so on.
        if (engine::Length(view->LocalPosition() - place) <= 0.01f) Lay(*view, place);
        else RunMove(*view, place, std::exchange(renderOrder, renderOrder + 2));
    }
}

void BasicPlayerRackView::RunMove(TileView& view, engine::Vec3 place, int renderOrder) {
    const engine::Vec2 slot = SlotSize();
    view.StopMoves();
    view.SetInputListener({});    // it can't be caught in flight
    const auto move = std::make_shared<TileMoveEvent>(view, place, slot.x, slot.y, 0.2f, renderOrder);
    move->SetDynamicTiming(false);
    Follow(move);
    move->Execute();
}

// The list keeps the move alive until it ends. The callback takes only a plain pointer to the
// move, as a shared one would make the move own itself, and a Ref to the rack view, which is
// tested before use.
void BasicPlayerRackView::Follow(const std::shared_ptr<TileMoveEvent>& move) {
    _tileMoveEvents.push_back(move);
    move->Then([self = engine::Ref<BasicPlayerRackView>(this), move = move.get()] {
        if (self) self->OnTileAnimationEnded(*move);
    });
}

void BasicPlayerRackView::OnTileAnimationEnded(const TileMoveEvent& move) {
    const TileViewRef view = move.TileView();
    std::erase_if(_tileMoveEvents, [&](const auto& each) { return each.get() == &move; });
    if (!IsIn(_tileViews, view)) return;    // gone meanwhile
    view->SetInputListener(this);
    view->SetHasShadow(IsIn(_movingTileViews, view));
    if (const auto rack = _playerRack.lock()) rack->UpdateSets();
}

// --- who is here

bool BasicPlayerRackView::IsIn(const TileViews& views, const TileViewRef& view) {
    return view && std::find(views.begin(), views.end(), view) != views.end();
}

BasicPlayerRackView::TileViews BasicPlayerRackView::AtRest() const {
    TileViews views = _tileViews;
    std::erase_if(views, [this](const TileViewRef& view) { return IsIn(_movingTileViews, view); });
    return views;
}

BasicPlayerRackView::TileViewRef BasicPlayerRackView::Find(const Tile& tile) const {
    for (const TileViewRef& view : _tileViews)
        if (view && view->Tile() && view->Tile()->Id == tile.Id) return view;
    return {};
}

TileView& BasicPlayerRackView::Add(const TilePtr& tile, IRack& rack) {
    TileView& view = rack.GetTileView();
    view.SetTile(tile);
    view.QuickFlipTile(tile->IsJoker);
    view.SetInputListener(this);
    _tileViews.emplace_back(&view);
    return view;
}

void BasicPlayerRackView::Remove(const TileViewRef& view) {
    std::erase(_tileViews, view);
    std::erase(_movingTileViews, view);
    SetLastPulled({});
}

void BasicPlayerRackView::SetLastPulled(const TileViewRef& view) {
    if (_lastPulledTileView) _lastPulledTileView->SetIsPulledTile(false);
    _lastPulledTileView = view;
    if (view) view->SetIsPulledTile(true);
}

// --- the deal, and what is shown at the end

void BasicPlayerRackView::OnTilesAdded(const std::vector<TilePtr>& tiles, bool, bool isGameEnd) {
    const auto rack = Rack.lock();
    if (!rack) return;
    for (const TilePtr& tile : tiles) Add(tile, *rack).SetInputEnabled(!isGameEnd);
    PlaceTileViews();
}

void BasicPlayerRackView::OnEndGameTilesAdded(const std::vector<std::shared_ptr<TileSet>>& tileSets) {
    const auto rack = Rack.lock();
    if (!rack) return;
    Index2D cell;
    for (const auto& tileSet : tileSets) {
        // A set that would cross the right edge starts row 1. One column stays free behind each
        // set: sets of 3 and 4 take columns 0 to 2 and 4 to 7, and the next begins at 9 if it
        // fits.
        if (cell.ColumnIndex + tileSet->Count() > ColumnCount) cell = {0, 1};
        for (const TilePtr& tile : tileSet->GetTiles()) {
            TileView& view = Add(tile, *rack);
            view.SetInputEnabled(false);
            _winnersCells.emplace_back(&view, cell);
            ++cell.ColumnIndex;
        }
        ++cell.ColumnIndex;
    }
    PlaceTileViews();
}

void BasicPlayerRackView::Reset() {
    _selectedView = _lastPulledTileView = {};
    _movingTileViews.clear();
    _winnersCells.clear();
    const auto views = std::exchange(_tileViews, {});
    if (const auto rack = Rack.lock())
        for (const TileViewRef& view : views)
            if (view) rack->AddToPool(*view);
    _tileMoveEvents.clear();
}

// --- tiles come

void BasicPlayerRackView::Receive(TileView& view) {
    view.StopMoves();
    _tileViews.emplace_back(&view);
    view.SetInputListener(this);
    view.SetHasShadow(true);
    SetLastPulled(&view);
    ClearSelected();
    // Selected without SetIsSelected, so no mark is shown, yet a click on the rack can move the
    // new tile at once.
    _selectedView = &view;
    // A tile still unknown lies face down and with changed transparency until
    // UpdateLastPulledFromPoolTile brings the real one.
    if (view.Tile()->Id != Tile::PooledTileId) return;
    view.SetTransparency(0.25f);
    view.QuickFlipTile(true);
}

void BasicPlayerRackView::Push(TileView& view) {
    const auto rack = Rack.lock();
    const auto cell = GetItemIndex(view);
    if (!rack) return;
    if (!cell) return rack->AddToPool(view);    // the hand was rebuilt meanwhile, and has another view of the tile
    // Has to precede Receive, which turns an unknown tile face down; afterwards this line could
    // turn it up again.
    view.QuickFlipTile(view.Tile()->IsJoker);
    Receive(view);
    const engine::Vec2 slot = SlotSize();
    const auto move =
        std::make_shared<TileMoveEvent>(view, SlotPosition(*cell), slot.x, slot.y, view.IsAutoMove() ? 0 : 0.6f, 0);
    Follow(move);
    rack->RunTileMoveEvent(move);
}

// What was held goes back first, so the drawn tile is the only one in the hand and its drop counts
// as that of a single tile.
void BasicPlayerRackView::PushWithDrag(TileView& view, engine::Vec3 pressPosition) {
    LetGo();
    Receive(view);
    const engine::Vec2 slot = SlotSize();
    view.SetSize(slot.x, slot.y);
    Hold(view, pressPosition, /*isJustDrawn=*/true);
}

void BasicPlayerRackView::UpdateLastPulledFromPoolTile(const TilePtr& tile) {
    const auto view = std::find_if(_tileViews.begin(), _tileViews.end(), [](const TileViewRef& each) {
        return each && each->Tile() && each->Tile()->IsPulledFromPool;
    });
    const auto rack = _playerRack.lock();
    if (view == _tileViews.end() || !rack) return;
    (*view)->SetTile(tile);
    (*view)->QuickFlipTile(tile->IsJoker);
    (*view)->SetTransparency(0);
    // The view was found by this flag, so it is cleared once the real tile is in; otherwise the
    // next draw could find this view again.
    tile->IsPulledFromPool = false;
    rack->UpdateEmptyTile(tile);
    rack->UpdateSets();
}

// --- and go

void BasicPlayerRackView::OnTilePushedToStackPile(const TilePtr& tile, bool) {
    ClearSelected();
    const TileViewRef view = Find(*tile);
    if (!view) return;
    // OnPointerExit only reaches views still in the list, so it comes before Remove. LetGo comes
    // after Remove, or a discarded tile that was still held would be sent back to a cell.
    OnPointerExit(*view);
    Remove(view);
    LetGo();
    PushToStack(*view);
}

TileView* BasicPlayerRackView::GetTileView(const TilePtr& tile) {
    ClearSelected();
    const TileViewRef view = Find(*tile);
    if (!view) return nullptr;
    Remove(view);
    view->StopMoves();
    view->QuickFlipTile(false);
    return view.Get();
}

}    // namespace Tessaro
