#pragma once
#include "engine/ui/text.h"
#include "shell/logging/FpsLogger.h"

namespace Tessaro {

// Measures how many frames a second there are, and shows it now and then.
class FpsLoggerBehaviour : public engine::Component, public IFpsLoggerBehaviour {
public:
    void StartFpsSnapsWithInterval(float seconds) override;
    void LogFpsAverage(const std::string& tag) override;    // since the start or the last call
    void ResetFpsSnaps();

    void OnUpdate(float) override;
    void Describe(engine::Fields& fields) override;

private:
    void TakeSnapshot();

    float snapRate = 5;    // seconds
    engine::Ref<engine::Text> fpsText;

    float _currentFps = 0, _highestFps = 0, _lowestFps = 0;
    float _fpsSnapsTotal = 0;
    int _fpsSnapCounter = 0;
    double _timer = 0;    // when the next snapshot is due
};

}    // namespace Tessaro
