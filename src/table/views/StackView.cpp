/*
 * Keeps one player's discards as a list of tile views, the last one on top. Push adds a view and
 * flies it over, OnFilled builds a whole pile at once, and Pop takes the top off for the rack that
 * draws. Settle then works out touch, shadow and angle from the place in the list, so the list
 * must be changed first. The player's own pile ignores the notice that a tile went to the rack and
 * does the work in the press: ask the stack pile, pop, hand over to the rack.
 */
#include "table/views/StackView.h"

#include <array>

#include "engine/scene/fields.h"
#include "shell/utils/Constants.h"
#include "table/views/BasicPlayerRackView.h"
#include "table/views/TileMoveEvent.h"

namespace Tessaro {

void StackView::Describe(engine::Fields& fields) {
    TileViewContainer::Describe(fields);
    fields.Link("leftDoubleIndicator", leftDoubleIndicator);
    fields.Link("rightDoubleIndicator", rightDoubleIndicator);
    fields.Link("cue", cue);
    fields.Operation("ShowDoublePopup", this, &StackView::ShowDoublePopup);
    fields.Operation("OnStackRepositioned", this, &StackView::OnStackRepositioned);
}

// --- tiles come

void StackView::Push(TileView& tileView) {
    // Comes before the TileMoveEvent is made, because a new event listens to MovesStopped and
    // would be ended as well.
    tileView.StopMoves();
    tileView.SetInputListener(this);
    tileView.SetIsSelected(false);
    if (tileView.Tile() && tileView.Tile()->IsJoker) tileView.QuickFlipTile(false);
    _tileViews.emplace_back(&tileView);
    Settle();

    // Counted after the tile was added: the third one gets 6. It is set before the flight too, so
    // the tile passes over those already lying there.
    const int order = 2 * static_cast<int>(_tileViews.size());
    tileView.SetRenderOrder(order);
    tileView.SetRenderLayerId(engine::Layer::Tile);
    const auto move = std::make_shared<TileMoveEvent>(tileView, LocalPosition(), Constants::Tile::StackWidth,
                                                      Constants::Tile::StackHeight, 0.3f, order);
    if (const auto stackPile = _stackPileListener.lock()) stackPile->RunTileMoveEvent(move);
    else Lay(tileView, static_cast<int>(_tileViews.size()));
}

void StackView::OnFilled(const std::vector<TilePtr>& tiles) {
    const auto pool = _tilePool.lock();
    if (!pool) return;
    for (const TilePtr& tile : tiles) {
        TileView& view = pool->GetTileView();
        view.SetTile(tile);
        view.SetInputListener(this);
        // The place is counted before adding, so the first tile of an empty stack gets order 0.
        Lay(view, static_cast<int>(_tileViews.size()));
        _tileViews.emplace_back(&view);
    }
    Settle();
}

void StackView::Lay(TileView& tileView, int place) {
    tileView.SetLocalPosition(LocalPosition());
    tileView.SetSize(Constants::Tile::StackWidth, Constants::Tile::StackHeight);
    tileView.SetRenderOrder(2 * place);
    tileView.SetRenderLayerId(engine::Layer::Tile);
}

void StackView::Settle() {
    constexpr std::array<float, 4> turns{-7, 6, -4, 7};    // degrees: nobody piles tiles up exactly
    for (std::size_t i = 0; i < _tileViews.size(); ++i) {
        if (!_tileViews[i]) continue;
        const bool isTop = i + 1 == _tileViews.size();
        _tileViews[i]->SetInputEnabled(isTop);
        _tileViews[i]->SetHasShadow(isTop);
        // The top lies straight; below it the index picks the turn in a cycle of four, so place 5
        // takes turns[1], 6 degrees.
        _tileViews[i]->GetNode().SetLocalAngles({0, 0, isTop ? 0 : turns[i % turns.size()]});
    }
}

void StackView::OnStackRepositioned() {
    if (!IsInitialized()) return;
    for (std::size_t i = 0; i < _tileViews.size(); ++i) {
        if (!_tileViews[i]) continue;
        // A tile still in flight would go on to the old place.
        _tileViews[i]->StopMoves();
        Lay(*_tileViews[i], static_cast<int>(i));
    }
}

// --- and go

TileView* StackView::Pop() {
    // Null either for an empty stack or for a view that no longer exists; the latter still loses
    // its place in the list.
    TileView* top = Peek();
    if (_tileViews.empty()) return nullptr;
    _tileViews.pop_back();
    if (top) top->GetNode().SetLocalRotation({});
    Settle();
    if (TileView* next = Peek()) next->SetInputEnabled(false);    // only one tile may be taken each turn
    return top;
}

void StackView::OnTilePushedToRack(const TilePtr&) {
    TileView* top = Pop();
    if (!top) return;
    if (RackView) RackView->Push(*top);
    else if (const auto pool = _tilePool.lock()) pool->AddToPool(*top);
}

void StackView::Reset() {
    // The list is emptied first, so nothing called from AddToPool finds views already given back.
    const auto views = std::exchange(_tileViews, {});
    if (const auto pool = _tilePool.lock())
        for (const auto& view : views)
            if (view) pool->AddToPool(*view);
    SetDoubleIndicatorActive(false);
}

// --- who goes double looks into the stacks

void StackView::SetDoubleIndicatorActive(bool isActive) {
    using enum TablePosition;
    // Spectator positions match neither side, so they show no indicator.
    leftDoubleIndicator->GetNode().SetActive(isActive && (_position == Bottom || _position == Right));
    rightDoubleIndicator->GetNode().SetActive(isActive && (_position == Top || _position == Left));
}

void StackView::ShowDoublePopup() {
    std::vector<TilePtr> tiles;
    for (auto view = _tileViews.rbegin(); view != _tileViews.rend(); ++view)
        if (*view) tiles.push_back((*view)->Tile());
    if (const auto stackPile = _stackPileListener.lock()) stackPile->ShowStackTilesInPopup(tiles);
}

void StackView::Hide() {
    SetDoubleIndicatorActive(false);
    TileViewContainer::Hide();
}

// --- the player's

void BasicPlayerStackView::Describe(engine::Fields& fields) {
    StackView::Describe(fields);
    fields.Link("tileView", tileView, engine::Need::Optional);
}

void BasicPlayerStackView::Initialize() {
    if (tileView) tileView->Initialize();
    StackView::Initialize();
}

void BasicPlayerStackView::OnUpdate(float) {
    const auto rackView = RackView.As<BasicPlayerRackView>();
    ShowCue(Peek() && rackView && rackView->CanDraw());
}

void BasicPlayerStackView::OnTileBeginDrag(TileView& view, engine::Vec3 position) {
    const auto stackPile = _playerStackPileListener.lock();
    // TryToPush comes before Pop, so a refused draw leaves the tile on the stack.
    if (&view != Peek() || !stackPile || !stackPile->TryToPush(view.Tile())) return;
    if (Pop() != &view) return;    // the table was built anew meanwhile
    // Push flipped a joker with false; this turns it back, while other tiles get false.
    view.QuickFlipTile(view.Tile()->IsJoker);
    if (const auto rackView = RackView.As<IPlayerRackView>()) rackView->PushWithDrag(view, position);
    else if (RackView) RackView->Push(view);
}

}    // namespace Tessaro
