#pragma once
#include "lobby/notifications/IPushNotificationService.h"

namespace Tessaro {

// For platforms that need no permission.
struct DummyPushNotificationService : IPushNotificationService {
    NotificationPermissionStatus GetPermissionStatus() const override {
        return NotificationPermissionStatus::Authorized;
    }
    void GetUserConsent(std::function<void(bool)> onConsentResult) override { onConsentResult(false); }
};

}    // namespace Tessaro
