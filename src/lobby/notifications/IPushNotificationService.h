#pragma once
#include <functional>

#include "engine/base/enum_names.h"

namespace Tessaro {

enum class NotificationPermissionStatus { NotDetermined = 0, Authorized = 1, Denied = 2 };

inline const engine::EnumNames& NamesOf(NotificationPermissionStatus) {
    using enum NotificationPermissionStatus;
    static const auto names = engine::MakeEnumNames<NotificationPermissionStatus>(
        {{NotDetermined, "NotDetermined"}, {Authorized, "Authorized"}, {Denied, "Denied"}});
    return names;
}

// Whether the player lets us send notifications.
struct IPushNotificationService {
    virtual ~IPushNotificationService() = default;
    virtual NotificationPermissionStatus GetPermissionStatus() const = 0;
    virtual void GetUserConsent(std::function<void(bool)> onConsentResult) = 0;    // must call back: the start waits
};

}    // namespace Tessaro
