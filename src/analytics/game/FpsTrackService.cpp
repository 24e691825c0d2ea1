#include "analytics/game/FpsTrackService.h"

#include "analytics/service/AnalyticsServiceBase.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/device/screen.h"
#include "server_link/models/BuildInfo.h"
#include "web_api/kit/IVantorPackageProvider.h"

namespace Tessaro {

FpsTrackService::FpsTrackService(IServiceLocator& locator)
    : _analytics(locator.Require<IVantorPackageProvider>()->AnalyticsService()) {}

bool FpsTrackService::OnStartInteractive() {
    if (std::exchange(_isInteractiveSent, true)) return false;
    _phase = GamePhase::InMainMenu;
    return true;
}

void FpsTrackService::Update(float seconds, const std::string& currentPerfTierName, float currentPerfSystemDpi) {
    if (++_frames < FrameToSkip) return;
    _frames = 0;
    const std::string userData = engine::Format(
        "{0}:{1}:{2}:{3}", BuildInfo::BuildNumber(), currentPerfTierName, engine::NumberText(engine::screen.dpi),
        engine::NumberText(currentPerfSystemDpi, "", engine::Culture::Current()));
    _analytics->DoTrackFrameTime(_phase, userData, seconds * 1000);
}

}    // namespace Tessaro
