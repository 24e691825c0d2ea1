#pragma once
#include "analytics/game/ITrackService.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "shell/locator/IServiceLocator.h"

namespace Vantor::Metrics::Analytics {
class AnalyticsServiceBase;
}
namespace Vantor::Orvik::Services::Track {
class BatchedTrackServiceBase;
}

namespace Tessaro {

struct IDeviceIdProviderService;
struct ILocalTrackingService;
class IPrefs;
struct IVantorPackageProvider;
class KovelaDeviceInfo;
class UserModel;

// Turns the game's records into counts of the kit, tells the kit's analytics of the application's life, and reports
// sign-ins and lost connections itself.
class TelvoAnalyticsService : public ITrackService, public IClearable, public IDisposable {
public:
    explicit TelvoAnalyticsService(IServiceLocator& locator);
    void Track(const AnalyticsEvent& event) override;
    void Clear() override { _isConnected = false; }    // at the login screen: who has left it hasn't lost the line
    void Dispose() override;

private:
    void OnDisconnected();
    void OnConnected();
    void OnAuthenticated();
    void FillDemographic() const;
    void OnPause(bool isPaused);

    const std::shared_ptr<IVantorPackageProvider> _kit;
    const std::shared_ptr<Vantor::Metrics::Analytics::AnalyticsServiceBase> _analytics;
    const std::shared_ptr<Vantor::Orvik::Services::Track::BatchedTrackServiceBase> _batchedService;
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<IDeviceIdProviderService> _deviceIdProvider;
    const std::shared_ptr<KovelaDeviceInfo> _deviceInfo;
    const bool _wasDeviceMapped;    // before this run
    bool _isInBackground = false, _isConnected = false;

    engine::Subscription _onAuthenticated, _onQuit, _onPause;
    IRemoteLayer::ConnectionStateSubscription _onConnectionState;
};

}    // namespace Tessaro
