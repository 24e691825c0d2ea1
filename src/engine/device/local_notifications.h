#pragma once
#include <map>
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/event.h"

namespace engine {

struct NotificationChannel {
    std::string id, name, description;
    int importance = 3;
    bool bypassesDoNotDisturb = false, showsBadge = false, lights = false, vibrates = false;
    int lockScreenVisibility = 0;
};

struct LocalNotification {
    std::string channel, title, text, smallIcon, largeIcon;
    DateTime time;    // local
    std::string data;
};

// Notifications that the program plans for itself. A desktop keeps them here and shows none. Main thread only.
struct LocalNotifications {
    std::map<std::string, NotificationChannel> channels;    // by id
    std::map<int, LocalNotification> planned;
    std::string lastTappedData;
    Event<int> Received;    // its id

    void RegisterChannel(const NotificationChannel& channel) { channels[channel.id] = channel; }
    void Send(int id, const LocalNotification& notification) { planned[id] = notification; }
    void Cancel(int id) { planned.erase(id); }    // harmless when there is none
};

inline LocalNotifications localNotifications;

}    // namespace engine
