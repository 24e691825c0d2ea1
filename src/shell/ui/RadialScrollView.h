#pragma once
#include <optional>
#include <vector>

#include "engine/input/pointer.h"
#include "engine/input/wheel_pages.h"
#include "engine/scene/listeners.h"
#include "shell/ui/ScreenHandler.h"
#include "shell/ui/ScrollableView.h"

namespace Tessaro {

// A carousel: its items stand on a circle seen edge-on, the front one largest. The player turns it, and it comes to
// rest with an item in front; the mouse's wheel brings the next one. Its node needs something that can be hit. Indexes
// keep counting when it has turned all the way round.
class RadialScrollView : public ScreenListener<engine::Component, IScreenResolutionListener>,
                         public engine::DragBeginHandler,
                         public engine::DragHandler,
                         public engine::DragEndHandler,
                         public engine::WheelHandler {
public:
    static constexpr int PreferredViewCount = 3;    // for which scrollRadius is the true one

    using IndexChangedEvent = engine::Listeners<int>;
    using ScrollEndEvent = engine::Listeners<int>;
    IndexChangedEvent onIndexChanged;    // another item came to the front
    ScrollEndEvent onScrollEnd;          // the carousel has come to rest with this item in front

    void AddView(ScrollableView& view);    // the caller still owns it
    void RemoveView(ScrollableView& view);
    void MoveToIndex(int index);
    void MoveToIndexWithNoAnimation(int index);
    void Next();
    void Previous();
    void StopSnapRoutineIfExist() { _snapAngle.reset(); }
    int TargetIndex() const { return IndexAt(_snapAngle.value_or(_angle)); }    // in front once it rests

    float MinScale() const { return minScale; }
    float MaxScale() const { return maxScale; }
    float RotateMultiplier() const { return rotateMultiplier; }
    float VelocityMultiplier() const { return velocityMultiplier; }
    void SetScrollRadius(float value) { scrollRadius = value; }
    void SetMinScale(float value) { minScale = value; }
    void SetMaxScale(float value) { maxScale = value; }
    void SetRotateMultiplier(float value) { rotateMultiplier = value; }
    void SetVelocityMultiplier(float value) { velocityMultiplier = value; }
    void Scroll();    // puts the items where they belong now

    void OnDragBegin(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnDragEnd(const engine::PointerEvent& event) override;
    bool OnWheel(const engine::WheelEvent& event) override;
    void OnCreated() override { SpaceOut(); }
    void OnUpdate(float seconds) override;
    void OnScreenResolutionChanged(int screenWidth, int) override { _screenWidth = screenWidth; }
    void Describe(engine::Fields& fields) override;

private:
    void SpaceOut();
    void Snap(float seconds);
    float Radius() const { return scrollRadius * static_cast<float>(_sViews.size()) / PreferredViewCount; }
    int IndexAt(float angle) const;    // the item in front at that angle
    // The angle that brings the item to the front.
    float AngleOf(int index) const { return _deltaAngle * static_cast<float>(index) - _deltaAngle; }

    float scrollRadius = 200;    // interface units
    float minScale = 0.5f, maxScale = 1;
    float rotateMultiplier = 1000, velocityMultiplier = 2, snapMultiplier = 10;

    std::vector<engine::Ref<ScrollableView>> _sViews;
    float _deltaAngle = 0;    // radians between neighbours; at angle 0 the second item is in front
    float _angle = 0;
    float _angularVelocity = 0;    // of the drag, radians a second
    engine::Vec2 _latestTouchPosition;
    int _screenWidth = 0;
    int _currentRoundIndex = 0;
    std::optional<float> _snapAngle;    // where it is turning to
    engine::WheelPages _pages;
};

}    // namespace Tessaro
