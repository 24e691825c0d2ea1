#include "app/Register.h"
#include "app/startup/Steps.h"
#include "engine/net/reachability.h"
#include "sdk_services/game/CrossPromoService.h"
#include "sdk_services/game/VaroService.h"
#include "server_link/models/BuildInfo.h"
#include "web_api/kit/VantorService.h"

namespace Tessaro {

void CreateVantorServicesAndPackages(IServiceLocator& locator) {
    engine::CountLoopbackAsNetwork(engine::IsLoopbackUrl(Web::EnvironmentExtension::BaseUrl(BuildInfo::Environment)));
    locator.Add<IVantorPackageProvider>(Register<VantorService, IVantorService>(locator, locator));
}

void CreateOptimizationService(IServiceLocator& locator) {
    Register<Optimization::VaroService, IOptimizationService>(locator, locator);
}

void CreateCrossPromoService(IServiceLocator& locator) {
    Register<CrossPromoService, ICrossPromoService>(locator, locator);
}

}    // namespace Tessaro
