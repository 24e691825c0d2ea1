#pragma once
#include "lobby/notifications/IRemoteNotificationService.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class PushNotificationService : public IPushNotificationService {
public:
    explicit PushNotificationService(IServiceLocator& locator)
        : _remoteNotifications(locator.Require<IRemoteNotificationService>()) {}

    NotificationPermissionStatus GetPermissionStatus() const override {
        return _remoteNotifications->GetPermissionStatus();
    }
    void GetUserConsent(std::function<void(bool)> onConsentResult) override {
        _remoteNotifications->PromptForPermission(std::move(onConsentResult));
    }

private:
    const std::shared_ptr<IRemoteNotificationService> _remoteNotifications;
};

}    // namespace Tessaro
