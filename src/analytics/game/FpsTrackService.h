#pragma once
#include "analytics/game/IFpsTrackService.h"
#include "shell/locator/IServiceLocator.h"

namespace Vantor::Metrics::Analytics {
class AnalyticsServiceBase;
}

namespace Tessaro {

// Unused: Update would pass every third frame's time to the analytics.
class FpsTrackService : public IFpsTrackService {
public:
    using GamePhase = Vantor::Metrics::Analytics::GamePhase;
    static constexpr int FrameToSkip = 3;

    explicit FpsTrackService(IServiceLocator& locator);
    bool OnStartInteractive() override;
    void SetGamePhase(GamePhase phase) override { _phase = phase; }
    void Update(float seconds, const std::string& currentPerfTierName, float currentPerfSystemDpi);

private:
    const std::shared_ptr<Vantor::Metrics::Analytics::AnalyticsServiceBase> _analytics;
    GamePhase _phase = GamePhase::InGame;
    int _frames = 0;
    bool _isInteractiveSent = false;
};

}    // namespace Tessaro
