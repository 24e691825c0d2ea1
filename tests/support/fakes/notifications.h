#pragma once
#include "lobby/notifications/IPushNotificationService.h"
#include "lobby/settings/IVibrationService.h"

namespace fakes {

// The player's answer to the question for permission comes when a test gives it.
class PushNotifications : public Tessaro::IPushNotificationService {
public:
    Tessaro::NotificationPermissionStatus status = Tessaro::NotificationPermissionStatus::Authorized;
    std::function<void(bool)> answer;    // once it was asked

    Tessaro::NotificationPermissionStatus GetPermissionStatus() const override { return status; }
    void GetUserConsent(std::function<void(bool)> onConsentResult) override { answer = std::move(onConsentResult); }
};

struct Vibration : Tessaro::IVibrationService {
    int count = 0;
    void Vibrate() override { ++count; }
};

}    // namespace fakes
