#pragma once
#include <string>
#include <vector>

#include "lobby/deep_links/IDeepLinkService.h"
#include "lobby/notifications/ILocalNotificationService.h"
#include "lobby/notifications/IPushNotificationService.h"
#include "lobby/notifications/IRemoteNotificationService.h"
#include "lobby/settings/IVibrationService.h"

namespace standin {

// The player's answer to the question for permission comes when a test gives it.
class PushNotifications : public Tessaro::IPushNotificationService {
public:
    Tessaro::NotificationPermissionStatus status = Tessaro::NotificationPermissionStatus::Authorized;
    std::function<void(bool)> answer;    // once it was asked

    Tessaro::NotificationPermissionStatus GetPermissionStatus() const override { return status; }
    void GetUserConsent(std::function<void(bool)> onConsentResult) override { answer = std::move(onConsentResult); }
};

struct RemoteNotifications : Tessaro::IRemoteNotificationService {
    void PromptForPermission(std::function<void(bool)> onUserResponse) override {
        if (onUserResponse) onUserResponse(false);
    }
    Tessaro::NotificationPermissionStatus GetPermissionStatus() const override {
        return Tessaro::NotificationPermissionStatus::Denied;
    }
    std::string GetUserId() const override { return {}; }
    std::string GetDeviceToken() const override { return {}; }
    void OnUserAuthenticated() override {}
};

class LocalNotifications : public Tessaro::ILocalNotificationService {
public:
    std::string payload;    // of the one that opened the application

    void ScheduleNotification(int, const std::string&, float, Received) override {}
    void CancelNotification(int) override {}
    std::string GetLastRespondedNotificationPayload() override { return payload; }
};

class DeepLinks : public Tessaro::IDeepLinkService {
public:
    std::vector<std::string> urls;
    void SetDeeplink(const std::string& url) override { urls.push_back(url); }
};

struct Vibration : Tessaro::IVibrationService {
    int count = 0;
    void Vibrate() override { ++count; }
};

}    // namespace standin
