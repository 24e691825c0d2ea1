#pragma once
#include "tracking/events/TelvoRecord.h"

// Events about local and scheduled notifications.
namespace Vantor::Orvik::Services::Track {

struct TelvoMessagingNotificationLocal : TelvoRecord<TelvoMessage> {
    TELVO_EVENT(TelvoMessagingNotificationLocal, "message.messaging_notification_local", "1.0.0");
    enum class ESourceChannel { Pn, Email, A2u, Sms, Facebook, Twitter, Feed };
    TELVO_TEXTS(ESourceChannel, "pn", "email", "a2u", "sms", "facebook", "twitter", "feed");
    enum class EAction { Sent, Failed, Received, Opened, Clicked, Canceled, Scheduled };
    TELVO_TEXTS(EAction, "sent", "failed", "received", "opened", "clicked", "canceled", "scheduled");
    TELVO_ENUM(Action, Status, EAction);
    TELVO_COPY(FromPlayerId, FromPlayerId);
    TELVO_ENUM(SourceChannel, Channel, ESourceChannel);
};

struct TelvoMessagingNotificationScheduled : TelvoRecord<TelvoMessage> {
    TELVO_EVENT(TelvoMessagingNotificationScheduled, "message.messaging_notification_scheduled", "1.0.0");
    using ESourceChannel = TelvoMessagingNotificationLocal::ESourceChannel;
    enum class EAction { Sent, Failed, Received, Opened, Clicked, Scheduled };
    TELVO_TEXTS(EAction, "sent", "failed", "received", "opened", "clicked", "scheduled");
    TELVO_ENUM(Action, Status, EAction);
    TELVO_COPY(CampaignIdAndName, OverrideClass);
    TELVO_COPY(FromPlayerId, FromPlayerId);
    TELVO_COPY(InstanceId, OverrideGenus);
    TELVO_ENUM(SourceChannel, Channel, ESourceChannel);
    TELVO_COPY(TemplateIdAndName, OverrideFamily);
};

}    // namespace Vantor::Orvik::Services::Track
