#pragma once
#include "core_runtime/container/Orvik.h"
#include "engine/net/reachability.h"
#include "shell/locator/IServiceLocator.h"
#include "web_api/kit/IVantorPackageProvider.h"
#include "web_api/kit/IVantorService.h"

namespace Tessaro {

// The game's only access to the Vantor kit, which it builds at the start and owns.
class VantorService : public IVantorService, public IVantorPackageProvider, public IDisposable {
public:
    explicit VantorService(IServiceLocator& locator);
    void Dispose() override { _orvik->Dispose(); }    // after it the kit's getters throw

    void Login(std::int64_t keshId, const std::string& keshToken, std::int64_t userId) override;
    void GameServerLogin() override { VantorAuthenticated.Raise(); }

    const std::string& AppId() const override { return _appId; }
    std::shared_ptr<Kit::Common::ServiceClientBase> ServicesCommon() const override;
    std::shared_ptr<Vantor::Core::Util::ThreadDispatcherBase> ThreadDispatcher() const override;
    std::shared_ptr<Vantor::Core::Net::WebClientBase> WebClient() const override;
    std::shared_ptr<Vantor::Core::Net::NetStatusBase> NetStatus() const override;
    std::shared_ptr<Vantor::Core::Util::PreferencesBase> Preferences() const override { return _preferences; }
    std::shared_ptr<Vantor::Core::Net::ReachabilityNetStatus> NetPackage() const override;
    std::shared_ptr<Vantor::Core::Util::IHeartBeat> HeartBeat() const override { return _heartBeat; }
    std::shared_ptr<Kit::Compliance::CompliancePinCacheBase> CompliancePinCache() const override;
    std::shared_ptr<Kit::Track::BatchedTrackServiceBase> BatchedService() const override;
    std::shared_ptr<Vantor::Metrics::Analytics::AnalyticsServiceBase> AnalyticsService() const override;
    Kit::Common::Kesh Kesh() const override;
    std::shared_ptr<Vantor::Core::Platform::DeviceInfoBase> DeviceInfo() const override;
    std::shared_ptr<Kit::Track::TrackServiceBase> TrackService() const override;
    std::shared_ptr<Kit::Varo::VaroServiceBase> VaroService() const override;
    std::shared_ptr<Kit::Common::ServicesSettings> ServicesSettings() const override;

    static engine::Reachability CheckInternetReachability() { return engine::GetReachability(); }
    std::string GetCountry() const;    // of the device's locale; empty when that names none

private:
    const std::string _appId;
    const std::shared_ptr<Vantor::Core::Orvik> _orvik;
    const std::shared_ptr<Vantor::Core::Util::IHeartBeat> _heartBeat;
    const std::shared_ptr<Vantor::Core::Util::PreferencesBase> _preferences;
};

}    // namespace Tessaro
