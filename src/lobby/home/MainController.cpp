#include "lobby/home/MainController.h"

#include "analytics/game/ISumoLogicService.h"
#include "lobby/LobbyScreens.h"
#include "lobby/models/FeedbackModel.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/events/ITimingManager.h"
#include "shell/logging/Logger.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "social/SocialScreens.h"
#include "store/models/PromotionModels.h"
#include "store/promotions/IPromotionPopupManager.h"

namespace Tessaro {

MainController::MainController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _feedback(locator.Require<FeedbackModel>())
    , _invitation(locator.Require<InviteVaroModel>())
    , _remoteLayer(locator.Require<IRemoteLayer>())
    , _requestService(locator.Require<IRequestService>())
    , _timingManager(locator.Require<ITimingManager>())
    , _application(locator.Require<IApplicationEventHandler>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _experiments(locator.Require<IOptimizationService>())
    , _promotions(locator.Get<IPromotionPopupManager>())
    , _loginFunnel(locator.Get<ISumoLogicService>())
    , _screen(locator, context)
    , _rewardedAd(_screen, [this] { _popups.FetchDailyBonus(); })    // when a video is loaded: the bonus may offer it
    , _popups(_screen)
    , _tournament(_screen)
    , _cards(_screen, _tournament.Item)
    , _tables(_screen)
    , _badges(_screen)
    , _campaign(_screen) {}

engine::Task<> MainController::LoadView() {
    return TakeView(ViewGenerator->GetViewFromBottom<IMainView>(ViewName::MainView),
                    [this](const engine::Ref<IMainView>& view) {
                        if (ViewLoaded()) return OnViewCreated(view);    // it disposes a second view
                        _screen.View = view;
                        view->SetListener(this);
                        OnViewCreated(view);
                        if (!_hasEnded) _campaign.Start();
                    });
}

void MainController::OnViewLoaded() {
    if (_loginFunnel) _loginFunnel->OnMainView();
    _cards.Show();
    _tournament.Start();
    _popups.Start();
}

void MainController::OnViewShown() {
    BaseController::OnViewShown();
    if (_promotions) _promotions->OnMainMenuOpened();
    _cards.ShowPlayersCount();
    _tables.TellWhyKicked();
    _requestService->SendUserRefreshChips();
    _badges.ShowFriendsOnline();
    _tournament.TellOfExpiredRun();
    _popups.ShowLoyalty();
    Context->Open<IRateUsController>();
    _popups.OfferFortuneWheel();
    _badges.RemindOfLeaderboard();
    if (_promotions && _screen.User->LastGameStatus != LastGameStatus::None) _promotions->OnAfterGame();
    _badges.UpdateInvitees();
    _popups.OfferFullPot();
    _onAssignmentsReady = _experiments->OnAssignmentsReady.Subscribe([this] { OnAssignmentsReady(); });
    _rewardedAd.ShowGrant();
}

void MainController::OnViewUnloadStarted() {
    if (std::exchange(_hasEnded, true)) return;    // a second call could hold back the next context's messages
    _onAssignmentsReady.Cancel();
    _remoteLayer->Pause();    // answers wait for the next context
    _screen.StopListening();
    _campaign.End();
    _refreshRoomsInterval.Cancel();
    if (_promotions) _promotions->Dispose();
    _screen.View = {};
}

void MainController::OnAssignmentsReady() {
    _popups.ReadPrivacyExperiment();
    _popups.OfferFortuneWheel();
    _cards.Build();
}

void MainController::Focus() {
    constexpr double refreshSeconds = 10;
    _requestService->SendGetRoom();
    _refreshRoomsInterval = _timingManager->SetInterval(
        engine::TimeSpan::FromSeconds(refreshSeconds), [this] { _requestService->SendGetRoom(); },
        /*invokeInStart=*/false);
    _badges.ShowNewTerms();
}

void MainController::OnAndroidBack() {
    const auto quit = Messages::ClosingButton(PopupButtonType::Check, WhileHere([this] { _application->Quit(); }));
    const auto stay = Messages::ClosingButton(PopupButtonType::Close);
    _screen.ShowPopup(Messages::Question(Util::Localized("game_exit"), quit, stay).WithUniqueId("exit"));
}

void MainController::OnFaqButtonPressed() {
    _feedback->Origin = "menu";
    Context->Open<IFeedbackController>();
}

void MainController::OnSettingsButtonPressed() {
    _screen.TrackClick("settings");
    Context->Open<ISettingsController>();
}

void MainController::OnFriendsButtonPressed() {
    _screen.View->UpdateInvitedUsersBadge(0);
    Context->Close<ILeaderboardController>();
    if (Context->OpenOrClose<IFriendsController>()) _screen.TrackClick("friend_list");
}

void MainController::OnLeaderboardButtonPressed() {
    Context->Close<IFriendsController>();
    Context->Open<ITop100Controller>();
}

void MainController::OnLoyaltyButtonPressed() {
    _screen.TrackClick("plus_club");
    Context->Open<ILoyaltyMainController>();
}

void MainController::OnRewardedButtonPressed() {
    _rewardedAd.Watch(std::static_pointer_cast<MainController>(shared_from_this()));
}

void MainController::OnInviteFriendButtonPressed() {
    _invitation->Source = PopupSource::Widget;
    Context->Open<IInvitePopUpController>();
}

void MainController::OnIdle() {
    if (_localTrackingService->GetActivePath(1) == TrackingName()) Logger::Info("[MainController] OnIdle");
    else Logger::Info("[MainController] OnIdle but other window is open on top!");
}

}    // namespace Tessaro
