#pragma once
#include "engine/device/push.h"
#include "lobby/notifications/IRemoteNotificationService.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class UserModel;

// Sets the push service up, keeps the player's tags there, and turns a tapped push into a deep link.
class MobileRemoteNotificationService : public IRemoteNotificationService, public engine::TaskOwner {
public:
    explicit MobileRemoteNotificationService(IServiceLocator& locator);

    void PromptForPermission(std::function<void(bool)> onUserResponse) override;
    NotificationPermissionStatus GetPermissionStatus() const override;
    std::string GetUserId() const override;
    std::string GetDeviceToken() const override;
    void OnUserAuthenticated() override { SendTags(); }

private:
    engine::Task<> Prompt(std::function<void(bool)> onUserResponse);
    void OnNotificationOpened(const engine::PushNotification& notification, const std::string& actionType);
    void SendTags();

    const std::weak_ptr<IServiceLocator> _locator;    // the deep-link service is registered after this one
    const std::shared_ptr<engine::Push> _push = engine::push;
    const std::shared_ptr<UserModel> _userModel;
    engine::Subscription _onOpened, _onPermissionChanged, _onPause, _onBan;
};

}    // namespace Tessaro
