#include "server_link/responses/MembershipResponses.h"

#include <set>

#include "engine/json/json.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/responses/Plausible.h"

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

void JoinTableResponse::Check() const {
    if (ErrorCode != ServerError::Ok) return;
    Plausible::Require(TableInfo.has_value(), "no table");
    Plausible::Position(Position);
    std::set<int> taken;
    for (const auto& player : TablePlayers) {
        if (!player) continue;
        Plausible::Position(player->Position);
        Plausible::Require(taken.insert(player->Position).second, "two players on one seat");
    }
    Plausible::Require(taken.size() <= Plausible::Seats, "too many players");
    if (Game) Game->Check();
}

void PlayerJoinTableResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("player", TablePlayer);
}

void PlayerJoinTableResponse::Check() const {
    if (TablePlayer) Plausible::Position(TablePlayer->Position);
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

void BotUserResponse::Check() const {
    if (ErrorCode == ServerError::Ok) Plausible::Position(Position);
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

}    // namespace Tessaro
