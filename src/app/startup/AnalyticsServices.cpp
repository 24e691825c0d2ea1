#include "analytics/game/AppsFlyerTrackService.h"
#include "analytics/game/DeviceTrackService.h"
#include "analytics/game/FpsTrackService.h"
#include "analytics/game/LocalTrackingService.h"
#include "analytics/game/SumoLogicService.h"
#include "analytics/game/TelvoAnalyticsService.h"
#include "analytics/game/ThirdPartyTrackService.h"
#include "app/Register.h"
#include "app/startup/Steps.h"
#include "server_link/models/BuildInfo.h"

namespace Tessaro {

void CreateLocalTracker(IServiceLocator& locator) { Register<LocalTrackingService, ILocalTrackingService>(locator); }

void CreateSumoLogicService(IServiceLocator& locator) {
    constexpr int ReportedStartsOfVersion = 6;
    const auto prefs = locator.Require<IPrefs>();
    const std::string key = "SumoSessionCounter_" + BuildInfo::Version();
    if (const int starts = prefs->GetInt(key); starts < ReportedStartsOfVersion) {
        prefs->SetInt(key, starts + 1);
        Register<SumoLogicService, ISumoLogicService>(locator, locator);
    } else {
        Register<WebGLSumoLogicService, ISumoLogicService>(locator);
    }
}

void CreateAnalyticsService(IServiceLocator& locator) {
    Register<TelvoAnalyticsService, ITrackService>(locator, locator);
    Register<FpsTrackService, IFpsTrackService>(locator, locator);
    Register<DeviceTrackService, IDeviceTrackService>(locator, locator);
}

void CreateMarketingAnalyticsService(IServiceLocator& locator) {
    Register<AppsFlyerTrackService, IAppsFlyerTrackService>(locator, locator)->Init(false);
    Register<ThirdPartyTrackService, IThirdPartyTrackService>(locator, locator);
}

}    // namespace Tessaro
