#pragma once
#include "lobby/notifications/IRemoteNotificationService.h"

namespace Tessaro {

// For a platform without a push service: nothing is allowed.
struct EditorRemoteNotificationService : IRemoteNotificationService {
    void PromptForPermission(std::function<void(bool)> onUserResponse) override {
        if (onUserResponse) onUserResponse(false);
    }
    NotificationPermissionStatus GetPermissionStatus() const override { return NotificationPermissionStatus::Denied; }
    std::string GetUserId() const override { return ""; }
    std::string GetDeviceToken() const override { return ""; }
    void OnUserAuthenticated() override {}
};

}    // namespace Tessaro
