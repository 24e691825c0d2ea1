#include "app/startup/AnalyticsServices.h"

#include "analytics/game/LocalTrackingService.h"
#include "app/Register.h"

namespace Tessaro {

void CreateLocalTracker(IServiceLocator& locator) { Register<LocalTrackingService, ILocalTrackingService>(locator); }

}    // namespace Tessaro
