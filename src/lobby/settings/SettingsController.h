#pragma once
#include "analytics/game/ILocalTrackingService.h"
#include "lobby/LobbyScreens.h"
#include "lobby/settings/ISettingsView.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "shell/screens/BaseController.h"

namespace Tessaro {

struct FeedbackModel;
struct IFacebookService;
struct ILoginService;
struct IOptimizationService;
struct IRequestService;
struct ITrackService;
struct ITransitionManager;
class TosPpEvent;
struct TosPpModel;
class UserModel;

// The settings screen. Switches change the model at once; the game server hears of them when the screen closes.
class SettingsController : public BaseController,
                           public ISettingsController,
                           public ISettingsListener,
                           public IBackButtonClickable,
                           public ITrackable {
public:
    SettingsController(IServiceLocator& locator, IContext* context);

    std::string TrackingName() const override { return "settings"; }
    bool IsPreconditionsSatisfied() const override { return !Context->IsOpen<ISettingsController>(); }
    void OnAndroidBack() override { OnBackButtonPressed(); }

    void OnBackButtonPressed() override;
    void OnDataRequestButtonPressed() override;
    void OnTosButtonPressed() override;
    void OnPrivacyPolicyButtonPressed() override;
    void OnDeleteAccountButtonPressed() override;
    void OnApplicationFocus() override;
    void OnApplicationFocusLost() override {}
    void OnFbButtonPressed() override;
    void OnFeedbackButtonPressed() override;
    void OnCcpaButtonPressed() override;
    void OnLanguageButtonPressed(int index) override;
    void ChangeVolume(bool isOn) override;
    void ChangeVibration(bool isOn) override;
    void ChangeChat(bool isOn) override;
    void ChangeFriendRequest(bool isOn) override;
    void ChangeInvite(bool isOn) override;
    void ChangeCrownVisibility(bool isOn) override;
    void ChangeLoyalty(bool isOn) override;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;

private:
    void ShowSettings();
    void RefreshBadges();
    void RefreshCcpaButton();
    void SendChanges();
    void SendSettings();
    engine::Task<> OpenPortalPage(engine::Task<std::string> address);
    void TrackClick(const std::string& button);

    const std::shared_ptr<SettingsModel> _settingsModel;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<TosPpModel> _tosPpModel;
    const std::shared_ptr<FeedbackModel> _feedbackModel;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<ILegalDataProvider> _legalDataProvider;
    const std::shared_ptr<IFacebookService> _facebookService;
    const std::shared_ptr<ILoginService> _loginService;
    const std::shared_ptr<IOptimizationService> _optimizationService;
    const std::shared_ptr<ITransitionManager> _transitionManager;
    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<TosPpEvent> _tosEvent, _ppEvent;
    engine::Ref<ISettingsView> _settingsView;
    std::string _initialConfig;    // GetConfig as the screen opened; empty while it is closed
    bool _initialCrown = false;    // the crown's switch, which GetConfig leaves out
    LoadingHold _portalHold;       // until the address of a page is there
    IRemoteLayer::ConnectionStateSubscription _onLineLost;    // without a connection changes are dropped
    engine::Subscription _onQuit;
};

}    // namespace Tessaro
