#pragma once
#include <map>

#include "engine/base/event.h"
#include "lobby/notifications/ILocalNotificationService.h"

namespace Tessaro {

class AndroidLocalNotificationService : public ILocalNotificationService {
public:
    AndroidLocalNotificationService();

    void ScheduleNotification(int notificationId, const std::string& description, float seconds,
                              Received onNotificationReceived) override;
    void CancelNotification(int notificationId) override;
    std::string GetLastRespondedNotificationPayload() override;

private:
    std::map<int, engine::Subscription> _onReceived;    // by the id that was scheduled
};

}    // namespace Tessaro
