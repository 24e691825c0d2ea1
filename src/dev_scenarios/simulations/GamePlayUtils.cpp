/*
 * Builds the server's side of a game as JSON messages and as ready response records. The text
 * grows from inside out: field lists without braces are joined, Object closes them, and Message
 * puts the command header in front. Player, Table and Deal hold the values that a scenario may
 * vary, and the functions without parameters are fixed cases, nearly all made from the same parts.
 * Strings go into the JSON as they are, so names must not hold quotes or backslashes.
 */
#include "dev_scenarios/simulations/GamePlayUtils.h"

#include "engine/base/format.h"
#include "server_link/messaging/ServerCommands.h"

namespace Tessaro::Test::PlayMode::GamePlay::GamePlayUtils {
namespace {

using engine::Format;

// Adds the braces outside Format, whose patterns use braces for placeholders.
std::string Object(const std::string& fields) { return "{" + fields + "}"; }
const char* Truth(bool value) { return value ? "true" : "false"; }

// std::invoke lets Write be a lambda or a member function such as &Player::Seated. The comma goes
// before each item but the first, so no items give "[]" and two give "[a,b]".
template <class Item, class Write> std::string List(const std::vector<Item>& items, Write write) {
    std::string list;
    for (const Item& item : items) list += (list.empty() ? "" : ",") + std::invoke(write, item);
    return "[" + list + "]";
}

// Bots are told from people by the sign of the uid alone, so a scenario's own people need uids of
// 0 or more.
bool IsBot(const Player& player) { return player.Uid < 0; }

// Returns bare fields, without braces, so that the longer forms can add to them. Bots get zeros
// for the stats, type and status.
std::string ShortFields(const Player& player) {
    const std::string stats =
        Format(R"("trnJC":{0},"trnWC":0,"trnWCChip":0,"trnWCDiamond":0,"dailyBonusAbuseCount":{1})",
               IsBot(player) ? 0 : 66, IsBot(player) ? 0 : 2);
    return Format(R"("uid":{0},"name":"{1}","userType":{2},"status":{3},"statusVisibility":1,"userStats":{4},)"
                  R"("crownVisibility":true,"level":{5})",
                  player.Uid, player.Name, IsBot(player) ? 0 : 5, IsBot(player) ? 0 : 13, Object(stats), player.Level);
}

// Extends the short fields, and is a step of its own because the end of a game sends players in
// this form, without the dates.
std::string WealthFields(const Player& player) {
    return Format(R"({0},"chips":{1},"bingoCurrency":0,"diamonds":{2},"levelGroup":"{3}","exp":{4})",
                  ShortFields(player), player.Chips, IsBot(player) ? 0 : 2, player.LevelGroup, player.Experience);
}

std::string FullFields(const Player& player) {
    // Both alternatives begin with a comma, as they follow fields that are already there.
    return WealthFields(player) + (IsBot(player) ? R"(,"last_seen":0,"create_date":0)"
                                                 : R"(,"last_seen":1633420184000,"create_date":1628067371000)");
}

// Values follow the order of Player's fields: the first bot has uid -1, level 10, seat 1, no chips
// and 10 experience. The seats 1 to 3 leave 0 for the user.
const std::vector<Player> Bots{{-1, "SuperBot1", 10, 1, 0, "Ace", 10},
                               {-2, "SuperBot2", 20, 2, 0, "Black Jack", 5},
                               {-3, "SuperBot3", 30, 3, 0, "Champion", 4}};

}    // namespace

// Works on a copy, so the shared constant User can be seated anywhere without being changed.
Player Player::At(int position) const {
    Player seated = *this;
    seated.Position = position;
    return seated;
}

std::string Player::Short() const { return Object(ShortFields(*this)); }
std::string Player::Full() const { return Object(FullFields(*this)); }
// Writes Position as it stands, which is -1 for a player who was never given a seat.
std::string Player::Seated() const {
    return Object(Format(R"({0},"position":{1},"giftId":0,"goingDouble":false)", FullFields(*this), Position));
}

// The comma depends on there being fields; without them the object ends after error_code and stays
// valid JSON.
std::string Message(int command, const std::string& name, const std::string& fields) {
    return Object(Format(R"("command":{0},"command_name":"{1}","error_code":0)", command, name) +
                  (fields.empty() ? "" : "," + fields));
}

// Players are written with their seats and spectators without. Position is the user's own seat and
// keeps its default of -1 when the user only watches.
std::string JoinMessage(const Table& table) {
    const std::string info = Format(R"("tableId":{0},"bet":{1},"safe":0,"state":"OPEN","dealer":0,)"
                                    R"("remainingSeconds":0,"isDouble":{2},"isChatEnabled":{3})",
                                    table.TableId, table.Bet, Truth(table.IsDouble), Truth(table.IsChatEnabled));
    // The time bonus is passed as an argument, which keeps its braces out of the pattern.
    return Message(2001, "SERVER_JOIN_TABLE",
                   Format(R"("players":{0},"spectators":{1},"tableInfo":{2},"owner":{3},"position":{4},"game":null,)"
                          R"("roomId":{5},"timeBonus":{6})",
                          List(table.Players, &Player::Seated), List(table.Spectators, &Player::Full), Object(info),
                          table.Owner.Short(), table.Position, table.RoomId,
                          R"({"bonusType":1,"remainingTimeToCollect":300000,"isReadyToCollect":false})"));
}

std::string JoinedMessage(const Player& player) {
    return Message(2009, "CLIENT_TABLE_USER_JOINED", R"("player":)" + player.Seated());
}

// The leaving player is written with a seat, so the caller decides through Position which seat the
// message names.
std::string LeftMessage(const Player& player, const Player& owner, std::int64_t gameId) {
    return Message(2008, "CLIENT_TABLE_USER_LEFT",
                   Format(R"("player":{0},"owner":{1},"gameId":{2})", player.Seated(), owner.Short(), gameId));
}

// The tiles are wrapped once more, as the deck is an object with a list in it and not the list
// itself.
std::string StartMessage(const Deal& deal) {
    const std::string tiles = List(deal.Tiles, [](int id) { return std::to_string(id); });
    return Message(4000, "CLIENT_GAME_START",
                   Format(R"("stackCount":{0},"deck":{1},"dealer":{2},"gosterge":{3},"safeChips":0,"safeUsers":{4},)"
                          R"("gameId":{5})",
                          deal.StackCount, Object(R"("tiles":)" + tiles), deal.Dealer, deal.Indicator,
                          R"({"dealers":[],"safeChip":0})", deal.GameId));
}

std::string JoinedTable() {
    // What is not named keeps the default of Table: room 13, chat on and no spectators.
    return JoinMessage(
        {.TableId = 27, .Bet = 50'000'000, .IsDouble = false, .Players{User.At(0)}, .Owner = User, .Position = 0});
}
std::string User1Joined() { return JoinedMessage(Bots[0]); }
std::string User2Joined() { return JoinedMessage(Bots[1]); }
std::string User3Joined() { return JoinedMessage(Bots[2]); }
// An empty Deal means its defaults: 14 tiles, indicator 87, the third bot as dealer, game 1 and a
// stack of 47.
std::string GameStart() { return StartMessage({}); }
// Written out in full because its owner is null, which LeftMessage cannot express: it takes the
// owner by reference.
std::string UserLeft() {
    return R"({"command":2008,"command_name":"CLIENT_TABLE_USER_LEFT","error_code":0,"player":{"uid":1,"name":"Test U.",)"
           R"("userType":5,"status":13,"statusVisibility":1,"userStats":{"trnJC":70,"trnWC":0,"trnWCChip":0,"trnWCDiamond":0,)"
           R"("dailyBonusAbuseCount":2},"crownVisibility":true,"level":8,"chips":370830320,"bingoCurrency":0,"diamonds":2,)"
           R"("levelGroup":"Shark","exp":98,"last_seen":1633679212000,"create_date":1628067371000,"position":0,"giftId":0,)"
           R"("goingDouble":false},"owner":null,"gameId":0})";
}
std::string LeaveTable() {
    return Message(2002, "SERVER_LEAVE_TABLE", R"("autoKick":false,"noChips":false,"gameId":0)");
}
// The id is that of User, so it is the user who goes double.
std::string GoingDouble() { return Message(2013, "SERVER_GO_DOUBLE", R"("userId":1)"); }

// A tie is told by winnerUid 0, which is none of the four players' uids, together with a null
// winnerDeck. Each player is wrapped in an "experience" object.
std::string EndGameResultTie() {
    const auto result = [](const Player& player) { return Object(R"("experience":)" + Object(WealthFields(player))); };
    return Message(ServerCommands::GameOver, "CLIENT_GAME_END",
                   R"("winnerUid":0,"players":)" + List(std::vector{User, Bots[0], Bots[1], Bots[2]}, result) +
                       R"(,"winAmount":250000,"safeAmount":500000,"lastThrown":-1,"winSafe":false,"winnerDeck":null,)"
                       R"("newDealer":1,"gameId":3915321,"secondWinner":0)");
}

ThrowTileResponse GetMockThrowTileResponse(int tileId) {
    ThrowTileResponse response;
    response.Command = ServerCommands::ThrowTile;
    response.IsSuccess = response.IsAutoMove = true;
    // Makes it the user's turn, so a draw can follow at once.
    response.NextUser = User.Uid;
    response.Tile = {tileId};
    return response;
}

PickTileResponse GetMockPickTileResponse(int tileId) {
    PickTileResponse response;
    response.Command = ServerCommands::PickTile;
    response.IsSuccess = true;
    response.From = User.Uid;
    // A fixed count, not derived from the deal or from earlier draws.
    response.PileCount = 40;
    // A negative id leaves Tile as the response's constructor made it. Id 0 is a real tile, so the
    // test has to include it.
    if (tileId >= 0) response.Tile = {tileId};
    return response;
}

}    // namespace Tessaro::Test::PlayMode::GamePlay::GamePlayUtils
