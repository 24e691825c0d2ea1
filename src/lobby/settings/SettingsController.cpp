#include "lobby/settings/SettingsController.h"

#include "analytics/game/ITrackService.h"
#include "lobby/models/FeedbackModel.h"
#include "lobby/models/SettingsModel.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "shell/utils/UrlUtils.h"
#include "shell/utils/Util.h"
#include "social/facebook/IFacebookService.h"
#include "web_api/AccountScreens.h"
#include "web_api/login/ILoginService.h"
#include "web_api/terms/TosPpEvent.h"

namespace Tessaro {

SettingsController::SettingsController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _settingsModel(locator.Require<SettingsModel>())
    , _userModel(locator.Require<UserModel>())
    , _tosPpModel(locator.Require<TosPpModel>())
    , _feedbackModel(locator.Require<FeedbackModel>())
    , _requestService(locator.Require<IRequestService>())
    , _legalDataProvider(locator.Require<ILegalDataProvider>())
    , _facebookService(locator.Require<IFacebookService>())
    , _loginService(locator.Require<ILoginService>())
    , _optimizationService(locator.Require<IOptimizationService>())
    , _transitionManager(locator.Require<ITransitionManager>())
    , _loadingController(locator.Require<ILoadingController>())
    , _trackService(locator.Require<ITrackService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _tosEvent(std::make_shared<TosPpEvent>(locator, LegalType::Tos))
    , _ppEvent(std::make_shared<TosPpEvent>(locator, LegalType::Pp))
    , _onLineLost(locator.Require<IRemoteLayer>()->RegisterForConnectionState(
          {.Disconnected = [this] { _initialConfig.clear(); }}))
    , _onQuit(locator.Require<IApplicationEventHandler>()->ApplicationQuit.Subscribe([this] { SendChanges(); })) {}

// --- the view

engine::Task<> SettingsController::LoadView() {
    return LoadInto(_settingsView, ViewName::SettingsView, ViewLayer::Top, this);
}

void SettingsController::OnViewLoaded() {
    _settingsView->InitializeSwitchActions();
    _settingsView->SetFacebookButtonActive(_facebookService->IsSupported());
    WhileLoaded(_optimizationService->OnAssignmentsReady, [this] { RefreshCcpaButton(); });
    WhileLoaded(_settingsModel->OnLanguageChanged, [this] { RefreshCcpaButton(); });
    WhileLoaded(_settingsModel->OnReceived, [this] { ShowSettings(); });
    for (const auto& event : {_tosEvent, _ppEvent}) WhileLoaded(event->OnCompleted, [this] { RefreshBadges(); });
}

void SettingsController::OnViewShown() {
    BaseController::OnViewShown();
    ShowSettings();
    RefreshCcpaButton();
    RefreshBadges();
}

void SettingsController::OnViewUnloadStarted() {
    SendChanges();
    _portalHold = nullptr;
}

void SettingsController::ShowSettings() {
    std::vector<std::string> languages;
    for (const char* code : Constants::Settings::Languages) languages.push_back(Util::Localized(code));
    _settingsView->FillView(*_settingsModel, _userModel->IsFacebookUser(),
                            Util::Localized(_settingsModel->LanguageCode()), languages);
    _initialConfig = _settingsModel->GetConfig();
    _initialCrown = _settingsModel->CrownVisibility;
}

void SettingsController::RefreshBadges() {
    _settingsView->ConfigureBadges(_tosPpModel->PpUpdated, _tosPpModel->TosUpdated);
}

void SettingsController::RefreshCcpaButton() { _settingsView->SetCcpaButtonStatus(_legalDataProvider->GetCcpaState()); }

// The player may have changed the privacy choice in the browser: it comes with the experiments.
void SettingsController::OnApplicationFocus() {
    if (_settingsView) _optimizationService->RestartService();
}

// --- the preferences

void SettingsController::ChangeVolume(bool isOn) { _settingsModel->SetIsSoundActive(isOn); }
void SettingsController::ChangeVibration(bool isOn) { _settingsModel->IsVibrationActive.SetValue(isOn); }
void SettingsController::ChangeChat(bool isOn) { _settingsModel->IsChatActive = isOn; }
void SettingsController::ChangeFriendRequest(bool isOn) { _settingsModel->IsFriendRequestActive = isOn; }
void SettingsController::ChangeInvite(bool isOn) { _settingsModel->IsInvitationActive = isOn; }
void SettingsController::ChangeCrownVisibility(bool isOn) { _settingsModel->CrownVisibility = isOn; }
void SettingsController::ChangeLoyalty(bool isOn) { _settingsModel->SetIsLoyaltyVisibilityActive(isOn); }

void SettingsController::OnLanguageButtonPressed(int index) {
    _settingsModel->SetLanguageCode(Constants::Settings::Languages.at(static_cast<std::size_t>(index)));
}

void SettingsController::OnBackButtonPressed() {
    const auto parentPage = _localTrackingService->GetParentPath();    // while this page is still on top of it
    SendSettings();
    Context->Close<ISettingsController>();
    const std::string initialConfig = std::exchange(_initialConfig, {}), config = _settingsModel->GetConfig();
    if (initialConfig.empty() || initialConfig == config) return;
    _trackService->Track({.Counter = "click",
                          .Kingdom = parentPage,
                          .Phylum = TrackingName(),
                          .Class = initialConfig,
                          .Family = config,
                          .Genus = _userModel->Genus()});
}

// For when the screen closes without its back button: after a kick from the table, or as the program ends.
void SettingsController::SendChanges() {
    const std::string initialConfig = std::exchange(_initialConfig, {});
    if (initialConfig.empty()) return;
    if (initialConfig != _settingsModel->GetConfig() || _initialCrown != _settingsModel->CrownVisibility)
        SendSettings();
}

void SettingsController::SendSettings() {
    const SettingsModel& settings = *_settingsModel;
    // The defaults, or the last account's values, must not overwrite what the server keeps for this one.
    if (settings.ReceivedForUserId != _userModel->UserId) return _requestService->SendGetSettings();
    _requestService->SendSetSettings({.IsFriendRequest = settings.IsFriendRequestActive,
                                      .IsTableInvitation = settings.IsInvitationActive,
                                      .IsSound = settings.IsSoundActive(),
                                      .IsVibrate = settings.IsVibrationActive.Value(),
                                      .IsChat = settings.IsChatActive,
                                      .IsLoyalty = settings.IsLoyaltyVisibilityActive(),
                                      .Language = settings.LanguageCode(),
                                      .QuickPlayRoom = settings.QuickPlayRoomPref,
                                      .QuickPlayTableType = settings.QuickPlayTableTypePref,
                                      .IsCrownVisibility = settings.CrownVisibility});
}

// --- the buttons

void SettingsController::OnTosButtonPressed() {
    TrackClick("terms_of_service");
    UrlUtils::OpenUrl(_tosPpModel->TosLink);
    if (_tosPpModel->TosUpdated) _tosEvent->Execute();
}

void SettingsController::OnPrivacyPolicyButtonPressed() {
    TrackClick("privacy_policy");
    UrlUtils::OpenUrl(_tosPpModel->PpLink);
    if (_tosPpModel->PpUpdated) _ppEvent->Execute();
}

void SettingsController::OnDataRequestButtonPressed() {
    if (Context->IsOpen<IGdprPopupController>()) return;
    TrackClick("data_request");
    Context->Open<IGdprPopupController>();
}

void SettingsController::OnFeedbackButtonPressed() {
    if (Context->IsOpen<IFeedbackController>()) return;
    TrackClick("feedback");
    _feedbackModel->Origin = "settings";
    Context->Open<IFeedbackController>();
}

void SettingsController::OnFbButtonPressed() {
    if (_transitionManager->IsSwitching()) return;
    SendChanges();    // signing out ends the connection
    const LoginType type = _loginService->LoginType();
    if (type != LoginType::Guest && type != LoginType::Apple) return _loginService->SignOut(LoginType::None);
    _userModel->Source = "settings";
    _loginService->SignOut(LoginType::Facebook);
}

void SettingsController::OnCcpaButtonPressed() {
    if (!_portalHold) engine::ReportIfFails(OpenPortalPage(_legalDataProvider->GetCcpaUrl()));
}

void SettingsController::OnDeleteAccountButtonPressed() {
    Logger::Info("[SettingsController]::OnDeleteAccountButtonPressed");
    if (!_portalHold) engine::ReportIfFails(OpenPortalPage(_legalDataProvider->GetAccountDeleteUrl()));
}

engine::Task<> SettingsController::OpenPortalPage(engine::Task<std::string> address) {
    _portalHold = _loadingController->Hold();
    std::string url;
    try {
        url = co_await address;
    } catch (const std::exception&) { engine::ReportException(); }
    if (_portalHold && !url.empty()) UrlUtils::OpenUrl(url);
    _portalHold = nullptr;
}

void SettingsController::TrackClick(const std::string& button) {
    _trackService->Track({.Counter = "click",
                          .Kingdom = _localTrackingService->GetParentPath(),
                          .Phylum = TrackingName(),
                          .Class = button,
                          .Genus = _userModel->Genus()});
}

}    // namespace Tessaro
