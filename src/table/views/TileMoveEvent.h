#pragma once
#include "engine/motion/tween.h"
#include "engine/render/draw_list.h"
#include "shell/events/QueueableEvent.h"

namespace Tessaro {

class TileView;

// Moves a tile to a place and size. It ends early when somebody else takes the tile over, and then leaves it as it is.
class TileMoveEvent : public QueueableEvent {
public:
    static constexpr float ReferenceDistance = 7;    // over which the duration holds as it is

    TileMoveEvent(Tessaro::TileView& tileView, engine::Vec3 targetPos, float targetWidth, float targetHeight,
                  float duration, int targetRenderOrder, engine::Layer layerId = engine::Layer::Tile);

    void SetDynamicTiming(bool isDynamic) { _dynamicTiming = isDynamic; }    // true at first: a longer way takes longer
    void SetTargetRenderId(engine::Layer layerId) { _layerId = layerId; }
    const engine::Ref<Tessaro::TileView>& TileView() const { return _tileView; }
    // The action may run after the caller's end.
    void Then(std::function<void()> action) { _then = OnCompleted.Subscribe(std::move(action)); }

    void Execute() override;
    void Terminate() override;

private:
    float Duration(engine::Vec3 from) const;
    void Arrive();

    const engine::Ref<Tessaro::TileView> _tileView;
    const engine::Vec3 _targetPos;
    const float _targetWidth, _targetHeight, _duration;
    const int _targetRenderOrder;
    engine::Layer _layerId;
    bool _dynamicTiming = true;
    bool _terminated = false;
    engine::OwnedTween _sequence;
    engine::Subscription _onStopped, _then;
};

}    // namespace Tessaro
