#include "server_link/responses/LobbyResponses.h"

#include "engine/json/json.h"

namespace Tessaro {

void GetRoomsResponse::UserCount::Describe(engine::JsonFields& fields) {
    fields("users", Users);
    fields("roomId", RoomId);
}

void GetRoomsResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("totalUsers", TotalUsers);
    fields("roomUserCount", Rooms);
}

void TableListResponse::Player::Describe(engine::JsonFields& fields) {
    fields("uid", UserId);
    fields.Line("name", UserName);
    fields("chips", Chips);
    fields("diamonds", Diamonds);
    fields("level", Level);
    fields("statusVisibility", StatusVisibility);
    fields("status", Status);
}

void TableListResponse::Table::Describe(engine::JsonFields& fields) {
    fields("tableId", TableId);
    fields("bet", Bet);
    fields("safe", Safe);
    fields("state", TableState, Tessaro::TableState::OPEN);    // an unknown state hides no table
    fields("dealer", Dealer);
    fields("remainingSeconds", RemainingSeconds);
    fields("isDouble", IsPairs);
    fields("players", Players);
}

void TableListResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("userCount", UserCount);
    fields("tableList", TableList);
}

void InviteFromTableResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields, "resultCode");
    fields("table", TableInfo);
    fields("invitingUser", InvitingUser);
    fields("players", TablePlayers);
}

}    // namespace Tessaro
