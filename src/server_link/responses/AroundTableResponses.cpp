#include "server_link/responses/AroundTableResponses.h"

#include "engine/json/json.h"
#include "table/model/ServerConfigModel.h"

namespace Tessaro {

void ChatMessageResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields.Line("message", Message);
    fields("fromUser", TablePlayer);
}

void SendGiftResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("giftId", GiftId);
    fields("senderId", SenderUid);
    fields("receivers", ReceiversUid);
}

void InviteGetUsersResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields, "resultCode");
    fields("users", Users);
}

void WinAchievementResponse::WinAchievement::Describe(engine::JsonFields& fields) {
    fields("code", Id);
    fields("chip", Chip);
}

void WinAchievementResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields, "resultCode");
    fields("achievements", WinAchievements);
}

void TimeBonusClaimResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("addedChips", Chips);
    fields("result", Result);
}

void ServerConfigResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("game_start_time", GameStartTime);
    fields("no_empty_safe", NoEmptySafeData);
}

}    // namespace Tessaro
