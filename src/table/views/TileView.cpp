#include "table/views/TileView.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "table/views/TileViewContainer.h"

namespace Tessaro {

void TileView::Describe(engine::Fields& fields) {
    NodeView::Describe(fields);
    fields.Link("joinableTileIndicator", joinableTileIndicator, engine::Need::Optional);
    fields.Link("pickedTileIndicator", pickedTileIndicator, engine::Need::Optional);
    fields.Link("tileViewPick", tileViewPick, engine::Need::Optional);
    fields.Link("selected", selected, engine::Need::Optional);
    fields.Link("shadow", shadow, engine::Need::Optional);
}

void TileView::Initialize() {
    _spRenderer = GetNode().Get<engine::SpriteRenderer>();
    _collider = GetNode().Get<engine::BoxCollider>();
    _tileSpriteHolder = GetNode().Get<TileSpriteHolder>();
    if (tileViewPick) tileViewPick->Initialize();
    NodeView::Initialize();
}

float TileView::Width() const { return LocalScale().x / Constants::Tile::WidthMultiplier; }

float TileView::Height() const { return LocalScale().y / Constants::Tile::HeightMultiplier; }

engine::Vec3 TileView::ScaleFor(float width, float height) const {
    return {Constants::Tile::WidthMultiplier * width, Constants::Tile::HeightMultiplier * height, 1};
}

void TileView::Reset() {
    StopMoves();
    StopLongPressRoutineIfExist();
    _onPointerDown = _onPointerUp = _onDrag = _mayBeDoubled = false;
    SetInputEnabled(true);
    SetIsPulledTile(false);
    SetIsJoinable(false);
    SetShowPick(false);
    SetIsSelected(false);
    SetHasShadow(false);
    SetRenderOrder(0);
    SetRenderLayerId(engine::Layer::Tile);
    GetNode().SetLocalRotation({});
    if (_spRenderer) _spRenderer->SetAlpha(1);
    if (pickedTileIndicator) pickedTileIndicator->SetAlpha(1);
    _tile.reset();
}

// --- how it looks

engine::SpritePtr TileView::Face() const {
    return _tile && _tileSpriteHolder ? _tileSpriteHolder->GetSprite(*_tile) : nullptr;
}

void TileView::SetTile(const TilePtr& tile) {
    _tile = tile;
    if (_spRenderer) _spRenderer->SetSprite(Face());
}

template <class Action> void TileView::ForEachMark(Action action) {
    for (const SpriteRef* mark : {&joinableTileIndicator, &pickedTileIndicator, &selected})
        if (*mark) action(**mark);
    if (tileViewPick) action(tileViewPick->Renderer());
}

void TileView::SetRenderOrder(int order) {
    const auto set = [](engine::SpriteRenderer& sprite, int to) { sprite.SetOrder({sprite.GetOrder().layer, to}); };
    if (_spRenderer) set(*_spRenderer, order);
    ForEachMark([&](engine::SpriteRenderer& mark) { set(mark, order + 1); });
    if (shadow) set(*shadow, order - 1);
}

void TileView::SetRenderLayerId(engine::Layer layer) {
    if (_spRenderer) _spRenderer->SetLayer(layer);
    ForEachMark([&](engine::SpriteRenderer& mark) { mark.SetLayer(layer); });
    if (shadow) shadow->SetLayer(layer);
}

void TileView::SetTransparency(float transparency) {
    transparency = std::clamp(transparency, 0.f, 1.f);
    Logger::Info("TileView.SetTransparency: Tile: {0}, transparency: {1}", _tile ? _tile->ToString() : "",
                 transparency);
    if (_spRenderer) _spRenderer->SetAlpha(1 - transparency);
    if (pickedTileIndicator) pickedTileIndicator->SetAlpha(1 - transparency);
}

void TileView::QuickFlipTile(bool back) {
    _isTileShowingBack = back;
    if (_spRenderer && _tileSpriteHolder) _spRenderer->SetSprite(back ? _tileSpriteHolder->TileBackFace() : Face());
}

void TileView::FlipTileBack() {
    if (_onDrag || _isFlipAnimationContinue) return;
    _isFlipAnimationContinue = true;
    const engine::Vec3 scale = LocalScale();
    const auto stretch = [&](float x) { return ScaleTo(GetNode(), {x, scale.y, scale.z}, 0.15f); };
    const auto rise = [&](float way) { return MoveLocal(GetNode(), &engine::Vec3::y, way, 0.2f).Relative(); };
    _flip = engine::Sequence()
                .Append(rise(1))
                .Append(stretch(0))
                .Call([this] { QuickFlipTile(!_isTileShowingBack); })
                .Append(stretch(scale.x))
                .Append(rise(-1))
                .OnDone([this] { EndFlip(); })
                .Start();
}

void TileView::StopMoves() {
    _flip = {};
    _isFlipAnimationContinue = false;
    MovesStopped.Raise();
}

void TileView::EndFlip() {
    _isFlipAnimationContinue = false;
    if (_inputListener) _inputListener->OnTileEndDrag(*this, LocalPosition(), /*below=*/nullptr, 0, {});
}

// --- what the pointer does

engine::Vec3 TileView::GetWorldPosition(engine::Vec2 screen) const { return engine::camera.ToWorld(screen); }

TileViewContainer* TileView::GetContainer() const {
    const engine::BoxCollider* below =
        engine::ColliderAt(GetNode().Position().XY(), {"TileViewContainer", "TrumpTile"});
    return below ? below->GetNode().GetInParents<TileViewContainer>() : nullptr;
}

std::string TileView::IdText() const { return _tile ? std::to_string(_tile->Id) : "no tile"; }

void TileView::OnPointerDown(const engine::PointerEvent& event) {
    if (_onPointerDown) return;
    const auto isOnPick = [this] { return tileViewPick && tileViewPick->IsOnPick(); };
    const bool isOkey = _tile && _tile->IsJoker;    // who presses it twice may only want to see what lies face down
    const double now = engine::clock.Time();
    constexpr double rounding = 1e-6;    // the clock is a sum of frames
    if (!isOnPick() && !isOkey && _mayBeDoubled && now - _latestPointerDownTime <= DoubleClickThreshold + rounding) {
        Logger::Info("TileView OnPointerDown : Double Click");
        if (_inputListener) _inputListener->OnDoubleClick(*this);
        return;
    }
    _onDrag = false;
    _onPointerDown = true;
    _onPointerUp = false;
    // Not after a press that a moving tile ignores, nor in a slow frame: the press may have come long before.
    _mayBeDoubled = _inputListener && engine::clock.UnscaledDelta() <= DoubleClickThreshold;
    Logger::Info("TileView OnPointerDown TileId: " + IdText());
    const engine::Vec3 pointer = GetWorldPosition(event.position);
    // This may hand the tile to another listener.
    if (_inputListener) _inputListener->OnTileBeginDrag(*this, pointer);
    if (isOnPick()) {
        Logger::Info("TileView OnPointerDown : IsOnPick");
        if (_inputListener) _inputListener->OnTilePicked(*this);
    } else {
        OnPointerExit(event);
        _longPressRoutine = StartRoutine(DetectLongPress());
    }
    _latestPointerDownTime = now;
    _latestPointerDownPosition = pointer;
}

engine::Routine TileView::DetectLongPress() {
    co_await engine::Seconds(LongPressThreshold);
    _longPressRoutine = {};
    if (_inputListener) _inputListener->OnTileLongPress(*this);
    Logger::Info("TileView OnPointerDown : OnTileLongPress");
}

void TileView::StopLongPressRoutineIfExist() { StopRoutine(std::exchange(_longPressRoutine, {})); }

void TileView::OnDrag(const engine::PointerEvent& event) {
    if (!_onPointerDown) return;
    _onDrag = true;
    _mayBeDoubled = false;
    StopLongPressRoutineIfExist();
    if (_inputListener) _inputListener->OnTileDrag(*this, GetWorldPosition(event.position));
}

void TileView::OnPointerUp(const engine::PointerEvent& event) {
    if (_onPointerUp) return;
    _onPointerDown = false;
    _onPointerUp = true;
    Logger::Info("TileView OnPointerUp TileId: " + IdText());
    StopLongPressRoutineIfExist();
    if (_isFlipAnimationContinue || !_inputListener) return;    // a flip tells of its own end
    const auto sincePress = static_cast<float>(engine::clock.Time() - _latestPointerDownTime);
    TileViewContainer* below = event.isCancelled ? nullptr : GetContainer();    // without one it slides back
    _inputListener->OnTileEndDrag(*this, GetWorldPosition(event.position), below, sincePress,
                                  _latestPointerDownPosition);
}

// Hidden under the finger, it never heard of the release.
void TileView::OnEnabled() {
    if (!std::exchange(_onPointerDown, false)) return;
    _onPointerUp = true;
    if (_inputListener) _inputListener->OnTileEndDrag(*this, LocalPosition(), /*below=*/nullptr, 0, {});
}

void TileView::OnPointerClick(const engine::PointerEvent&) {
    if (!_onDrag && _inputListener) _inputListener->OnClick(*this);
}

void TileView::OnPointerEnter(const engine::PointerEvent&) {
    if (_inputListener) _inputListener->OnPointerEnter(*this);
}

void TileView::OnPointerExit(const engine::PointerEvent&) {
    if (_inputListener) _inputListener->OnPointerExit(*this);
}

}    // namespace Tessaro
