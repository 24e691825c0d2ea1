/*
 * Turns the calls of the request interface into game server messages. Each public send method
 * pairs a command number with named parameters and hands them to Send, which builds a GameRequest
 * and passes it to the remote layer. The names and their order have to agree with the table in
 * GameRequestValidator, or the request is logged as wrong. Requests about rooms and table lists
 * also carry the player's experiment group, which is looked up on first need and then remembered.
 */
#include "server_link/requests/GameServerRequestService.h"

#include "engine/base/number_text.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/requests/GameRequest.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

using std::int64_t;

// Both services are fetched here through Require, so they have to be registered with the locator
// before this object is made.
GameServerRequestService::GameServerRequestService(const IServiceLocator& serviceLocator)
    : _remoteLayer(serviceLocator.Require<IRemoteLayer>())
    , _optimizationService(serviceLocator.Require<IOptimizationService>()) {}

// The one way out to the remote layer for the methods below. A request that fails validation is
// logged in Build and still goes out, so a wrong name here doesn't stop a message.
void GameServerRequestService::Send(int command, const engine::ValueMap& parameters) const {
    GameRequest::Builder builder(command);
    // Copies the parameters in the map's order, which is the order that the validator compares and
    // the JSON is written in.
    for (const auto& [name, value] : parameters) builder.AddParameter(name, value);
    _remoteLayer->Send(builder.Build());
}

// Makes a list value with one element for each entry, in the same order; an empty vector gives an
// empty list, so the parameter is still present in the message.
template <class T> static engine::Value ListOf(const std::vector<T>& values) {
    return engine::ValueList(values.begin(), values.end());
}

// Asks the optimization service only while the group is unknown. A group of "3" is stored and
// returned from then on without asking. Without a value the field stays at -1 and this call
// returns 0; since that 0 isn't stored, a later call asks again and can still pick up the group.
int GameServerRequestService::GetUserGroupForFillExperiment() {
    if (_groupId == -1) {
        const auto group = _optimizationService->GetVariableValueForExperiment(
            Constants::Optimization::TableFillExperiment, "group_id");
        if (group) engine::TryParseNumber(*group, engine::NumberStyle::Whole, _groupId);
    }
    // -1 is the mark for an unknown group and must not reach the server, so it goes out as 0.
    return _groupId == -1 ? 0 : _groupId;
}

// --- the session

void GameServerRequestService::SendAuthenticate(const std::string& deviceId, int deviceType, const std::string& locale,
                                                const std::string& secret, int64_t userId, int version) {
    // The keys on the wire are shorter than the argument names: userId goes as "uid" and version
    // as "vers".
    Send(ServerCommands::Authenticate, {{"deviceId", deviceId},
                                        {"deviceType", deviceType},
                                        {"locale", locale},
                                        {"secret", secret},
                                        {"uid", userId},
                                        {"vers", version}});
}
void GameServerRequestService::SendLegal(const std::string& from, bool updatePp, bool updateTos) {
    // The message has the terms flag before the privacy flag and "from" last, while the arguments
    // come the other way round. The validator expects the order used here.
    Send(ServerCommands::Legal, {{"updateTOS", updateTos}, {"updatePP", updatePp}, {"from", from}});
}
void GameServerRequestService::SendGetSettings() { Send(ServerCommands::GetSettings, {}); }
void GameServerRequestService::SendSetSettings(const SettingsToSend& settings) {
    // Ten entries in the order of the validator's row; a setting added to SettingsToSend reaches
    // the server only if it is added here, and in that row as well.
    Send(ServerCommands::SetSettings, {{"friendRequest", settings.IsFriendRequest},
                                       {"tableInvitation", settings.IsTableInvitation},
                                       {"sound", settings.IsSound},
                                       {"vibrate", settings.IsVibrate},
                                       {"chat", settings.IsChat},
                                       {"loyalty", settings.IsLoyalty},
                                       {"language", settings.Language},
                                       {"quickPlayRoomPref", settings.QuickPlayRoom},
                                       {"quickPlayTableTypePref", settings.QuickPlayTableType},
                                       {"crownVisibility", settings.IsCrownVisibility}});
}
void GameServerRequestService::SendUserRefreshChips() { Send(ServerCommands::RefreshChips, {}); }
// This command has no row in the validator's table, so it passes unchecked.
void GameServerRequestService::SendServerConfig() { Send(ServerCommands::ServerConfig, {}); }

// --- rooms and tables

void GameServerRequestService::SendGetRoom() { Send(ServerCommands::GetRooms, {}); }
void GameServerRequestService::SendJoinRoom(int roomId) {
    // May query the experiment group first, as do the table list and the return to the room; the
    // first of them to get a number saves the others the query.
    Send(ServerCommands::JoinRoom, {{"room", roomId}, {"group", GetUserGroupForFillExperiment()}});
}
void GameServerRequestService::SendLeaveRoom() { Send(ServerCommands::LeaveRoom, {}); }
void GameServerRequestService::SendTableListRequest() {
    Send(ServerCommands::TableList, {{"group", GetUserGroupForFillExperiment()}});
}
void GameServerRequestService::SendQuickPlay(int minBet, int maxBet, int createBet) {
    Send(ServerCommands::QuickPlay, {{"minBet", minBet}, {"maxBet", maxBet}, {"createBet", createBet}});
}
void GameServerRequestService::SendCreateTable(int64_t bet, bool isDouble) {
    Send(ServerCommands::CreateTable, {{"bet", bet}, {"isDouble", isDouble}});
}
void GameServerRequestService::SendJoinTable(int position, int64_t tableId) {
    // Position first, then table; SendSitTable has the two the other way round, and the validator
    // holds each command to its own order.
    Send(ServerCommands::JoinTable, {{"position", position}, {"tableId", tableId}});
}
void GameServerRequestService::SendSitTable(int64_t tableId, int position) {
    Send(ServerCommands::SitTable, {{"tableId", tableId}, {"position", position}});
}
void GameServerRequestService::SendReturnToRoom() {
    Send(ServerCommands::ReturnToRoom, {{"group", GetUserGroupForFillExperiment()}});
}
void GameServerRequestService::SendJoinFriendGame(const std::string& friendUid) {
    // The id travels as JSON text here, whereas SendInvite sends its id as a number.
    Send(ServerCommands::JoinFriendGame, {{"userId", friendUid}});
}
void GameServerRequestService::SendInviteGetUsers() { Send(ServerCommands::InviteGetUsers, {}); }
void GameServerRequestService::SendInvite(int64_t userId) { Send(ServerCommands::InvitePlayer, {{"userId", userId}}); }
void GameServerRequestService::SendInvitePlayerMultiple(const std::vector<std::string>& userIdsList) {
    // The ids stay texts inside the list, unlike the numeric receivers of a gift.
    Send(ServerCommands::InvitePlayerMultiple, {{"userIdsList", ListOf(userIdsList)}});
}

// --- the game

void GameServerRequestService::SendPick(int from, int64_t gameId) {
    Send(ServerCommands::PickTile, {{"from", from}, {"gameId", gameId}});
}
void GameServerRequestService::SendThrowTile(int tile, bool isAutoMove, int64_t gameId) {
    Send(ServerCommands::ThrowTile, {{"tile", tile}, {"autoMove", isAutoMove}, {"gameId", gameId}});
}
void GameServerRequestService::SendTrump(int tileId) { Send(ServerCommands::Trump, {{"tileId", tileId}}); }
void GameServerRequestService::SendGoToDouble() { Send(ServerCommands::GoToDouble, {}); }
void GameServerRequestService::SendGameEnd(int lastThrown, const std::vector<std::vector<int>>& finishedTiles,
                                           int64_t gameId) {
    // Builds a list of lists that keeps the grouping: {{1, 2, 3}, {7, 8}} becomes [[1,2,3],[7,8]]
    // in the message. An empty set stays in as an empty list.
    engine::ValueList board;
    for (const auto& set : finishedTiles) board.push_back(ListOf(set));
    // The board can be moved since it isn't used after this.
    Send(ServerCommands::GameEnd, {{"lastThrown", lastThrown}, {"board", std::move(board)}, {"gameId", gameId}});
}
// Has no row in the validator's table either, so its names aren't checked.
void GameServerRequestService::SendTimeBonusClaim() { Send(ServerCommands::TimeBonusClaim, {}); }

// --- other players

void GameServerRequestService::SendChatMessage(const std::string& msg) {
    Send(ServerCommands::ChatMessage, {{"message", msg}});
}
void GameServerRequestService::SendGift(const std::vector<int64_t>& receiversUid, int giftId) {
    // One message covers all the receivers, with their 64-bit ids as numbers.
    Send(ServerCommands::SendGift, {{"receivers", ListOf(receiversUid)}, {"giftId", giftId}});
}
void GameServerRequestService::SendFetchUserProfile(const std::string& userId) {
    Send(ServerCommands::UserProfile, {{"userId", userId}});
}
void GameServerRequestService::SendAddFriend(const std::string& uid) {
    Send(ServerCommands::AddFriend, {{"userId", uid}});
}
void GameServerRequestService::SendRemoveFriend(const std::string& uid) {
    Send(ServerCommands::RemoveFriend, {{"userId", uid}});
}
void GameServerRequestService::SendFriendReply(const std::string& userId, int result) {
    Send(ServerCommands::FriendReply, {{"userId", userId}, {"result", result}});
}
void GameServerRequestService::SendBlockUser(const std::string& uid, int ban) {
    Send(ServerCommands::BlockUser, {{"userId", uid}, {"ban", ban}});
}
void GameServerRequestService::SendWeeklyLeaderboard(const std::vector<std::string>& attributes) {
    // The "type" parameter is a list even for a single attribute; the previous week's request has
    // the same shape and differs only in its command.
    Send(ServerCommands::WeeklyLeaderboard, {{"type", ListOf(attributes)}});
}
void GameServerRequestService::SendPreviousWeekLeaderboard(const std::vector<std::string>& attributes) {
    Send(ServerCommands::PreviousWeekLeaderboard, {{"type", ListOf(attributes)}});
}

// --- tournaments

void GameServerRequestService::SendTournamentJoin(int trnRoomId, int paymentTypeId) {
    Send(ServerCommands::TournamentJoin, {{"trnRoomId", trnRoomId}, {"paymentTypeId", paymentTypeId}});
}
void GameServerRequestService::SendTournamentMatchMake() { Send(ServerCommands::TournamentMatchMake, {}); }
void GameServerRequestService::SendTournamentMatchMakeCancel() { Send(ServerCommands::TournamentCancelMatchMake, {}); }
void GameServerRequestService::SendTournamentOfferUserReaction(int lifeCountToBuy, bool rejectedByUser, int roomId) {
    // The room goes under "trnRoomId", the same key as when joining a tournament.
    Send(ServerCommands::TournamentOfferUserReaction,
         {{"lifeCountToBuy", lifeCountToBuy}, {"rejectedByUser", rejectedByUser}, {"trnRoomId", roomId}});
}
void GameServerRequestService::SendTournamentClaimPrize() { Send(ServerCommands::TournamentClaimPrize, {}); }

}    // namespace Tessaro
