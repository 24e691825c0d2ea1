// What a context does when something happens to the connection.
#include "ads/game/IRewardedAdService.h"
#include "app/contexts/BaseContext.h"
#include "lobby/invitations/InviteFromTableController.h"
#include "lobby/models/RoomModel.h"
#include "lobby/models/TableFilter.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/ITimingManager.h"
#include "shell/events/QueueableEvent.h"
#include "shell/logging/Logger.h"
#include "shell/screens/ITransitionController.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "social/facebook/IFacebookService.h"
#include "social/models/TournamentLobbyModel.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/InfoBarModel.h"
#include "web_api/AccountScreens.h"
#include "web_api/login/ILoginFlowFactory.h"
#include "web_api/login/ILoginService.h"
#include "web_api/models/UserBannedData.h"

namespace Tessaro {

using enum ContextInitializerType;

void BaseContext::OnConnected() { Logger::Debug("OnConnected"); }

void BaseContext::OnSlowConnection() {
    if (_userModel->IsTakenOver) return;    // the server is silent, as it no longer speaks to this device
    if (const auto infoBar = ServiceLocator->Get<InfoBarModel>())
        infoBar->AddMessage(Util::Localized("alert_slow_connection"));
}

void BaseContext::OnDisconnected() {
    constexpr double delay = 0.5;
    if (_userModel->IsTakenOver || *_isReconnectFlow || _disconnectionNotice.IsActive()) return;
    _disconnectionNotice = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(delay), [this] {
        if (IsPlayerBanned()) return;
        const auto model = Messages::Notice(Util::Localized("disconnected"), ReconnectButton())
                               .WithUniqueId(BasicPopupModel::LineLostId)
                               .Build();
        _basicPopupManager->CreateBasicPopup(model);
    });
}

// True while the notice of a ban from the game, not just from the chat, is shown. No reconnect is offered then.
bool BaseContext::IsPlayerBanned() const {
    return IsOpen<IBanPopupController>() && ServiceLocator->Require<UserBannedData>()->Type() != BanType::Chat;
}

void BaseContext::OnSecondClient() {
    BasicPopupButton button = ReconnectButton();
    button.IsDisposableOnAction = true;
    const auto model = Messages::Notice(Util::Localized("client_second_connection_message"), std::move(button))
                           .ComingUnasked()
                           .Lasting()    // it alone says that the line is lost, so nothing else may end it
                           .Build();
    _basicPopupManager->CreateBasicPopup(model);
}

void BaseContext::OnConnectionFailed() {
    if (std::exchange(*_isReconnectFlow, false)) {
        Logger::Error("OnConnectionFailed - Switching Login View for Reconnect!");
        ServiceLocator->Require<ITransitionManager>()->Switch(Login);
    }
    Logger::Debug("OnConnectionFailed");
}

BasicPopupButton BaseContext::ReconnectButton() {
    BasicPopupButton button;
    button.Type = PopupButtonType::Check;
    button.GreysPopup = true;    // a press greys the popup, and the next context ends it
    button.ButtonAction = WhileHere([this] { Reconnect(); });
    return button;
}

// The ban was announced before the login screen was there, so this repeats it. Without LoginType::None that screen
// would sign a Facebook player in again.
static void TellOfBanAtLogin(IServiceLocator& locator) {
    locator.Require<ILoginService>()->SetLoginType(LoginType::None);
    locator.Require<UserBannedData>()->Announce();
}

// The callbacks of the login may run after this context has ended, so they use nothing of it.
void BaseContext::Reconnect() {
    if (_isDisposed || *_isReconnectFlow) return;    // another popup may offer to reconnect, too
    const bool wasTakenOver = _userModel->IsTakenOver;
    // A line that the server closed counts as connected until its silence is noticed, and would refuse the new one.
    if (wasTakenOver) ServiceLocator->Require<IRemoteLayer>()->Disconnect(false);
    _userModel->IsTakenOver = false;
    _userModel->Source = "reconnect";
    ActiveGameModel& game = *ServiceLocator->Require<ActiveGameModel>();
    // How a game ended that went on elsewhere he has seen there. Nor is a seat lost that he wanted to leave.
    if (!wasTakenOver && !game.IsLeaving && game.IsGameActive && !game.AmISpectator() &&
        game.GameType == ActiveGameModel::GameMode::Default)
        game.SeatLostBy = _userModel->UserId;
    game.SetSource("reconnect");    // how he comes to a table that still waits for him
    game.Reset();
    ServiceLocator->Require<TournamentLobbyModel>()->Clear();
    ServiceLocator->Require<CurrentRoomModel>()->Clear();
    ServiceLocator->Require<TableFilterOptions>()->Clear();
    ServiceLocator->Require<IRewardedAdService>()->Clear();
    *_isReconnectFlow = true;
    ServiceLocator->Require<IRemoteLayer>()->Reset();
    _transitionController->AnimateOpen();

    const auto onLoginSuccess = [locator = ServiceLocator] {
        locator->Require<IRequestService>()->SendGetSettings();
        locator->Require<ITransitionManager>()->Switch(locator->Require<ActiveGameModel>()->IsGameActive ? Game : Menu);
    };
    const auto onLoginFailed = [locator = ServiceLocator, isReconnectFlow = _isReconnectFlow](const Error& error) {
        if (std::exchange(*isReconnectFlow, false)) {
            Logger::Error("OnLoginFailed - Switching Login View for Reconnect!");
            locator->Require<ITransitionManager>()->Switch(Login);
            if (error.Type == ErrorType::UserBanned) TellOfBanAtLogin(*locator);
        }
        Logger::Error("Login failed with error: {0}", error.ForLog());
        locator->Require<UserModel>()->Clear();
        locator->Require<IFacebookService>()->Logout();
    };
    const LoginType loginType = ServiceLocator->Require<SessionModel>()->LastLoginType;
    const auto login = ServiceLocator->Require<ILoginFlowFactory>()->Create(loginType, ServiceLocator, onLoginSuccess,
                                                                            onLoginFailed, [](int) {});
    ServiceLocator->Require<IEventExecutor>()->Enqueue(login);
}

// By the time the home screen shows, the server has said whether the player's table still waits for him. A failed
// reconnect gets there through the login screen.
void BaseContext::TellOfLostSeat() {
    auto& seatLostBy = ServiceLocator->Require<ActiveGameModel>()->SeatLostBy;
    if (_userModel->CurrentContext != ContextType::Menu || seatLostBy != _userModel->UserId) return;
    seatLostBy.reset();
    Messages::ShowOnTop(*_basicPopupManager, Util::Localized("seat_lost"), PopupButtonType::Check);
}

// The invitation's popup shows itself and is never on the stack, where Close would look for it.
void BaseContext::CloseOldNotices() {
    if (const Controller invitation = FindOrLog(typeid(InviteFromTableController), "Close")) invitation->Hide();
}

void BaseContext::OnApplicationBack(float secondsAway) {
    Logger::Info("[BaseContext]::CheckBackgroundTimeout Time in background: {0}", secondsAway);
    if (secondsAway < Constants::Background::TimeoutInSeconds) return;
    CloseOldNotices();
    const auto remoteLayer = ServiceLocator->Require<IRemoteLayer>();
    if (remoteLayer->IsServerHeard()) return;    // a minimised window plays on
    Logger::Info("[BaseContext]::CheckBackgroundTimeout - ForceReconnecting");
    remoteLayer->ForceReconnect();
}

}    // namespace Tessaro
