#include "server_link/responses/MembershipResponses.h"

#include "engine/json/json.h"

namespace Tessaro {

void TimeBonusData::Describe(engine::JsonFields& fields) {
    fields("bonusType", BonusType);
    fields("remainingTimeToCollect", RemainingTimeToCollect);
    fields("isReadyToCollect", IsReadyToCollect);
}

bool JoinTable::IsValidError(int errorCode) {
    using enum JoinTableError;
    for (const auto error : {Closed, NotEnoughChips, AlreadyInTable, GameFull, NotEligible, TableClosed})
        if (errorCode == static_cast<int>(error)) return true;
    return false;
}

void JoinTableResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("players", TablePlayers);
    fields("spectators", TableSpectators);
    fields("owner", TableOwner);
    fields("tableInfo", TableInfo);
    fields("roomId", RoomId);
    fields("position", Position);
    fields("timeBonus", TimeBonusData);
    fields("game", Game);
}

void PlayerJoinTableResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("player", TablePlayer);
}

void PlayerLeftTableResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("player", LeftPlayer);
    fields("owner", OwnerPlayer);
}

void BotUserResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("position", Position);
    fields("botId", BotId);
}

void SitTableResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("tableId", TableId);
    fields("position", TablePosition);
}

void CreateTableResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("Table", Table);
}

void ReturnToRoomResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("noChips", IsNoChips);
    fields("autoKick", IsAutoKick);
}

}  // namespace Tessaro
