#pragma once
#include <functional>
#include <string>

#include "lobby/notifications/IPushNotificationService.h"

namespace Tessaro {

// The push service, and its ids of this device.
struct IRemoteNotificationService {
    virtual ~IRemoteNotificationService() = default;
    virtual void PromptForPermission(std::function<void(bool)> onUserResponse) = 0;    // onUserResponse may be null
    virtual NotificationPermissionStatus GetPermissionStatus() const = 0;
    virtual std::string GetUserId() const = 0;         // empty without a subscription
    virtual std::string GetDeviceToken() const = 0;    // empty without a subscription
    virtual void OnUserAuthenticated() = 0;
};

}    // namespace Tessaro
