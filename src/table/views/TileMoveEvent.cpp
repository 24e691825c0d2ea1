/*
 * Flies a tile to its target as a queueable event, sets the final size, order and layer on
 * arrival, and reports completion whether the tile lands or is stopped on the way.
 */
#include "table/views/TileMoveEvent.h"

#include <algorithm>

#include "table/views/TileView.h"

namespace Tessaro {

TileMoveEvent::TileMoveEvent(Tessaro::TileView& tileView, engine::Vec3 targetPos, float targetWidth, float targetHeight,
                             float duration, int targetRenderOrder, engine::Layer layerId)
    : _tileView(&tileView)
    , _targetPos(targetPos)
    , _targetWidth(targetWidth)
    , _targetHeight(targetHeight)
    , _duration(duration)
    , _targetRenderOrder(targetRenderOrder)
    , _layerId(layerId)
    , _onStopped(tileView.MovesStopped.Subscribe([this] { Terminate(); })) {}

// The distance is held between 3.5 and 14, so 0.3 seconds become 0.15 at the least, stay 0.3 over
// 7 and reach 0.6 at the most.
float TileMoveEvent::Duration(engine::Vec3 from) const {
    if (!_dynamicTiming) return _duration;
    return std::clamp(engine::Length((_targetPos - from).XY()), ReferenceDistance / 2, ReferenceDistance * 2) *
           _duration / ReferenceDistance;
}

void TileMoveEvent::Execute() {
    // An event stopped before its turn completes without touching the tile.
    if (_terminated || !_tileView) return OnEventCompleted();
    Tessaro::TileView& view = *_tileView;
    const float seconds = Duration(view.LocalPosition());
    const auto self = shared_from_this();    // a move of zero seconds ends in here
    _sequence = engine::Sequence()
                    .Append(MoveLocal(view.GetNode(), _targetPos, seconds))
                    .Join(ScaleTo(view.GetNode(), view.ScaleFor(_targetWidth, _targetHeight), seconds))
                    .OnDone([this] { Arrive(); })
                    .Start();
}

void TileMoveEvent::Arrive() {
    _tileView->SetSize(_targetWidth, _targetHeight);
    _tileView->SetRenderOrder(_targetRenderOrder);
    _tileView->SetRenderLayerId(_layerId);
    // From here on a completion handler may move the tile again without ending this event.
    _onStopped.Cancel();
    OnEventCompleted();
}

void TileMoveEvent::Terminate() {
    // An event that has not started is only marked; Execute then completes it.
    _terminated = true;
    if (IsCompleted() || !_sequence->IsRunning()) return;
    _sequence = {};
    OnEventCompleted();
}

}    // namespace Tessaro
