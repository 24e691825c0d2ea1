/*
 * Starts the ads SDK, passes its reports on as the manager's own events and keeps settings and
 * user data ready for it. OnCreated registers a single manager and Initialize gives it a context,
 * options and a runner; InitializeSDKWithPeloraContext then validates, applies the settings,
 * subscribes and starts the runner. Settings are kept in members and also sent to the runner or
 * the options if those exist. Dispose drops the runner for good, after which calls that need it do
 * nothing or return an empty result.
 */
#include "ads/manager/PeloraManager.h"

#include "ads/bridge/Logger.h"
#include "engine/base/console.h"
#include "engine/base/number_text.h"
#include "engine/scene/fields.h"
#include "engine/scene/scenes.h"

namespace Vantor::Ads::Engine::Integration {

using engine::console;

// Shared by Instance and OnCreated; whichever meets a manager first registers it.
static engine::Ref<PeloraManager> registeredManager;
static bool isTestMode = false;

engine::Ref<PeloraManager> PeloraManager::Instance() {
    // Outside test mode this only returns what OnCreated registered, which may be null. In test
    // mode a manager may be found before its OnCreated has run, so it is initialized here; if none
    // is found, the next call searches again.
    if (isTestMode && !registeredManager) {
        registeredManager = engine::scenes.First<PeloraManager>(true);
        if (registeredManager) registeredManager->Initialize();
    }
    return registeredManager;
}

void PeloraManager::SetTestMode(bool testMode) { isTestMode = testMode; }

// All fields are optional, so a scene that leaves some out keeps the defaults from the header.
// Values read here bypass the setters, which is why the start sends the settings again.
void PeloraManager::Describe(engine::Fields& fields) {
    fields.Value("AppID", AppID, engine::Need::Optional);
    fields.Value("AppVersion", AppVersion, engine::Need::Optional);
    fields.Value("ClientID", ClientID, engine::Need::Optional);
    fields.Value("Environment", Environment, engine::Need::Optional);
    fields.Value("DefaultMediator", DefaultMediator, engine::Need::Optional);
    fields.Value("DevelopmentModeEnabled", DevelopmentModeEnabled, engine::Need::Optional);
    fields.Value("AutomatedInAppPurchaseTrackingEnabled", AutomatedInAppPurchaseTrackingEnabled,
                 engine::Need::Optional);
    fields.Value("NetworksTestModeEnabled", NetworksTestModeEnabled, engine::Need::Optional);
    fields.Value("ContinueLoadingI12Enabled", ContinueLoadingI12Enabled, engine::Need::Optional);
}

void PeloraManager::OnCreated() {
    // The comparison with this matters because Instance may have registered this very manager
    // already; that one must not be destroyed.
    if (registeredManager && registeredManager.Get() != this) {
        GetNode().Destroy();
        return console.Warning("Another instance of PeloraManager already exists. Destroying this object");
    }
    // Skipped if Instance has initialized this manager, as a second Initialize would replace its
    // context, options and runner.
    if (!registeredManager) Initialize();
    registeredManager = this;
    GetNode().KeepAcrossScenes();
}

// Creates the runner without starting it. User() and the start rely on what is made here.
void PeloraManager::Initialize() {
    _peloraContext = std::make_shared<PeloraContext>();
    _adClientConfigOptions.emplace();
    _adsRunner.emplace();
}

void PeloraManager::Dispose() {
    console.Plain("PeloraManager::Dispose()");
    OnSDKInitialized.Clear();
    OnRequestIDFATrackingAuthorizationCompletion.Clear();
    _adsRunner.reset();
    // Nothing sets this back, so OnSDKInitialized and the tracking authorization event stay silent
    // even for those who subscribe later.
    _disposed = true;
}

std::string PeloraManager::ValidateInitializeSDKParameters(std::int32_t clientID, const std::string& appID,
                                                           const std::string& appVersion) {
    // Problems are gathered and not returned one by one: an empty appID and appVersion with
    // clientID 7 give "Empty appID Empty appVersion ".
    std::string error;
    if (appID.empty()) error += "Empty appID ";
    if (appVersion.empty()) error += "Empty appVersion ";
    if (clientID <= 0) error += (error.empty() ? "I" : "and i") + ("not valid clientId: " + std::to_string(clientID));
    return error;
}

void PeloraManager::InitializeSDKWithPeloraContext(std::int32_t clientID, const std::string& appID,
                                                   const std::shared_ptr<PeloraContext>& context,
                                                   const std::string& appVersion) {
    // Stored before validation, because the other overload reads AppID from the member; it stays
    // changed even if the start then fails.
    AppID = appID;
    InitializeSDKWithPeloraContext(clientID, context, appVersion);
}

void PeloraManager::InitializeSDKWithPeloraContext(std::int32_t clientID, const std::shared_ptr<PeloraContext>& context,
                                                   const std::string& appVersion) {
    const std::string error =
        _adsRunner ? ValidateInitializeSDKParameters(clientID, AppID, appVersion) : "No ads runner";
    if (!error.empty()) {
        console.Error("InitializeSDKWithPeloraContext error: " + error);
        // A failed start is reported through the same event as a successful one, so a caller waits
        // in one place. It returns before ClientID, the context or the subscriptions are touched.
        return OnSdkInitializationFinished(AdsRunner::SDK::unknown, error, /*initialized=*/false);
    }
    // Replaces the held context as a whole; what User() wrote to the earlier one is not carried
    // over here.
    if (context) _peloraContext = context;
    ClientID = clientID;
    // Passing a member to its own setter looks idle, but it copies values read from the scene into
    // the options. These three have to be there before Start receives the options.
    SetDevelopmentModeEnabled(DevelopmentModeEnabled);
    SetContinueLoadingI12Enabled(ContinueLoadingI12Enabled);
    SetNetworksTestModeEnabled(NetworksTestModeEnabled);
    // Must come before Start, so that a report raised while starting is not missed.
    SubscribeRunner();
    SetEnvironment(Environment);
    SetDefaultMediator(DefaultMediator);
    _adsRunner->Start(context, AppID, ClientID, *_adClientConfigOptions, appVersion);
    SetAutomatedInAppPurchaseTrackingEnabled(AutomatedInAppPurchaseTrackingEnabled);
    RenewRegistries();
    // The event belongs to the Credit class and not to one ad, so this single subscription serves
    // every credit raised through it.
    _onCreditAvailable = Credit::CreditAvailable.Subscribe([this](Credit& credit) { CreditAvailable(credit); });
}

// Turns the runner's reports into this manager's events. They are events of the AdsRunner class,
// not of the runner object, so they can still fire after Dispose; two of the handlers therefore
// end in a check of _disposed.
void PeloraManager::SubscribeRunner() {
    _onRunner.Clear();    // a second start must not double the reports
    _onRunner.Add(AdsRunner::MediatorSdkInitializationFinished, [this](AdsRunner::SDK sdk, const std::string& message) {
        OnSdkInitializationFinished(sdk, message, /*initialized=*/true);
    });
    _onRunner.Add(AdsRunner::RequestIDFATrackingAuthorizationCompletion, [this](const std::string& message) {
        std::uint64_t status = 0;
        // The status arrives as text: "3" raises 3, while a text that is not a whole number raises
        // nothing.
        if (!_disposed && engine::TryParseNumber(message, engine::NumberStyle::Whole, status))
            OnRequestIDFATrackingAuthorizationCompletion.Raise(status);
    });
    _onRunner.Add(AdsRunner::DidTrackImpressionData,
                  [this](const AdImpressionData& data) { OnDidTrackImpressionData.Raise(data); });
    _onRunner.Add(AdsRunner::MakeTrackCall,
                  [this](const TrackCall& call) { OnMakeTrackCall.Raise(TrackContext(call)); });
}

// Empties five registries without disposing their ads, so slots of these formats have to be
// created again after a start. Banners are left alone, as they may have been created before it.
void PeloraManager::RenewRegistries() {
    _wasStarted = true;
    _placements.Forget();
    _customContentLoaders.Forget();
    _prestitialAds.Forget();
    _interstitialAds.Forget();
    _rewardedAds.Forget();
}

void PeloraManager::OnSdkInitializationFinished(AdsRunner::SDK sdk, const std::string& message, bool initialized) {
    // Set before the event, so a subscriber that asks IsInitialized gets the new answer. Both a
    // failed validation and a mediator's report end up here.
    _isInitialized = initialized;
    if (!_disposed) OnSDKInitialized.Raise(sdk, message);
}

void PeloraManager::SetEnvironment(AdsRunner::NuvoEnvironment environment) {
    Environment = environment;
    // Without a runner the value is only kept, and the start sends it.
    if (_adsRunner) _adsRunner->SetEnvironment(environment);
}

void PeloraManager::SetDefaultMediator(AdsRunner::Mediator defaultMediator) {
    DefaultMediator = defaultMediator;
    if (_adsRunner) _adsRunner->SetDefaultMediator(defaultMediator);
}

void PeloraManager::SetDevelopmentModeEnabled(bool enabled) {
    DevelopmentModeEnabled = enabled;
    // Goes to the options and not to the runner, so it works before the start and even after
    // Dispose, which leaves the options in place.
    if (_adClientConfigOptions) _adClientConfigOptions->SetDevelopmentModeEnabled(enabled);
}

void PeloraManager::SetContinueLoadingI12Enabled(bool enabled) {
    ContinueLoadingI12Enabled = enabled;
    if (_adClientConfigOptions) _adClientConfigOptions->SetContinueLoadingI12Enabled(enabled);
}

void PeloraManager::SetAutomatedInAppPurchaseTrackingEnabled(bool enabled) {
    AutomatedInAppPurchaseTrackingEnabled = enabled;
    if (_adClientConfigOptions) _adClientConfigOptions->SetAutomatedInAppPurchaseTrackingEnabled(enabled);
}

void PeloraManager::SetNetworksTestModeEnabled(bool enabled) {
    NetworksTestModeEnabled = enabled;
    if (_adClientConfigOptions) _adClientConfigOptions->SetNetworksTestModeEnabled(enabled);
}

void PeloraManager::Pause() {
    // Ignored until initialization has been reported; the request is not remembered and has to be
    // repeated afterwards.
    if (_adsRunner && _isInitialized) _adsRunner->Pause();
}

void PeloraManager::Resume() {
    if (_adsRunner && _isInitialized) _adsRunner->Resume();
}

std::optional<VantorPrivacyPolicy> PeloraManager::GetPrivacyPolicy() const {
    // An empty result can mean that there is no runner or that the runner has nothing to give.
    return _adsRunner ? _adsRunner->GetPrivacyPolicy() : std::nullopt;
}

std::optional<AdImpressionDetails> PeloraManager::GetLastFullScreenImpressionDetails() const {
    return _adsRunner ? _adsRunner->GetLastFullScreenImpressionDetails() : std::nullopt;
}

std::optional<AdImpressionDetails> PeloraManager::GetLastBannerImpressionDetails() const {
    return _adsRunner ? _adsRunner->GetLastBannerImpressionDetails() : std::nullopt;
}

void PeloraManager::SetUserAuthInfo(const std::string& snId, const std::string& snKesh,
                                    const std::string& snAuthToken) {
    // Like the other user setters, this writes to the held context and needs Initialize to have
    // run, but not the SDK to be started.
    User().UserAuthInfo(snId, snKesh, snAuthToken);
}

void PeloraManager::SetUserFacebook(const std::string& id, const std::string& token) {
    User().SetFacebookId(id);
    User().SetFacebookToken(token);
}

void PeloraManager::SetUserMarlo(const std::string& id, const std::string& token) {
    User().SetMarloId(id);
    User().SetMarloToken(token);
}

void PeloraManager::SetUserBrenn(const std::string& id, const std::string& token) {
    User().SetBrennId(id);
    User().SetBrennToken(token);
}

void PeloraManager::AddCustomTargetingParameter(const std::string& key, const std::string& value) {
    User().AddCustomTargetingParameter({key, value});
}

bool PeloraManager::IsNullOrEmptyAdSlot(const std::string& adSlot, const char* warning) {
    // Warns here so that callers only have to return when the result is true.
    if (adSlot.empty()) Logger::LogWarning(warning);
    return adSlot.empty();
}

}    // namespace Vantor::Ads::Engine::Integration
