/*
 * Sends marketing events to the attribution service and handles what it reports back. Conversion
 * data, attribution data and received deep links all go to ProcessReferrerId, which extracts the
 * inviter's id and gives the deep-link service a link of the game's own scheme. Signing in sets
 * the player's identity and starts the request for an invite link; TakeInviteLink ends that
 * request on an answer, a failure or a timeout. _referrer says whose link is wanted and
 * _awaitedReferrer whose is under way, and comparing them keeps one player from getting another's
 * link.
 */
#include "analytics/game/AppsFlyerTrackService.h"

#include "core_runtime/json/Json.h"
#include "engine/assets/deployment.h"
#include "engine/base/format.h"
#include "engine/device/attribution.h"
#include "engine/scene/node.h"
#include "lobby/deep_links/IDeepLinkService.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "shell/contexts/IMainStarter.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

namespace Marketing = Constants::Marketing;
using engine::attribution;
using Vantor::Core::JsonUtil::Json::Deserialize;

static void LogCallback(const char* callback, const char* argumentName, const std::string& argument) {
    Logger::Info("[AppsFlyerTrackService]::[{0}] {1}: {2}", callback, argumentName, argument);
}

// Anybody can forge a link, and the id goes into an address of ours: only digits count.
static std::string GetRefererId(const engine::ValueMap* deepLinkParams) {
    if (!deepLinkParams) {
        Logger::Info("[AppsFlyerTrackService]::[GetRefererId] empty deeplink params");
        return "";
    }
    // The value is formatted to text first, so an id that came as a number and one that came as a
    // string are checked alike.
    if (const engine::Value* value = deepLinkParams->Find(Marketing::DeepLinkParamKeyReferrerId)) {
        const std::string referrer = engine::Format("{0}", *value);
        Logger::Info("[AppsFlyerTrackService]::[GetRefererId] Referrer: {0}", referrer);
        // "12345" has no other character and is returned; "12a" has one at index 2 and is refused.
        // An empty value passes too, but the caller treats it as no referrer.
        if (referrer.find_first_not_of("0123456789") == referrer.npos) return referrer;
        Logger::Error("[AppsFlyerTrackService]::[GetRefererId] Error parsing deepLinkParams (not a number)");
    } else {
        Logger::Error("[AppsFlyerTrackService]::[GetRefererId] deep_link_sub1 param does not exist");
    }
    return "";
}

// If no shared_ptr owns the locator, weak_from_this gives an empty pointer, and ProcessReferrerId
// would have nowhere to deliver its links.
AppsFlyerTrackService::AppsFlyerTrackService(IServiceLocator& locator)
    : _locator(locator.weak_from_this())
    , _deviceInfo(locator.Require<KovelaDeviceInfo>())
    , _receiver(locator.Require<IMainStarter>()->Behaviour().GetNode().Name())
    , _cache(locator.Require<IPrefs>()) {}

void AppsFlyerTrackService::Init(bool shouldStopTracking) {
    if (shouldStopTracking) return attribution->SetStopped(true);
    // The exchange sets the flag and yields its old value, so a repeated start neither subscribes
    // twice nor sends app_open again.
    if (std::exchange(_isStarted, true)) return;
    attribution->SetDebug(false);
    attribution->Initialize(engine::DeploymentValue("AppsFlyerDevKey"), "", _receiver);
    attribution->Start();
    _onDeepLinkReceived = attribution->DeepLinkReceived.Subscribe([this](const auto& parameters) {
        Logger::Info("[AppsFlyerTrackService]::[OnAppsFlyerDeepLinkReceived]");
        ProcessReferrerId(parameters.get());
    });
    TrackEvent("app_open");
}

void AppsFlyerTrackService::TrackEvent(const std::string& eventToken) { attribution->SendEvent(eventToken, {}); }

// Once for each pair of key and token: "7_" with "win" is stored as "7_win", so "8_" with "win" is
// still sent. A caller has to pass the same key each time for the event to be recognised.
void AppsFlyerTrackService::TrackEventOnce(const std::string& eventToken, const std::string& uniqueKey) {
    if (_cache.IsEventTrackedBefore(uniqueKey + eventToken)) return;
    TrackEvent(eventToken);
    _cache.SetEventAsTracked(uniqueKey + eventToken);
}

void AppsFlyerTrackService::TrackPurchase(const std::string& eventToken, const std::string& price,
                                          const std::string& currencyCode, const std::string& transactionId) {
    // The transaction id serves as both receipt and order id. The price is passed on as the text
    // it came in.
    attribution->SendEvent(eventToken, {{"af_revenue", price},
                                        {"af_currency", currencyCode},
                                        {"af_receipt_id", transactionId},
                                        {"af_order_id", transactionId}});
    Logger::Info("AppsFlyerTrackService::TrackPurchase; {0} : {1}", price, currencyCode);
}

void AppsFlyerTrackService::TrackAdMonetization(const std::string& revenue, const std::string& currency) {
    attribution->SendEvent("ad_monetization", {{"af_revenue", revenue}, {"af_currency", currency}});
}

void AppsFlyerTrackService::OnUserAuthenticated(const std::string& eventToken, const std::string& kesh,
                                                const std::string&) {
    // Identity and additional data are set before the event is sent, so that it can carry them.
    attribution->SetCustomerId(kesh);
    attribution->SetAdditionalData({{"KESH", kesh}, {"client_id", std::to_string(_deviceInfo->ClientId())}});
    TrackEvent(eventToken);
    // Another player's sign-in drops the old link at once, so InviteURL doesn't offer it while the
    // new one is on its way. The same player signing in again keeps it.
    if (std::exchange(_referrer, kesh) != kesh) _inviteUrl.reset();
    GenerateInviteLink();
}

// The link names who invites, so another player on this device gets one of his own. An answer doesn't say whose link it
// is, so only one request runs at a time, with a timeout.
void AppsFlyerTrackService::GenerateInviteLink() {
    // An empty link counts as none and is requested again at the next sign-in. _awaitedReferrer
    // doubles as the busy mark, which works only with a non-empty _referrer.
    if (!_awaitedReferrer.empty() || (_inviteUrl && !_inviteUrl->empty())) return;
    _awaitedReferrer = _referrer;
    constexpr double patience = 60;
    // Without an answer the mark would stay set and block further requests; the delayed call
    // clears it by reporting a null link.
    _giveUp = engine::DelayedCall(patience, [this] { TakeInviteLink({}); });
    Logger::Info("[AppsFlyerService]::GenerateInviteLink  Referrer: {0}", _referrer);
    attribution->SetInviteLinkId(Marketing::AppInviteOneLinkID());
    attribution->GenerateInviteLink({{Marketing::DeepLinkParamKeyChannel, "mobile_share"},
                                     {Marketing::DeepLinkParamKeyCampaign, "invite_and_win"},
                                     {Marketing::DeepLinkParamKeyReferrerId, _referrer},
                                     {Marketing::DeepLinkParamKeyReferrerIdForReport, _referrer}},
                                    _receiver);
}

// Say A's link is requested and B signs in before it comes: GenerateInviteLink returns early for
// B, then A's answer finds "A" awaited but "B" wanted, is discarded, and B's request starts. If
// both are still A, the link is kept; after a failure that is null, and no new request follows
// until the next sign-in.
void AppsFlyerTrackService::TakeInviteLink(const std::optional<std::string>& link) {
    _giveUp.Cancel();
    if (std::exchange(_awaitedReferrer, "") == _referrer) _inviteUrl = link;
    else GenerateInviteLink();
}

void AppsFlyerTrackService::ProcessReferrerId(const engine::ValueMap* deepLinkParams) const {
    const std::string referrer = GetRefererId(deepLinkParams);
    if (referrer.empty()) return Logger::Info("[AppsFlyerTrackService]::[ProcessReferrerId] empty refererId");
    const std::string url = "orlith-tessaro://invitation_by_link?deep_link_sub1=" + referrer;
    Logger::Info("[AppsFlyerTrackService]::[ProcessReferrerId] url_scheme: {0}", url);
    // The service is looked up at each use, not in the constructor, because it may not be
    // registered by then. Once the locator is gone the link is dropped.
    if (const auto locator = _locator.lock()) locator->Require<IDeepLinkService>()->SetDeeplink(url);
}

void AppsFlyerTrackService::onConversionDataSuccess(const std::string& conversionData) {
    LogCallback("onConversionDataSuccess", "conversionData", conversionData);
    // The raw pointer is used only within this statement, while the parsed data is still alive. It
    // may be null, which GetRefererId answers with an empty id.
    ProcessReferrerId(Deserialize(conversionData).Map().get());
}

void AppsFlyerTrackService::onAppOpenAttribution(const std::string& attributionData) {
    LogCallback("onAppOpenAttribution", "attributionData", attributionData);
    ProcessReferrerId(Deserialize(attributionData).Map().get());
}

void AppsFlyerTrackService::onInviteLinkGenerated(const std::string& link) {
    LogCallback("onInviteLinkGenerated", "link", link);
    TakeInviteLink(link);
}

// A failure here is just logged, as there is no pending state to clear, unlike with an invite
// link.
void AppsFlyerTrackService::onConversionDataFail(const std::string& error) {
    LogCallback("onConversionDataFail", "error", error);
}

void AppsFlyerTrackService::onAppOpenAttributionFailure(const std::string& error) {
    LogCallback("onAppOpenAttributionFailure", "error", error);
}

void AppsFlyerTrackService::onInviteLinkGeneratedFailure(const std::string& error) {
    LogCallback("onInviteLinkGeneratedFailure", "error", error);
    // Frees the request at once instead of waiting for the timeout, and lets a player who has
    // signed in meanwhile have their turn.
    TakeInviteLink({});
}

void AppsFlyerTrackService::onOpenStoreLinkGenerated(const std::string& link) {
    LogCallback("onOpenStoreLinkGenerated", "link", link);
}

}    // namespace Tessaro
