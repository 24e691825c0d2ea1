#include "app/startup/MainStarter.h"

#include "ads/game/ITapJoyService.h"
#include "analytics/game/ISumoLogicService.h"
#include "app/Register.h"
#include "app/contexts/GameContext.h"
#include "app/contexts/LoginContext.h"
#include "app/contexts/MenuContext.h"
#include "app/contexts/TransitionManager.h"
#include "app/startup/Steps.h"
#include "engine/base/clock.h"
#include "engine/device/application.h"
#include "engine/device/device.h"
#include "engine/frame.h"
#include "engine/scene/fields.h"
#include "lobby/deep_links/DeepLinkService.h"
#include "lobby/notifications/ILocalNotificationService.h"
#include "lobby/notifications/IPushNotificationService.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "shell/events/TimerManager.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/screens/BasicPopupManager.h"
#include "shell/screens/LoadingController.h"
#include "shell/screens/TransitionController.h"
#include "shell/screens/ViewGenerator.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

using enum ContextInitializerType;

static engine::Routine SetFramerate() {
    co_await engine::Seconds{1};
    engine::frameRate = {.verticalSyncs = 0, .target = 60};
}

template <class Context> static auto Make() {
    return [](const std::shared_ptr<IServiceLocator>& locator) { return std::make_shared<Context>(locator); };
}

MainStarter::~MainStarter() {
    if (!_commonLocator) return;
    if (const auto manager = std::dynamic_pointer_cast<TransitionManager>(_commonLocator->Get<ITransitionManager>()))
        manager->ReleaseContext();
    if (_remoteLayer) _remoteLayer->Reset();    // queued answers and the services keep each other alive
}

void MainStarter::Describe(engine::Fields& fields) {
    fields.Operation("onInviteLinkGenerated", this, &MainStarter::onInviteLinkGenerated);
    fields.Operation("onInviteLinkGeneratedFailure", this, &MainStarter::onInviteLinkGeneratedFailure);
    fields.Operation("onOpenStoreLinkGenerated", this, &MainStarter::onOpenStoreLinkGenerated);
    fields.Operation("onConversionDataSuccess", this, &MainStarter::onConversionDataSuccess);
    fields.Operation("onConversionDataFail", this, &MainStarter::onConversionDataFail);
    fields.Operation("onAppOpenAttribution", this, &MainStarter::onAppOpenAttribution);
    fields.Operation("onAppOpenAttributionFailure", this, &MainStarter::onAppOpenAttributionFailure);
    fields.Operation("StartBackgroundTask", this, &MainStarter::StartBackgroundTask);
    fields.Operation("StopBackgroundTask", this, &MainStarter::StopBackgroundTask);
    fields.Operation("SetBackgroundTask", this, &MainStarter::SetBackgroundTask);
    fields.Operation("EndBackgroundTask", this, &MainStarter::EndBackgroundTask);
}

void MainStarter::OnCreated() { _appStartTime = engine::clock.UtcNow(); }

void MainStarter::OnStart() {
    try {
        Start();
    } catch (...) {
        _failure = std::current_exception();
        throw;
    }
}

// Unseen, the game lets the screen go dark and lock.
void MainStarter::OnPause(bool paused) { engine::device.KeepAwake(!paused); }

void MainStarter::Start() {
    OnPause(engine::application.IsPaused());
    StartRoutine(SetFramerate());

    // A pointer that doesn't own, as this object owns the locator.
    const std::shared_ptr<IMainStarter> self(std::shared_ptr<void>(), this);
    _masterServiceLocator.Add<IMainStarter>(Master, self);
    if (registerFirst) registerFirst(_masterServiceLocator);
    _commonLocator = _commonContextInitializer.Initialize(_masterServiceLocator);
    _commonLocator->Add<IViewGenerator>(viewGenerator.Lock());
    _commonLocator->Add<ITransitionController>(std::make_shared<TransitionController>(*_commonLocator));
    _commonLocator->Add<ILoadingController>(std::make_shared<LoadingController>(*_commonLocator));
    _commonLocator->Add<ITimerManager>(timerManager.Lock());
    _commonLocator->Add<IBasicPopupManager>(std::make_shared<BasicPopupManager>(*_commonLocator));
    CreatePreStuff();

    const auto transitionManager =
        std::dynamic_pointer_cast<TransitionManager>(_commonLocator->Require<ITransitionManager>());
    _appsFlyerTrackService = _commonLocator->Get<IAppsFlyerTrackService>();
    const auto prefs = _commonLocator->Require<IPrefs>();
    const bool isFirstInstall = prefs->GetReadableData(Constants::PrefKeyIsFirstInstall, true);
    prefs->SetData(Constants::PrefKeyIsFirstInstall, false);
    if (const auto funnel = _commonLocator->Get<ISumoLogicService>())
        funnel->OnAppStarted(_appStartTime, isFirstInstall);
    _tapJoyService = _commonLocator->Require<ITapJoyService>();
    _onTapJoyStatusChanged =
        _tapJoyService->OnTapJoyServiceStatus.Subscribe([this](bool status) { OnTapJoyStatusChanged(status); });

    transitionManager->Initialize(_masterServiceLocator,
                                  {
                                      {Login, {std::make_shared<LoginContextInitializer>(), Make<LoginContext>()}},
                                      {Menu, {std::make_shared<MenuContextInitializer>(), Make<MenuContext>()}},
                                      {Game, {std::make_shared<GameContextInitializer>(), Make<GameContext>()}},
                                  });
    const auto pushNotifications = _commonLocator->Require<IPushNotificationService>();
    if (pushNotifications->GetPermissionStatus() == NotificationPermissionStatus::Authorized)
        transitionManager->Switch(Login);
    else
        pushNotifications->GetUserConsent([manager = std::weak_ptr(transitionManager)](bool) {
            if (const auto self = manager.lock()) self->Switch(Login);
        });
    _remoteLayer = _commonLocator->Require<IRemoteLayer>();
}

void MainStarter::CreatePreStuff() {
    CreateProfileServices(*_commonLocator);
    CreateTimeBonusManager(*_commonLocator);
    CreateTournamentTimeManager(*_commonLocator);
    Register<DeepLinkService, IDeepLinkService>(*_commonLocator, *_commonLocator,
                                                std::make_unique<DeepLinkFactory>(*_commonLocator));
    const auto deepLinks = _commonLocator->Require<IDeepLinkService>();
    deepLinks->SetDeeplink(engine::application.launchAddress);
    const auto localNotifications = _commonLocator->Get<ILocalNotificationService>();
    if (const std::string payload = localNotifications ? localNotifications->GetLastRespondedNotificationPayload() : "";
        !payload.empty())
        deepLinks->SetDeeplink(payload);
}

void MainStarter::OnTapJoyStatusChanged(bool status) {
    _onTapJoyStatusChanged.Cancel();
    if (!status || _tapJoyService->IsTapJoyObjectInitialized()) return;
    engine::Node* offerWall = GetNode().Child("OfferWall");
    if (!offerWall) return Logger::Info("[MainStarter]: TapJoy Object does not exist");
    offerWall->SetActive(true);
    _tapJoyService->SetIsTapJoyObjectInitialized(true);
    _tapJoyService->OnTapJoyObjectCreated();
}

// Null before the start.
IAppsFlyerTrackService* MainStarter::Receiver(const char* callback, const char* argumentName,
                                              const std::string& argument) const {
    Logger::Info("[MainStarter]::[{0}]; {1}: {2}", callback, argumentName, argument);
    return _appsFlyerTrackService.get();
}
void MainStarter::onInviteLinkGenerated(const std::string& link) {
    if (auto* service = Receiver("onInviteLinkGenerated", "link", link)) service->onInviteLinkGenerated(link);
}
void MainStarter::onInviteLinkGeneratedFailure(const std::string& error) {
    if (auto* service = Receiver("onInviteLinkGeneratedFailure", "error", error))
        service->onInviteLinkGeneratedFailure(error);
}
void MainStarter::onOpenStoreLinkGenerated(const std::string& link) {
    if (auto* service = Receiver("onOpenStoreLinkGenerated", "link", link)) service->onOpenStoreLinkGenerated(link);
}
void MainStarter::onConversionDataSuccess(const std::string& conversionData) {
    if (auto* service = Receiver("onConversionDataSuccess", "conversionData", conversionData))
        service->onConversionDataSuccess(conversionData);
}
void MainStarter::onConversionDataFail(const std::string& error) {
    if (auto* service = Receiver("onConversionDataFail", "error", error)) service->onConversionDataFail(error);
}
void MainStarter::onAppOpenAttribution(const std::string& attributionData) {
    if (auto* service = Receiver("onAppOpenAttribution", "attributionData", attributionData))
        service->onAppOpenAttribution(attributionData);
}
void MainStarter::onAppOpenAttributionFailure(const std::string& error) {
    if (auto* service = Receiver("onAppOpenAttributionFailure", "error", error))
        service->onAppOpenAttributionFailure(error);
}

void MainStarter::EndBackgroundTask() {
    Logger::Info("[MainStarter]::EndBackgroundTask");
    _remoteLayer->Disconnect(false);
}

}    // namespace Tessaro
