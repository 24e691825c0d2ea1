/*
 * Connects the game to the ads SDK: it stores the player's credentials, starts the SDK and turns
 * its events into loads, shows and tracking. InitPelora creates the manager and its listeners
 * once, then asks the SDK to start; the answer arrives in OnPeloraInitialized, which begins the
 * interstitial requests at once and the rewarded and prestitial ones two seconds later. Rewarded
 * shows and retries are left to _rewardedSlots, whose status changes come back through the report
 * given in the constructor. Until the first start on a device with the SDK, _manager is null and
 * _interstitial is empty.
 */
#include "ads/game/pelora/PeloraService.h"

#include "ads/game/pelora/PeloraServiceLog.h"
#include "analytics/game/IThirdPartyTrackService.h"
#include "engine/assets/deployment.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/scene/node.h"
#include "engine/storage/secrets.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

namespace Ads = Vantor::Ads::Engine;

namespace {

constexpr double InitialAdRequestDelay = 2;    // seconds

std::string KeshPrefKey(LoginType loginType) {
    return engine::Format(Constants::LoginTypeSpecificPrefKey::KeshPrefKey, engine::EnumName(loginType));
}

std::string KeshTokenPrefKey(LoginType loginType) {
    return engine::Format(Constants::LoginTypeSpecificPrefKey::KeshTokenPrefKey, engine::EnumName(loginType));
}

// Gives the last part of an impression's Genus, while its Class uses the enum's own name. Places
// outside these four, such as Any, give an empty text.
const char* GetTrackingClassName(RewardedVideoPlace place) {
    switch (place) {
        case RewardedVideoPlace::MainView: return "click_to_watch";
        case RewardedVideoPlace::DailyBonus: return "daily_bonus";
        case RewardedVideoPlace::FortuneWheel: return "fortune_wheel";
        case RewardedVideoPlace::WatchAdPopup: return "watch_ad_popup";
        default: return "";
    }
}

// The id serves as player id and again in the auth info, in the same argument order as in the
// repeated-login branch of InitPelora. Change both together, or a later login would be described
// differently from the first.
std::shared_ptr<Ads::PeloraContext> MakePeloraContext(const std::string& token, const std::string& keshId) {
    const auto user = std::make_shared<Ads::UserContext>();
    user->SetPlayerId(keshId);
    user->UserAuthInfo("", keshId, token);
    return std::make_shared<Ads::PeloraContext>(user, Ads::MakeApplicationContext("Tessaro", BuildInfo::Version()));
}

}    // namespace

PeloraService::PeloraService(IServiceLocator& locator)
    : _locator(locator)
    , _prefs(locator.Require<IPrefs>())
    , _thirdPartyTrackService(locator.Require<IThirdPartyTrackService>())
    , _rewardedTracker(locator, "rewarded")
    , _interstitialTracker(locator, "interstitial")
    , _rewardedSlots(locator, {REWARDED_SLOT, REWARDED_SLOT_FAST}, _rewardedTracker,
                     [this](RewardedVideoPlace place, RewardedVideoResult result) {
                         // Guarded: a screen that throws must not leave the slot half cleared.
                         OnVideoStatusChanged.RaiseGuarded(place, result);
                     }) {
    _subscriptions.Add(locator.Require<IApplicationEventHandler>()->ApplicationPause, [this](bool isPaused) {
        if (!isPaused) _rewardedSlots.OnApplicationResumed();
    });
}

// --- the credentials

void PeloraService::SetKeshPref(LoginType loginType, const std::string& keshId) {
    _prefs->SetString(KeshPrefKey(loginType), keshId);
}

void PeloraService::SetKeshTokenPref(LoginType loginType, const std::string& token) {
    _prefs->SetString(KeshTokenPrefKey(loginType), engine::secrets::Seal(token));
}

std::string PeloraService::GetKeshPref(LoginType loginType) const {
    return _prefs->GetString(KeshPrefKey(loginType)).value_or("");
}

// When the stored text can't be unsealed, the caller gets an empty token and no sign of the
// failure.
std::string PeloraService::GetKeshTokenPref(LoginType loginType) const {
    return engine::secrets::Unseal(_prefs->GetString(KeshTokenPrefKey(loginType)).value_or("")).value_or("");
}

// --- the start

void PeloraService::InitPelora(const std::string& token, const std::string& keshId) {
    if (_isInitialized || _isInitInProgress) {
        // The SDK starts only once, but this login may be another player's.
        _manager->SetUserPlayerId(keshId);
        _manager->SetUserAuthInfo("", keshId, token);
        return LogPelora(__func__, "Aborted reason; IsInit: {0}, IsInitStarted: {1}", _isInitialized,
                         _isInitInProgress);
    }
    if (!IsSupported()) return LogPelora(__func__, "This device has no ads SDK.");

    // Set before the SDK is called, so a second login that comes before the answer takes the
    // branch above and doesn't start the SDK again.
    _isInitInProgress = true;
    const std::string appId = engine::DeploymentValue("AdsAppId");
    const auto clientId = static_cast<std::int32_t>(_locator.Require<KovelaDeviceInfo>()->ClientId());
    LogPelora(__func__, "Initializing PELORA\nAppId: {0}\nAppVersion: {1}\nClientId: {2}\nPlayerId: {3}", appId,
              BuildInfo::Version(), clientId, keshId);
    // After a start that left the SDK uninitialised both flags are false, so the next login gets
    // here again. The manager is kept then, as a second CreateManager would add the listeners
    // twice.
    if (!_manager) CreateManager();
    _manager->InitializeSDKWithPeloraContext(clientId, appId, MakePeloraContext(token, keshId), BuildInfo::Version());
}

// All listeners are added here, once: the SDK may report its start several times.
void PeloraService::CreateManager() {
    _manager = Manager::Instance();
    if (!_manager) _manager = engine::Node::Make("PeloraManager")->Add<Manager>();
    _manager->SetDevelopmentModeEnabled(false);
    _manager->SetEnvironment(Ads::AdsRunner::NuvoEnvironment::production);

    _subscriptions.Add(_manager->OnSDKInitialized, [this](Ads::AdsRunner::SDK sdk, const std::string& message) {
        OnPeloraInitialized(sdk, message);
    });
    _subscriptions.Add(_manager->OnDidTrackImpressionData,
                       [this](const Ads::AdImpressionData& data) { OnDidTrackImpressionData(data); });
    _interstitial.emplace(INTERSTITIAL_SLOT, _manager, _interstitialTracker);
    _rewardedSlots.Listen(_manager);
    SubscribePrestitialEvents();
}

void PeloraService::OnPeloraInitialized(Ads::AdsRunner::SDK sdk, const std::string& message) {
    _isInitInProgress = false;
    // The SDK's own state decides, not the arrival of the message. After a failed start this stays
    // false, and the rewarded load planned below stops at the check in RewardedSlots.
    _isInitialized = _manager->IsInitialized();
    LogPelora(__func__, "{0} Initialized. Message: {1} and IsInitialized: {2}", engine::EnumName(sdk), message,
              _isInitialized);
    StartRequestProcess();
}

void PeloraService::StartRequestProcess() {
    LogPelora(__func__, "Request Process Starting...");
    _interstitial->StartRequests();
    _rewardedRequest = engine::DelayedCall(InitialAdRequestDelay, [this] { _rewardedSlots.Load(); });
    _prestitialRequest = engine::DelayedCall(InitialAdRequestDelay, [this] {
        LogPelora("RequestPrestitial", "requesting..");
        _manager->PrecachePrestitialAd(PRESTITIAL_SLOT);
    });
}

// --- rewarded videos

bool PeloraService::IsSupported() const { return Ads::NativeInterface::IsSdkPresent(); }

// funnelId is written in both cases: the request id of the first ready ad, or an empty text. The
// same id is the Attribute of that ad's tracks. ShowRewardedAd looks for the first ready ad again,
// so the id fits the shown video only if no slot has changed in between.
bool PeloraService::IsRewardedAdAvailable(std::string& funnelId) const {
    const RewardedAdObject* object = _rewardedSlots.FirstReady();
    funnelId = object ? object->RewardedLoadRequestId() : "";
    return object != nullptr;
}

// The listener is held weakly, so its owner must keep it alive. If it is gone when the impression
// arrives, the reward value is tracked as 0.
void PeloraService::ShowRewardedAd(RewardedVideoPlace place, const std::shared_ptr<IAdRewardListener>& listener) {
    _rewardListener = listener;
    _rewardedSlots.Show(place);
}

// --- the prestitial and the interstitial

void PeloraService::SubscribePrestitialEvents() {
    // The action is copied into the subscription, so the local lambdas below may end with this
    // method. Of the name only the pointer is kept, which is enough for a literal. It is passed in
    // because __func__ inside a lambda doesn't give the name of the method around it.
    const auto listen = [this](Ads::AdEvent<>& event, const char* name, const std::function<void()>& action = {}) {
        _subscriptions.Add(event, [name, action](Ads::AdObject& ad) {
            LogPelora(name, "{0}", ad.SlotName());
            if (action) action();
        });
    };
    const auto show = [this] {
        LogPelora("ShowPrestitial", "showing..");
        _manager->ShowPrestitialAd(PRESTITIAL_SLOT);
    };
    const auto destroy = [this] { _manager->DestroyPrestitialAd(PRESTITIAL_SLOT); };
    // A prestitial is shown as soon as it has loaded and destroyed after a dismissal or a failure.
    // None of these handlers requests another, so there is one request for each start report.
    listen(_manager->OnPrestitialAdLoaded, "OnPrestitialAdLoaded", show);
    listen(_manager->OnPrestitialAdFailedToLoad, "OnPrestitialAdFailedToLoad", destroy);
    listen(_manager->OnPrestitialAdFailedToDisplay, "OnPrestitialAdFailedToDisplay", destroy);
    listen(_manager->OnPrestitialAdDismissed, "OnPrestitialAdDismissed", destroy);
    listen(_manager->OnPrestitialAdClicked, "OnPrestitialAdClicked");
    listen(_manager->OnPrestitialAdDisplayed, "OnPrestitialAdDisplayed");
    listen(_manager->OnPrestitialAdSkipped, "OnPrestitialAdSkipped");
}

bool PeloraService::ShowInterstitial() {
    if (_manager) return _interstitial->Show();
    LogPelora(__func__, "No Ad to show");
    return false;
}

// Called at each change of context and before a reconnect: a late ad would open wherever the player is by then, and a
// video would pay whoever is signed in.
void PeloraService::Clear() {
    // Any selects all places, but only videos that were asked for and not yet displayed are
    // dropped; loaded ones stay for the next show.
    _rewardedSlots.Withdraw(RewardedVideoPlace::Any);
    if (_interstitial) _interstitial->Withdraw();
}

// --- analytics

void PeloraService::SendRewardedAdClicked(const std::string& trackClass, const std::string& family,
                                          const std::string& attribute) {
    _rewardedTracker.Track({.Phylum = "click_button", .Class = trackClass, .Family = family, .Attribute = attribute});
}

void PeloraService::OnDidTrackImpressionData(const Ads::AdImpressionData& data) {
    const auto& impression = data.GetAdImpressionDetails();
    const auto& revenue = data.GetAdRevenueDetails();
    LogPelora(__func__, "{0}Impression Details: {1} and Revenue Details: {2}",
              impression && revenue ? "" : "No Revenue data. ", impression ? impression->ToString() : "",
              revenue ? revenue->ToString() : "");
    if (!impression || !revenue) return;

    const std::string& adSlot = impression->slotName;
    // With the currency USD and a revenue written as 0.02 this gives USD:-1:0.02.
    const std::string revenueText = revenue->currencyType + ":-1:" + engine::NumberText(revenue->revenue);
    // A rewarded slot is recognised by its ad object, which exists from the slot's first load on.
    // Impressions of other slots, such as the prestitial, match neither branch and are only
    // logged.
    if (RewardedAdObject* object = _rewardedSlots.Find(adSlot)) {
        TrackRewardedImpression(*object, *impression, revenueText);
        _thirdPartyTrackService->TrackAdMonetization(AdType::Rewarded, adSlot, *impression, *revenue);
    } else if (adSlot == INTERSTITIAL_SLOT) {
        _thirdPartyTrackService->TrackAdMonetization(AdType::Interstitial, adSlot, *impression, *revenue);
        _interstitial->TrackImpression(*impression, revenueText);
    }
}

void PeloraService::TrackRewardedImpression(RewardedAdObject& object, const Ads::AdImpressionDetails& impression,
                                            const std::string& revenue) const {
    // Must come before the track, as MediationNameForTracking reads it there. The later tracks of
    // this ad, such as ad_close_button, use it too, until ClearAd empties it.
    object.SetCurrentRewardedMediationName(impression.network);
    const auto listener = _rewardListener.lock();
    // For provider p, network n and the main view on the first slot, Genus becomes
    // p:n:MOB_KOVELA_OKEY_RWD:click_to_watch.
    _rewardedTracker.Track({.Phylum = "ad_watch_details",
                            .Class = engine::EnumName(object.Place()),
                            .Family = revenue,
                            .Attribute = object.RewardedLoadRequestId(),
                            .Genus = impression.providerId + ":" + object.MediationNameForTracking() + ":" +
                                     GetTrackingClassName(object.Place()),
                            .Value = listener ? listener->GetRewardValue() : 0});
}

}    // namespace Tessaro
