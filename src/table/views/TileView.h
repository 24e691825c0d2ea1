#pragma once
#include "engine/input/collider.h"
#include "engine/input/pointer.h"
#include "engine/motion/tween.h"
#include "table/views/ITileInputListener.h"
#include "table/views/TileSpriteHolder.h"
#include "table/views/TileViewPick.h"

namespace Tessaro {

// A tile on the table. It turns what the pointer does into gestures, and tells them its listener: whoever holds the
// tile.
class TileView : public NodeView,
                 public engine::PointerDownHandler,
                 public engine::PointerUpHandler,
                 public engine::DragHandler,
                 public engine::PointerClickHandler,
                 public engine::PointerEnterHandler,
                 public engine::PointerExitHandler {
public:
    static constexpr float LongPressThreshold = 0.5f;    // seconds
    static constexpr double DoubleClickThreshold = 0.3;

    void Initialize() override;
    void Reset();    // as it was before somebody took it from the pool
    void Clear() {}

    const TilePtr& Tile() const { return _tile; }
    void SetTile(const TilePtr& tile);

    // In units of the world.
    float Width() const;
    float Height() const;
    void SetWidth(float width) { SetSize(width, Height()); }
    void SetHeight(float height) { SetSize(Width(), height); }
    void SetSize(float width, float height) { SetLocalScale(ScaleFor(width, height)); }
    engine::Vec3 ScaleFor(float width, float height) const;

    void SetRenderOrder(int order);    // its marks are one above, its shadow is one below
    void SetRenderLayerId(engine::Layer layer);
    void SetHasShadow(bool hasShadow) { ShowMark(shadow, hasShadow); }    // in the air, or on others
    void SetIsSelected(bool isSelected) { ShowMark(selected, isSelected); }
    void SetIsPulledTile(bool isPulled) { ShowMark(pickedTileIndicator, isPulled); }
    void SetShowPick(bool show) {
        if (tileViewPick) tileViewPick->SetShow(show);
    }
    bool IsJoinable() const { return _isJoinable; }
    void SetIsJoinable(bool isJoinable) { ShowMark(joinableTileIndicator, _isJoinable = isJoinable); }
    void SetInputEnabled(bool isEnabled) {
        if (_collider) _collider->SetEnabled(isEnabled);
    }

    const engine::Ref<ITileInputListener>& InputListener() const { return _inputListener; }
    void SetInputListener(const engine::Ref<ITileInputListener>& listener) {
        _inputListener = listener;
        _mayBeDoubled = false;
    }
    bool IsAutoMove() const { return _isAutoMove; }    // the server moves it for the player
    void SetIsAutoMove(bool isAutoMove) { _isAutoMove = isAutoMove; }

    void QuickFlipTile(bool back);
    void FlipTileBack();    // for all to see; ends as a drag that leads nowhere
    void SetTransparency(float transparency);

    // For whoever takes the tile over: ends the moves that run, and those that wait.
    void StopMoves();
    engine::Event<> MovesStopped;

    engine::Vec3 GetWorldPosition(engine::Vec2 screen) const;
    TileViewContainer* GetContainer() const;    // below the tile's middle; may be null

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnPointerEnter(const engine::PointerEvent& event) override;
    void OnPointerExit(const engine::PointerEvent& event) override;
    void OnEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    using SpriteRef = engine::Ref<engine::SpriteRenderer>;
    static void ShowMark(const SpriteRef& mark, bool show) {
        if (mark) mark->GetNode().SetActive(show);
    }
    template <class Action> void ForEachMark(Action action);
    engine::SpritePtr Face() const;
    std::string IdText() const;
    engine::Routine DetectLongPress();
    void StopLongPressRoutineIfExist();
    void EndFlip();

    SpriteRef joinableTileIndicator, pickedTileIndicator, selected, shadow;
    engine::Ref<TileViewPick> tileViewPick;

    // Of the same node.
    engine::SpriteRenderer* _spRenderer = nullptr;
    engine::BoxCollider* _collider = nullptr;
    TileSpriteHolder* _tileSpriteHolder = nullptr;

    TilePtr _tile;
    engine::Ref<ITileInputListener> _inputListener;
    bool _isAutoMove = false, _isTileShowingBack = false, _isJoinable = false, _isFlipAnimationContinue = false;

    bool _onPointerDown = false, _onPointerUp = false, _onDrag = false;
    bool _mayBeDoubled = false;    // another press soon after the latest is a double click: it has lain still since
    double _latestPointerDownTime = 0;
    engine::Vec3 _latestPointerDownPosition;
    engine::RoutineId _longPressRoutine;
    engine::OwnedTween _flip;
};

class BasicTileView : public TileView {};

}    // namespace Tessaro
