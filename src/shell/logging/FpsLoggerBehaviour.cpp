#include "shell/logging/FpsLoggerBehaviour.h"

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

void FpsLoggerBehaviour::Describe(engine::Fields& fields) {
    fields.Value("snapRate", snapRate, engine::Need::Optional);
    fields.Link("fpsText", fpsText);
}

void FpsLoggerBehaviour::StartFpsSnapsWithInterval(float seconds) {
    fpsText->GetNode().MoveLast();
    snapRate = seconds;
    ResetFpsSnaps();
    TakeSnapshot();
}

void FpsLoggerBehaviour::ResetFpsSnaps() {
    _highestFps = _lowestFps = _fpsSnapsTotal = 0;
    _fpsSnapCounter = 0;
}

void FpsLoggerBehaviour::OnUpdate(float) {
    _currentFps = static_cast<float>(engine::ToWhole<int>(1 / engine::clock.UnscaledDelta()));
    _highestFps = std::max(_highestFps, _currentFps);
    if (_lowestFps <= 0 || _currentFps < _lowestFps) _lowestFps = _currentFps;
    if (engine::clock.UnscaledTime() > _timer) TakeSnapshot();
}

void FpsLoggerBehaviour::TakeSnapshot() {
    _fpsSnapsTotal += _currentFps;
    ++_fpsSnapCounter;
    fpsText->SetText(engine::Format("{0} FPS", _currentFps));
    _timer = engine::clock.UnscaledTime() + snapRate;
}

void FpsLoggerBehaviour::LogFpsAverage(const std::string& tag) {
    const float average = _fpsSnapsTotal / static_cast<float>(_fpsSnapCounter);
    Logger::Info("Fps info for {0}:\nAverage: {1}\nHighest:{2}\nLowest:{3}", tag, average, _highestFps, _lowestFps);
    ResetFpsSnaps();
}

}    // namespace Tessaro
