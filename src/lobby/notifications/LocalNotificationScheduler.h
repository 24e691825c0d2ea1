#pragma once
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class ActiveGameModel;
struct ILocalNotificationService;
class UserModel;

// Calls a player back who has left the application in the middle of a game.
class LocalNotificationScheduler {
public:
    explicit LocalNotificationScheduler(IServiceLocator& locator);

private:
    void OnPauseChanged(bool isPaused);
    void ScheduleTurnReminder();

    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ILocalNotificationService> _notificationService;
    engine::Subscription _onPause, _onQuit;
};

}    // namespace Tessaro
