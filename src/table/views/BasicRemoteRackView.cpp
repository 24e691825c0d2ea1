/*
 * Lets another player's tiles fly to his seat and away from it. A tile he draws arrives by Push
 * and goes to the pool when its flight ends; a discard gets a view from GetTileView, placed at the
 * seat, and goes on to PushToStack. No tile views are kept here in between.
 */
#include "table/views/BasicRemoteRackView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Constants.h"
#include "table/views/TileMoveEvent.h"
#include "table/views/TileView.h"

namespace Tessaro {

void BasicRemoteRackView::Describe(engine::Fields& fields) {
    RackView::Describe(fields);
    fields.Records("pairs", pairs);
    fields.Operation("OnRackRepositioned", this, &BasicRemoteRackView::OnRackRepositioned);
}

void BasicRemoteRackView::SetPosition(TablePosition position) {
    _place = Choose(pairs, position);
    OnRackRepositioned();
}

void BasicRemoteRackView::OnRackRepositioned() {
    if (_place) SetLocalPosition(_place->LocalPosition());
}

TileView* BasicRemoteRackView::GetTileView(const TilePtr& tile) {
    const auto rack = Rack.lock();
    if (!rack) return nullptr;
    TileView& view = rack->GetTileView();
    view.SetTile(tile);
    view.SetInputListener(this);
    view.SetLocalPosition(LocalPosition());
    view.SetSize(Constants::Tile::Width, Constants::Tile::Height);
    return &view;
}

void BasicRemoteRackView::Push(TileView& tileView) {
    tileView.StopMoves();
    tileView.SetInputEnabled(false);
    const auto rack = Rack.lock();
    // With no rack to run the flight, the tile just disappears.
    if (!rack) return tileView.Hide();
    const auto move = std::make_shared<TileMoveEvent>(tileView, LocalPosition(), Constants::Tile::Width,
                                                      Constants::Tile::Height, 0.6f, 0);
    // The rack or the view may be gone when the flight ends, so the callback tests both before
    // use.
    move->Then([rack = Rack, view = engine::Ref<TileView>(&tileView)] {
        const auto pool = rack.lock();
        if (pool && view) pool->AddToPool(*view);
    });
    rack->RunTileMoveEvent(move);
}

void BasicRemoteRackView::OnTilePushedToStackPile(const TilePtr& tile, bool isAutoMove) {
    TileView* view = GetTileView(tile);
    if (!view) return;
    // Without this the tile would start from the seat, where GetTileView put it.
    if (isAutoMove) view->SetLocalPosition(ToLayout(PoolViewPosition));    // the server drew it and threw it at once
    PushToStack(*view);
}

}    // namespace Tessaro
