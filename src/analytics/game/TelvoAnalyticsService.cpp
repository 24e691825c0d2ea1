#include "analytics/game/TelvoAnalyticsService.h"

#include "analytics/game/ILocalTrackingService.h"
#include "analytics/service/AnalyticsServiceBase.h"
#include "engine/base/clock.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/json/json.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "server_link/models/UserModel.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "tracking/model/BatchedTrackServiceBase.h"
#include "web_api/device/IDeviceIdService.h"
#include "web_api/kit/IVantorPackageProvider.h"

namespace Tessaro {

namespace {

constexpr const char* SessionDataKey = "sessionData";
constexpr std::int64_t LongestReconnect = 60 * engine::TimeSpan::TicksPerSecond;

// The latest loss of the connection. Stored, so a quick restart counts as a reconnect too.
struct SessionData {
    std::string UserId;
    std::int64_t DisconnectTime = 0;    // UTC ticks

    std::string Id() const { return UserId + "-" + std::to_string(DisconnectTime); }
    void Describe(engine::JsonFields& fields) {
        fields("UserId", UserId);
        fields("DisconnectTime", DisconnectTime);
    }
};

std::optional<SessionData> ReadSessionData(const IPrefs& prefs) try {
    const std::string text = prefs.GetString(SessionDataKey).value_or("");
    if (text.empty()) return {};
    return engine::ReadJson<SessionData>(text);
} catch (const std::exception& error) {
    Logger::Error("[TelvoAnalyticsService] \"{0}\" can't be read: {1}", SessionDataKey, error.what());
    return {};
}

}    // namespace

TelvoAnalyticsService::TelvoAnalyticsService(IServiceLocator& locator)
    : _kit(locator.Require<IVantorPackageProvider>())
    , _analytics(_kit->AnalyticsService())
    , _batchedService(_kit->BatchedService())
    , _prefs(locator.Require<IPrefs>())
    , _userModel(locator.Require<UserModel>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _deviceIdProvider(locator.Require<IDeviceIdProviderService>())
    , _deviceInfo(locator.Require<KovelaDeviceInfo>())
    , _wasDeviceMapped(_prefs->GetData(Constants::PrefKeyDeviceMapping, false)) {
    _analytics->OnAppStarted();
    const auto application = locator.Require<IApplicationEventHandler>();
    _subscriptions.Add(_kit->VantorAuthenticated, [this] { OnAuthenticated(); });
    _subscriptions.Add(application->ApplicationQuit, [this] { _analytics->OnAppShutdown(); });
    _subscriptions.Add(application->ApplicationPause, [this](bool isPaused) { OnPause(isPaused); });
    _onConnectionState = locator.Require<IRemoteLayer>()->RegisterForConnectionState(
        {.Connected = [this] { OnConnected(); }, .Disconnected = [this] { OnDisconnected(); }});
}

void TelvoAnalyticsService::Dispose() {
    _subscriptions.Clear();
    _onConnectionState = {};
}

void TelvoAnalyticsService::Track(const AnalyticsEvent& event) {
    if (!event.Counter || event.Counter->empty()) return;
    // A sister game's card counts with the device's id, which signs its guest in.
    Logger::Info("EVENT: {0}", engine::Replace(event.ToString(), _deviceInfo->AndroidId(), "***"));
    engine::ReportIfFails(
        _batchedService->LogCount({.Counter = event.Counter,
                                   .Value = event.Value,
                                   .Taxonomy = {event.Kingdom, event.Phylum, event.Class, event.Family, event.Genus},
                                   .Attribute = event.Attribute}));
}

void TelvoAnalyticsService::OnPause(bool isPaused) {
    _isInBackground = isPaused;
    if (isPaused) _analytics->OnAppPaused();
    else _analytics->OnAppResumed();
}

// Each request that finds no connection reports the loss again; only the first report counts.
void TelvoAnalyticsService::OnDisconnected() {
    if (!std::exchange(_isConnected, false)) return;
    const bool isInGame = _localTrackingService->GetActivePath(1).ends_with("table");
    const SessionData loss{_userModel->UserId, engine::clock.UtcNow().Ticks()};
    _prefs->SetString(SessionDataKey, engine::WriteJson(loss));
    Track({.Counter = "connection",
           .Kingdom = "disconnect",
           .Phylum = isInGame ? "game" : "nogame",
           .Class = _isInBackground ? "background" : "foreground",
           .Family = loss.Id(),
           .Genus = _userModel->Genus(),
           .Attribute = std::to_string(BuildInfo::BuildNumber())});
}

void TelvoAnalyticsService::OnConnected() {
    _isConnected = true;
    const auto loss = ReadSessionData(*_prefs);
    if (!loss || loss->UserId != _userModel->UserId ||
        loss->DisconnectTime <= engine::clock.UtcNow().Ticks() - LongestReconnect)
        return;
    Track({.Counter = "connection",
           .Kingdom = "reconnect",
           .Class = "foreground",
           .Family = loss->Id(),
           .Genus = _userModel->Genus(),
           .Attribute = std::to_string(BuildInfo::BuildNumber())});
}

void TelvoAnalyticsService::OnAuthenticated() {
    FillDemographic();
    const std::string deviceId = _deviceIdProvider->DeviceId();
    const bool isLimited = _deviceInfo->IsAdTrackingEnabled() != Vantor::Core::Platform::TriState::True;
    engine::ReportIfFails(_batchedService->LogAssociate({.Attribute = "unique_device_identifier",
                                                         .Taxonomy = {.Kingdom = isLimited ? "true" : "false",
                                                                      .Phylum = "2023.3.2",
                                                                      .Class = "prod",
                                                                      .Family = deviceId,
                                                                      .Genus = "SDK"}}));
    if (_wasDeviceMapped) return;

    std::int64_t userId = 0;
    engine::TryParseNumber(_userModel->UserId, engine::NumberStyle::Whole, userId);
    engine::ReportIfFails(
        _batchedService->LogAssociate({.Attribute = "snuid_device_mapping",
                                       .Value1 = deviceId,
                                       .Value2 = static_cast<std::int32_t>(Vantor::Core::Util::Snid::Meridane),
                                       .Value3 = userId,
                                       .Value4 = deviceId,
                                       .Kesh = _kit->Kesh()}));
    _prefs->SetData(Constants::PrefKeyDeviceMapping, true);
}

void TelvoAnalyticsService::FillDemographic() const {
    auto& demographic = *_analytics->Settings().Demographic;
    const UserModel& user = *_userModel;
    demographic.Email = user.Email;
    demographic.FirstName = user.FirstName.empty() ? user.Username : user.FirstName;
    demographic.LastName = user.LastName;
    demographic.Locale = _deviceInfo->LocaleCode();
    demographic.UserName = user.Username;
}

}    // namespace Tessaro
