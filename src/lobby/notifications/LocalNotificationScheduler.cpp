#include "lobby/notifications/LocalNotificationScheduler.h"

#include "lobby/notifications/ILocalNotificationService.h"
#include "lobby/notifications/NotificationId.h"
#include "server_link/models/UserModel.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

static constexpr int TurnReminderId = NotificationExtensions::ToInt(NotificationId::YourTurn);

LocalNotificationScheduler::LocalNotificationScheduler(IServiceLocator& locator)
    : _activeGameModel(locator.Require<ActiveGameModel>())
    , _userModel(locator.Require<UserModel>())
    , _notificationService(locator.Require<ILocalNotificationService>()) {
    const auto application = locator.Require<IApplicationEventHandler>();
    _onPause = application->ApplicationPause.Subscribe([this](bool isPaused) { OnPauseChanged(isPaused); });
    _onQuit = application->ApplicationQuit.Subscribe([this] { ScheduleTurnReminder(); });
}

void LocalNotificationScheduler::OnPauseChanged(bool isPaused) {
    if (isPaused) ScheduleTurnReminder();
    else _notificationService->CancelNotification(TurnReminderId);
}

void LocalNotificationScheduler::ScheduleTurnReminder() {
    constexpr int fewestTilesLeft = 4;    // with fewer, the game is over before the player is back
    constexpr float delaySeconds = 15;
    if (_userModel->CurrentContext != ContextType::Game) return;    // the model may still hold the last table
    const ActiveGameModel& game = *_activeGameModel;
    if (game.GameState() != ActiveGameModel::State::Playing || game.AmISpectator()) return;
    if (game.PileCount < fewestTilesLeft) return;
    _notificationService->ScheduleNotification(TurnReminderId, Util::Localized("local_turn_notification"), delaySeconds,
                                               /*onNotificationReceived=*/nullptr);
}

}    // namespace Tessaro
