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

// Passes the game's events to the kit's tracking and the application's lifecycle to its analytics, and reports sign-ins
// and lost connections itself.
class TelvoAnalyticsService : public ITrackService, public IClearable, public IDisposable {
public:
    explicit TelvoAnalyticsService(IServiceLocator& locator);
    void Track(const AnalyticsEvent& event) override;
    void Clear() override { _isConnected = false; }    // a sign-out isn't reported as a lost connection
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
    const bool _wasDeviceMapped;    // the mapping was sent in an earlier run
    bool _isInBackground = false, _isConnected = false;

    engine::Subscriptions _subscriptions;
    IRemoteLayer::ConnectionStateSubscription _onConnectionState;
};

}    // namespace Tessaro
