#pragma once
#include <functional>
#include <string>

namespace Tessaro {

// Notifications that the device shows by itself, at a time we set.
struct ILocalNotificationService {
    using Received = std::function<void(const std::string& id)>;

    virtual ~ILocalNotificationService() = default;
    virtual void ScheduleNotification(int notificationId, const std::string& description, float seconds,
                                      Received onNotificationReceived) = 0;
    virtual void CancelNotification(int notificationId) = 0;
    virtual std::string GetLastRespondedNotificationPayload() = 0;    // empty unless one opened the application
};

}    // namespace Tessaro
