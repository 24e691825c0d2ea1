#include "server_link/responses/AccountResponses.h"

#include "engine/json/json.h"

namespace Tessaro {

void UserInfoChangedResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("user", User);
}

void DiamondUpdateResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields, "ErrorCode");
    fields("currentDiamondAmount", CurrentDiamondAmount);
    fields("userId", UserId);
    fields("eventType", Event);
}

void BanParameters::Describe(engine::JsonFields& fields) {
    fields("reason", Reason);
    fields("suspend_till", Till);
}

void BanNotificationResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields, "resultCode");
    fields("status", Status);
    fields("messageKey", BanType);
    fields("params", BanParameters);
}

void ServerUpdateNotificationResponse::ServerUpdateParameters::Describe(engine::JsonFields& fields) {
    fields("time", UpdateTime);
    BanParameters::Describe(fields);
}

void ServerUpdateNotificationResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields, "resultCode");
    fields("messageKey", MessageKey);
    fields("params", UpdateParameters);
}

void MmrButton::Describe(engine::JsonFields& fields) {
    fields("text", Text);
    fields("link", Link);
}

void MmrMessage::Describe(engine::JsonFields& fields) {
    fields("text", Text);
    fields("buttons", Buttons);
    fields("forceDisconnect", ForceDisconnect);
}

void MobileMessageResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("command_name", CommandName);
    fields("message", Message);
}

void GetSettingsResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("friendRequest", FriendRequest);
    fields("tableInvitation", TableInvitation);
    fields("sound", Sound);
    fields("vibrate", Vibrate);
    fields("chat", Chat);
    fields("loyalty", Loyalty);
    fields("language", Language);
    fields("quickPlayRoomPref", QuickPlayRoomPref);
    fields("quickPlayTableTypePref", QuickPlayTablePref);
    fields("crownVisibility", CrownVisibility);
}

}    // namespace Tessaro
