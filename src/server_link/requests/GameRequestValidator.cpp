/*
 * Checks the parameter names of a request against a fixed table keyed by command number.
 * GameRequest::Builder::Build collects the names without "command" and calls Validate, and a false
 * result there leads to a log line only. Values and their types are not looked at.
 */
#include <map>

#include "server_link/messaging/ServerCommands.h"
#include "server_link/requests/GameRequest.h"

namespace Tessaro::GameRequestValidator {

using Names = std::vector<std::string>;

// The order within a row counts, since the lists are compared element by element: JoinTable has
// the position first, SitTable the table. An empty row means that the command takes no parameters,
// which differs from having no row at all. Whoever changes the parameters of a command in
// GameServerRequestService must change its row here too.
static const std::map<int, Names> CommandParameterPairs = {
    {ServerCommands::Authenticate, {"deviceId", "deviceType", "locale", "secret", "uid", "vers"}},
    {ServerCommands::JoinRoom, {"room", "group"}},
    {ServerCommands::LeaveRoom, {}},
    {ServerCommands::TableList, {"group"}},
    {ServerCommands::ChatMessage, {"message"}},
    {ServerCommands::GetRooms, {}},
    {ServerCommands::RefreshChips, {}},
    {ServerCommands::QuickPlay, {"minBet", "maxBet", "createBet"}},
    {ServerCommands::SetSettings,
     {"friendRequest", "tableInvitation", "sound", "vibrate", "chat", "loyalty", "language", "quickPlayRoomPref",
      "quickPlayTableTypePref", "crownVisibility"}},
    {ServerCommands::GetSettings, {}},
    {ServerCommands::WeeklyLeaderboard, {"type"}},
    {ServerCommands::PreviousWeekLeaderboard, {"type"}},
    {ServerCommands::UserProfile, {"userId"}},
    {ServerCommands::BlockUser, {"userId", "ban"}},
    {ServerCommands::CreateTable, {"bet", "isDouble"}},
    {ServerCommands::JoinTable, {"position", "tableId"}},
    {ServerCommands::ReturnToRoom, {"group"}},
    {ServerCommands::InviteGetUsers, {}},
    {ServerCommands::InvitePlayer, {"userId"}},
    {ServerCommands::InvitePlayerMultiple, {"userIdsList"}},
    {ServerCommands::GameEnd, {"lastThrown", "board", "gameId"}},
    {ServerCommands::SitTable, {"tableId", "position"}},
    {ServerCommands::SendGift, {"receivers", "giftId"}},
    {ServerCommands::JoinFriendGame, {"userId"}},
    {ServerCommands::GoToDouble, {}},
    {ServerCommands::Trump, {"tileId"}},
    {ServerCommands::AddFriend, {"userId"}},
    {ServerCommands::RemoveFriend, {"userId"}},
    {ServerCommands::FriendReply, {"userId", "result"}},
    {ServerCommands::PickTile, {"from", "gameId"}},
    {ServerCommands::ThrowTile, {"tile", "autoMove", "gameId"}},
    {ServerCommands::TournamentJoin, {"trnRoomId", "paymentTypeId"}},
    {ServerCommands::TournamentMatchMake, {}},
    {ServerCommands::TournamentCancelMatchMake, {}},
    {ServerCommands::TournamentOfferUserReaction, {"lifeCountToBuy", "rejectedByUser", "trnRoomId"}},
    {ServerCommands::TournamentClaimPrize, {}},
    {ServerCommands::Legal, {"updateTOS", "updatePP", "from"}},
};

// A command without a row passes with whatever names it has. With a row, names must match in
// number, spelling and order: for QuickPlay, "minBet", "maxBet" alone fails, and so does "maxBet",
// "minBet", "createBet".
bool Validate(int command, const Names& parameters) {
    const auto pair = CommandParameterPairs.find(command);
    return pair == CommandParameterPairs.end() || pair->second == parameters;
}

}    // namespace Tessaro::GameRequestValidator
