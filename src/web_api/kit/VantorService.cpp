#include "web_api/kit/VantorService.h"

#include "ads/runner/AdsRunner.h"
#include "analytics/OrvikDependencyMetricsAnalytics.h"
#include "analytics/service/AnalyticsServiceBase.h"
#include "core_runtime/net/NetStatus.h"
#include "core_runtime/storage/PlatformPreferences.h"
#include "engine/base/text.h"
#include "payments/support/PackageInfo.h"
#include "sdk_services/common/ServiceClientBase.h"
#include "sdk_services/compliance/CompliancePinCacheBase.h"
#include "sdk_services/compliance/OrvikDependencyServicesCompliance.h"
#include "sdk_services/container/PackageDataManager.h"
#include "sdk_services/log/OrvikDependencyServicesLog.h"
#include "sdk_services/varo/IVaroService.h"
#include "sdk_services/varo/OrvikDependencyServicesVaro.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "shell/utils/Constants.h"
#include "tracking/OrvikDependencyServicesTrack.h"
#include "tracking/model/BatchedTrackServiceBase.h"

namespace Tessaro {

using Vantor::Core::Orvik;
using Vantor::Core::Net::NetStatusBase;
using Vantor::Core::Net::ReachabilityNetStatus;
using Vantor::Core::Platform::DeviceInfoBase;
using Vantor::Core::Util::ThreadDispatcherBase;

static std::string KitAppIdOfBuild() {
    return BuildInfo::Environment == Web::Environment::Production ? Constants::ProdVantorAppId()
                                                                  : Constants::DevVantorAppId();
}

// Packages that the program contains but doesn't register. The analytics' release report lists them too.
static void AddUnregisteredPackages() {
    using namespace Vantor::Core::PackageDataManager;
    AddPackage(Kit::Log::PackageInfo::PackageName, Kit::Log::PackageInfo::PackageVersion);
    AddPackage(Vantor::Payments::IAP::PackageInfo::PackageName, Vantor::Payments::IAP::PackageInfo::PackageVersion);
    AddPackage("Vantor.Ads.Engine", Vantor::Ads::Engine::AdsRunner::SDKVersion);
}

// A package that comes later replaces the factories of those before it.
static std::shared_ptr<Orvik> BuildKit(const std::string& appId, std::shared_ptr<DeviceInfoBase> deviceInfo) {
    Orvik::Builder builder({.AppId = appId, .AppVersion = BuildInfo::Version()});
    builder.Register<Kit::Track::Impl::OrvikDependencyServicesTrack>();
    builder.Register<Kit::Varo::OrvikDependencyServicesVaro>();
    builder.Register<Vantor::Core::Util::OrvikDependencyCoreUtilPlatform>();
    builder.Register<Vantor::Core::Net::OrvikDependencyCoreNetPlatform>();
    builder.Register<Vantor::Metrics::Analytics::OrvikDependencyMetricsAnalytics>();
    builder.Register<Kit::Compliance::OrvikDependencyServicesCompliance>();
    builder.SetFactory<NetStatusBase>([](Orvik::Initializer& kit) {
        return std::make_shared<ReachabilityNetStatus>(VantorService::CheckInternetReachability,
                                                       kit.Get<Vantor::Core::Net::NetSettings>(),
                                                       kit.Get<ThreadDispatcherBase>());
    });
    builder.Set<DeviceInfoBase>(std::move(deviceInfo));
    AddUnregisteredPackages();
    return builder.Build(true);
}

VantorService::VantorService(IServiceLocator& locator)
    : _appId(KitAppIdOfBuild())
    , _orvik(BuildKit(_appId, locator.Require<KovelaDeviceInfo>()))
    , _heartBeat(_orvik->Get<ThreadDispatcherBase>()->GenerateHeartBeat())
    , _preferences(std::make_shared<Vantor::Core::PlatformUtil::PlatformPreferences>()) {
    _orvik->Get<NetStatusBase>()->StartPeriodicCheck();
}

void VantorService::Login(std::int64_t keshId, const std::string& keshToken, std::int64_t userId) {
    using namespace Kit::Common;
    const Kit::Common::Kesh kesh(keshId);
    const auto session = std::make_shared<ServiceSession>("", kesh, Snid::Meridane, Snuid(std::to_string(userId)));
    session->SetToken(keshToken, engine::DateTime::Max());
    session->SetPlayerId(Pid::FromKesh(kesh));
    ServicesCommon()->SetSession(session);
}

std::shared_ptr<Kit::Common::ServiceClientBase> VantorService::ServicesCommon() const {
    return _orvik->Get<Kit::Common::ServiceClientBase>();
}

std::shared_ptr<ThreadDispatcherBase> VantorService::ThreadDispatcher() const {
    return _orvik->Get<ThreadDispatcherBase>();
}

std::shared_ptr<Vantor::Core::Net::WebClientBase> VantorService::WebClient() const {
    return _orvik->Get<Vantor::Core::Net::WebClientBase>();
}

std::shared_ptr<NetStatusBase> VantorService::NetStatus() const { return _orvik->Get<NetStatusBase>(); }

std::shared_ptr<ReachabilityNetStatus> VantorService::NetPackage() const {
    return std::static_pointer_cast<ReachabilityNetStatus>(NetStatus());
}

std::shared_ptr<Kit::Compliance::CompliancePinCacheBase> VantorService::CompliancePinCache() const {
    return _orvik->Get<Kit::Compliance::CompliancePinCacheBase>();
}

std::shared_ptr<Kit::Track::BatchedTrackServiceBase> VantorService::BatchedService() const {
    return _orvik->Get<Kit::Track::BatchedTrackServiceBase>();
}

std::shared_ptr<Vantor::Metrics::Analytics::AnalyticsServiceBase> VantorService::AnalyticsService() const {
    return _orvik->Get<Vantor::Metrics::Analytics::AnalyticsServiceBase>();
}

Kit::Common::Kesh VantorService::Kesh() const {
    const auto session = ServicesCommon()->Session();
    return session ? session->Kesh() : Kit::Common::Kesh();
}

std::shared_ptr<DeviceInfoBase> VantorService::DeviceInfo() const { return _orvik->Get<DeviceInfoBase>(); }

std::shared_ptr<Kit::Track::TrackServiceBase> VantorService::TrackService() const {
    return _orvik->Get<Kit::Track::TrackServiceBase>();
}

std::shared_ptr<Kit::Varo::VaroServiceBase> VantorService::VaroService() const {
    return _orvik->Get<Kit::Varo::VaroServiceBase>();
}

std::shared_ptr<Kit::Common::ServicesSettings> VantorService::ServicesSettings() const {
    return _orvik->Get<Kit::Common::ServicesSettings>();
}

std::string VantorService::GetCountry() const {
    const auto parts = engine::Split(DeviceInfo()->LocaleCode(), "_");
    return parts.size() > 1 ? parts[1] : "";
}

}    // namespace Tessaro
