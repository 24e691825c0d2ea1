/*
 * Borrows a view for the pile's top tile from the pool listener, shows it face down, and hands it
 * to a rack's or the stack's view once told where the tile went. If no such view is there, it goes
 * back to the listener. The player's pile adds the press: it asks the player's pool for the tile,
 * and counts on OnTilePushedToRack being called while that request still runs. Rack views have to
 * be added in the order of the rack indexes.
 */
#include "table/views/PoolView.h"

#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "table/views/BasicPlayerRackView.h"

namespace Tessaro {

void PoolView::Describe(engine::Fields& fields) {
    TileViewContainer::Describe(fields);
    fields.Link("trumpTile", trumpTile);
    fields.Link("fakeTrumpTile", fakeTrumpTile);
    fields.Link("counterText", counterText);
    fields.Link("tilePoolObject", tilePoolObject);
    fields.Value("rotation", rotation);
}

// Borrows a view only when there is a tile, a listener and no top view yet, so a second call
// changes nothing until the first view has been popped.
void PoolView::OnTopTileUpdated(const TilePtr& tile) {
    const auto listener = _poolListener.lock();
    if (!tile || _topTileView || !listener) return;
    TileView& view = listener->GetTileView();
    _topTileView = &view;
    view.SetTile(tile);
    view.SetInputListener(this);
    // The sum lies in the space of the pile's parent: a pile at (2, 1) with its tiles at (0, 0.5)
    // puts the view at (2, 1.5).
    view.SetLocalPosition(LocalPosition() + tilePoolObject->LocalPosition());
    view.SetSize(Constants::Tile::PoolTileWidth * LocalScale().x, Constants::Tile::PoolTileHeight * LocalScale().x);
    view.SetRenderOrder(0);
    view.QuickFlipTile(true);
}

// A missing top view is borrowed first; one that is already there keeps the tile it was given, not
// this one. Emptying _topTileView lets the next tile be shown.
TileView* PoolView::PopTopTileView(const TilePtr& tile) {
    OnTopTileUpdated(tile);
    return std::exchange(_topTileView, {}).Get();
}

// --- who gets it

void PoolView::AddRackView(const engine::Ref<IRackView>& rackView) {
    if (rackView) rackView->SetPoolViewPosition(GetNode().Position());
    // Null is stored as well, so that later racks keep their indexes.
    _rackViews.push_back(rackView);
}

engine::Ref<IRackView> PoolView::GetRackView(int rackIndex) const {
    // -1 turns into a huge number here, so one comparison refuses both ends of the range.
    const auto place = static_cast<std::size_t>(rackIndex);
    return place < _rackViews.size() ? _rackViews[place] : nullptr;
}

void PoolView::OnTilePushedToRack(const TilePtr& tile, int rackIndex) {
    if (TileView* view = PopTopTileView(tile)) PushTileViewToRackView(rackIndex, *view);
}

void PoolView::PushTileViewToRackView(int rackIndex, TileView& view) {
    Logger::Info("PoolView.PushTileViewToRackView; TileView: {0}", view.Tile()->ToString());
    if (const auto rackView = GetRackView(rackIndex)) rackView->Push(view);
    else if (const auto listener = _poolListener.lock()) listener->AddToPool(view);
}

void PoolView::PushWithDragToRackView(int rackIndex, TileView& view, engine::Vec3 position) {
    // Only a view that is also an IPlayerRackView can take a drag; others get a plain Push.
    const auto rackView = GetRackView(rackIndex).As<IPlayerRackView>();
    if (!rackView) return PushTileViewToRackView(rackIndex, view);
    Logger::Info("PoolView.PushWithDragToRackView; TileView: {0}", view.Tile()->ToString());
    rackView->PushWithDrag(view, position);
}

void PoolView::OnTilePushedToStack(const TilePtr& tile) {
    TileView* view = PopTopTileView(tile);
    if (!view) return;
    // The popped view may still hold an earlier tile, so it is set again.
    view->SetTile(tile);
    view->QuickFlipTile(false);
    if (_stackPile) _stackPile->OnTilePushedFromPool(*view);
    else if (const auto listener = _poolListener.lock()) listener->AddToPool(*view);
}

// --- the count and the indicator

void PoolView::OnTileCountChanged(int count) {
    counterText->SetText(std::to_string(count));
    tilePoolObject->SetActive(count > 0);
}

void PoolView::ResetRemainingCount() { counterText->SetText(""); }

void PoolView::SetTrumpTile(int tileId) {
    if (tileId < 0) return trumpTile->Hide();    // there is none yet
    trumpTile->Show();
    // Both get the tile now, so that OnShowedTrump needs only to show the second.
    for (TileView* view : {trumpTile.Get(), fakeTrumpTile.Get()}) {
        view->Initialize();
        view->SetTile(std::make_shared<Tile>(tileId));
    }
}

void PoolView::OnShowedTrump() {
    fakeTrumpTile->Show();
    engine::Node& node = fakeTrumpTile->GetNode();
    // Each loop is two turns of 0.2 seconds, so ten take 4 seconds.
    _wobble = engine::Sequence()
                  .Append(TurnTo(node, {0, 0, -rotation}, 0.2f))
                  .Append(TurnTo(node, {0, 0, rotation}, 0.2f))
                  .Loops(10)
                  .OnDone([this] { fakeTrumpTile->Hide(); })
                  .Start();
}

void PoolView::Dispose() {
    const auto listener = _poolListener.lock();
    if (const auto top = std::exchange(_topTileView, {}); top && listener) listener->AddToPool(*top);
    ResetRemainingCount();
    TileViewContainer::Dispose();
}

// --- the player's

void BasicPlayerPoolView::Describe(engine::Fields& fields) {
    PoolView::Describe(fields);
    fields.Link("cue", cue);
    fields.Operation("OnEmptyButtonPressed", this, &BasicPlayerPoolView::OnEmptyButtonPressed);
}

void BasicPlayerPoolView::OnUpdate(float) {
    const auto rackView = _playerRackView.As<BasicPlayerRackView>();
    cue->SetActive(rackView && (rackView->CanDraw() || rackView->IsThrowing()));
}

void BasicPlayerPoolView::AddRackView(const engine::Ref<IRackView>& rackView) {
    PoolView::AddRackView(rackView);
    if (rackView.As<IPlayerRackView>()) SetPlayerRackView(rackView);
}

void BasicPlayerPoolView::OnTilePushedToRack(const TilePtr& tile, int rackIndex) {
    TileView* view = PopTopTileView(tile);
    if (!view) return;
    view->SetIsAutoMove(tile->IsAutoMove);
    view->QuickFlipTile(true);
    // Another player's rack is sorted out first. For the player's own, _pushedToPlayer tells his
    // press, which goes on as a drag from _beginDragPos, from a draw made without it.
    if (!_playerRackView || GetRackView(rackIndex) != _playerRackView) {
        PushWithDragToRackView(rackIndex, *view, _beginDragPos);
        Logger::Info("Pool pile pushed tile to remote user");
    } else if (_pushedToPlayer) {
        _playerRackView.As<IPlayerRackView>()->PushWithDrag(*view, _beginDragPos);
        Logger::Info("Used draw tile from pool pile");
    } else {
        PushTileViewToRackView(rackIndex, *view);    // the server drew for the player
        Logger::Info("Pool pile pushed tile to user");
    }
    _pushedToPlayer = false;
}

void BasicPlayerPoolView::OnTileBeginDrag(TileView& view, engine::Vec3 position) {
    const auto pool = _playerPool.lock();
    if (!pool) return;
    _beginDragPos = position;
    // Set only around the call, since OnTilePushedToRack reads it inside; after a refused draw it
    // is cleared too.
    _pushedToPlayer = true;
    pool->TryToPushTileToPlayerRack(view.Tile());
    _pushedToPlayer = false;
}

void BasicPlayerPoolView::OnEmptyButtonPressed() {
    if (const auto pool = _playerPool.lock()) pool->TriggerAlertIfAny();
}

void BasicRemotePoolView::Describe(engine::Fields& fields) {
    PoolView::Describe(fields);
    fields.Value("spectatorPosition", spectatorPosition);
}

}    // namespace Tessaro
