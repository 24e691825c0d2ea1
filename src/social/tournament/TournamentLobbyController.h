#pragma once
#include "analytics/game/ILocalTrackingService.h"
#include "engine/motion/tween.h"
#include "lobby/rooms/BaseLobbyController.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "social/SocialScreens.h"
#include "social/models/KovelaErrorModel.h"
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/TournamentMessages.h"
#include "social/tournament/TournamentTracker.h"
#include "store/Shortage.h"

namespace Tessaro {

class ActiveGameModel;
class TournamentLobbyModel;
struct IApplicationEventHandler;
struct IPromotionPopupManager;
struct IRequestService;
struct ITournamentTimeManager;
struct TosPpModel;

// The tournament's home screen: the two entries, or the player's run. It opens the tournament's popups, and tells what
// the server refused.
class TournamentLobbyController : public BaseLobbyController,
                                  public ITournamentLobbyController,
                                  public ITournamentLobbyListener,
                                  public ITrackable,
                                  public IBackButtonClickable {
public:
    TournamentLobbyController(IServiceLocator& locator, IContext* context);

    void OnBackButtonPressed() override;
    void OnFriendButtonPressed() override { BaseLobbyController::OnFriendButtonPressed(); }
    void OnFeedbackButtonPressed() override { BaseLobbyController::OnFeedbackButtonPressed(); }
    void OnSettingsButtonPressed() override { BaseLobbyController::OnSettingsButtonPressed(); }
    void OnInfoButtonPressed() override;
    void OnTournamentSelected(int paymentType) override;
    void OnPlayButtonPressed() override;
    void OnAndroidBack() override { OnBackButtonPressed(); }

    void Focus() override;
    void Hide() override;
    std::string TrackingName() const override;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override;
    void OnViewShown() override;

private:
    void FillView();
    void UpdateTosPpBadge();
    void ShowRun();
    void ShowRunFace();
    void ShowLastGame();
    void LeaveRoom();
    void OnLeaveLobby();
    void OnDisconnected();

    void OnJoinError(TournamentJoinError error);
    void OnMatchMakeError(MatchMakeError error);
    void OnClientError(TournamentClientsError error);
    void ShowNotEnough(PaymentType paymentType);
    void ShowNotice(const char* key);
    void ShowPopup(const TournamentMessages::Model& popup);

    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<IApplicationEventHandler> _applicationEventHandler;
    const std::shared_ptr<IRemoteLayer> _remoteLayer;
    const std::shared_ptr<ITournamentTimeManager> _tournamentTimeManager;
    const std::shared_ptr<TournamentInfoModel> _tournamentInfoModel;
    const std::shared_ptr<TournamentLobbyModel> _tournamentLobbyModel;
    const std::shared_ptr<TournamentOffersModel> _tournamentOffersModel;
    const std::shared_ptr<TosPpModel> _tosPpModel;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<KovelaErrorModel> _errorModel;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const ShortagePopups _shortagePopups;
    const std::shared_ptr<IPromotionPopupManager> _promotionPopupManager;
    const TournamentTracker _tracker;
    engine::Ref<ITournamentLobbyView> _lobbyView;

    engine::Subscriptions _whileShown;
    engine::DelayedCall _leaveTimeout;
    engine::Subscription _onLeaveLobby, _onRoomLeft;
    const engine::Subscription _onCurtainLifted;
};

}    // namespace Tessaro
