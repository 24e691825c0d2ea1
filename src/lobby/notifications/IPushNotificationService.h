#pragma once
#include <functional>

namespace Tessaro {

enum class NotificationPermissionStatus { NotDetermined = 0, Authorized = 1, Denied = 2 };

// Whether the player lets us send notifications.
struct IPushNotificationService {
    virtual ~IPushNotificationService() = default;
    virtual NotificationPermissionStatus GetPermissionStatus() const = 0;
    virtual void GetUserConsent(std::function<void(bool)> onConsentResult) = 0;    // answers: the start waits for it
};

}    // namespace Tessaro
