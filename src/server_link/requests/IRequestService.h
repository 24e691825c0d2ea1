/*
 * Describes the messages a client can send to the game server, one method for each, so that
 * callers depend on neither the command numbers nor the message format. The methods return
 * nothing, so a caller can't learn from the call whether a message arrived or what the answer is.
 * Settings travel together in one struct because they are sent as a whole.
 */
#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace Tessaro {

// The player's settings that the game server keeps.
struct SettingsToSend {
    // The defaults are sent like set values: a field left alone goes out as false, 0 or an empty
    // text, so fill in the whole struct before sending. The fields are in the order of the
    // message, and the neighbouring flags would be swapped unnoticed in a positional initializer.
    bool IsFriendRequest = false;
    bool IsTableInvitation = false;
    bool IsSound = false;
    bool IsVibrate = false;
    bool IsChat = false;
    bool IsLoyalty = false;
    std::string Language{};
    int QuickPlayRoom = 0;
    int QuickPlayTableType = 0;
    bool IsCrownVisibility = false;
};

// Everything the client asks of the game server. What is sent while the connection is down is lost.
struct IRequestService {
    // Virtual, so that an implementation can be destroyed through this interface.
    virtual ~IRequestService() = default;

    virtual void SendAuthenticate(const std::string& deviceId, int deviceType, const std::string& locale,
                                  const std::string& secret, std::int64_t userId, int version) = 0;
    // Privacy policy before terms: both flags are bool, so the compiler doesn't notice a swap.
    virtual void SendLegal(const std::string& from, bool updatePp, bool updateTos) = 0;
    // SendSitTable takes the same two values in the opposite order. Integers convert into each
    // other, so a mixed-up call can still compile.
    virtual void SendJoinTable(int position, std::int64_t tableId) = 0;
    virtual void SendAddFriend(const std::string& uid) = 0;
    virtual void SendBlockUser(const std::string& uid, int ban) = 0;
    virtual void SendChatMessage(const std::string& msg) = 0;
    virtual void SendCreateTable(std::int64_t bet, bool isDouble) = 0;
    virtual void SendFetchUserProfile(const std::string& userId) = 0;
    virtual void SendFriendReply(const std::string& userId, int result) = 0;
    // One inner vector for each finished set; the grouping is kept in the message.
    virtual void SendGameEnd(int lastThrown, const std::vector<std::vector<int>>& finishedTiles,
                             std::int64_t gameId) = 0;
    virtual void SendGetRoom() = 0;
    virtual void SendGetSettings() = 0;
    virtual void SendGift(const std::vector<std::int64_t>& receiversUid, int giftId) = 0;
    virtual void SendGoToDouble() = 0;
    virtual void SendInviteGetUsers() = 0;
    virtual void SendInvitePlayerMultiple(const std::vector<std::string>& userIdsList) = 0;
    // Takes a numeric id, while the variant for several players takes texts.
    virtual void SendInvite(std::int64_t userId) = 0;
    virtual void SendJoinFriendGame(const std::string& friendUid) = 0;
    virtual void SendJoinRoom(int roomId) = 0;
    virtual void SendLeaveRoom() = 0;
    virtual void SendPick(int from, std::int64_t gameId) = 0;
    // These bets are int, but SendCreateTable takes 64 bits, so a larger bet fits only there.
    virtual void SendQuickPlay(int minBet, int maxBet, int createBet) = 0;
    virtual void SendRemoveFriend(const std::string& uid) = 0;
    virtual void SendReturnToRoom() = 0;
    virtual void SendSetSettings(const SettingsToSend& settings) = 0;
    virtual void SendSitTable(std::int64_t tableId, int position) = 0;
    virtual void SendTableListRequest() = 0;
    virtual void SendThrowTile(int tile, bool isAutoMove, std::int64_t gameId) = 0;
    virtual void SendTimeBonusClaim() = 0;
    virtual void SendTournamentMatchMakeCancel() = 0;
    virtual void SendTournamentClaimPrize() = 0;
    virtual void SendTournamentJoin(int trnRoomId, int paymentTypeId) = 0;
    virtual void SendTournamentMatchMake() = 0;
    // The room comes last here, but first in SendTournamentJoin.
    virtual void SendTournamentOfferUserReaction(int lifeCountToBuy, bool rejectedByUser, int roomId) = 0;
    virtual void SendTrump(int tileId) = 0;
    virtual void SendUserRefreshChips() = 0;
    virtual void SendPreviousWeekLeaderboard(const std::vector<std::string>& attributes) = 0;
    virtual void SendWeeklyLeaderboard(const std::vector<std::string>& attributes) = 0;
    virtual void SendServerConfig() = 0;
};

}    // namespace Tessaro
