#include "lobby/notifications/AndroidLocalNotificationService.h"

#include "engine/base/clock.h"
#include "engine/device/local_notifications.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

static constexpr char ChannelId[] = "tessaro_id", NotificationSender[] = "Tessaro";

AndroidLocalNotificationService::AndroidLocalNotificationService() {
    engine::localNotifications.RegisterChannel(
        {.id = ChannelId, .name = NotificationSender, .description = "Oyun içi bildirimler", .vibrates = true});
}

void AndroidLocalNotificationService::ScheduleNotification(int notificationId, const std::string& description,
                                                           float seconds, Received onNotificationReceived) {
    const engine::DateTime fireTime = engine::clock.LocalNow() + engine::TimeSpan::FromSeconds(seconds);
    CancelNotification(notificationId);
    engine::localNotifications.Send(notificationId, {.channel = ChannelId,
                                                     .title = NotificationSender,
                                                     .text = description,
                                                     .smallIcon = "local_notif_icon_small",
                                                     .largeIcon = "local_notif_icon_large",
                                                     .time = fireTime,
                                                     .data = ""});
    if (!onNotificationReceived) return;
    _onReceived[notificationId] = engine::localNotifications.Received.Subscribe(
        [onReceived = std::move(onNotificationReceived)](int id) { onReceived(std::to_string(id)); });
}

void AndroidLocalNotificationService::CancelNotification(int notificationId) {
    engine::localNotifications.Cancel(notificationId);
    _onReceived.erase(notificationId);
}

std::string AndroidLocalNotificationService::GetLastRespondedNotificationPayload() {
    const std::string& payload = engine::localNotifications.lastTappedData;
    if (!payload.empty()) Logger::Info("[AndroidLocalNotificationService]:: Responded: {0}", payload);
    return payload;
}

}    // namespace Tessaro
