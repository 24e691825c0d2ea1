/*
 * Declares the request service that sends the client's messages through the remote layer. The
 * public methods all go through the private Send. The only state that changes is the cached
 * experiment group, which is filled on demand and dropped by Clear.
 */
#pragma once
#include <memory>

#include "server_link/requests/IRequestService.h"
#include "shell/locator/IServiceLocator.h"

namespace engine {
// Forward declarations are enough here: the map is only taken by reference, and a shared_ptr
// member may point to an incomplete type. The source file includes the full definitions.
class ValueMap;
}

namespace Tessaro {

class IRemoteLayer;
struct IOptimizationService;

class GameServerRequestService : public IRequestService, public IClearable {
public:
    // The locator is used only during construction; the services it gives are then held by
    // shared_ptr.
    explicit GameServerRequestService(const IServiceLocator& serviceLocator);

    void SendAuthenticate(const std::string& deviceId, int deviceType, const std::string& locale,
                          const std::string& secret, std::int64_t userId, int version) override;
    void SendLegal(const std::string& from, bool updatePp, bool updateTos) override;
    void SendJoinTable(int position, std::int64_t tableId) override;
    void SendAddFriend(const std::string& uid) override;
    void SendBlockUser(const std::string& uid, int ban) override;
    void SendChatMessage(const std::string& msg) override;
    void SendCreateTable(std::int64_t bet, bool isDouble) override;
    void SendFetchUserProfile(const std::string& userId) override;
    void SendFriendReply(const std::string& userId, int result) override;
    void SendGameEnd(int lastThrown, const std::vector<std::vector<int>>& finishedTiles, std::int64_t gameId) override;
    void SendGetRoom() override;
    void SendGetSettings() override;
    void SendGift(const std::vector<std::int64_t>& receiversUid, int giftId) override;
    void SendGoToDouble() override;
    void SendInviteGetUsers() override;
    void SendInvitePlayerMultiple(const std::vector<std::string>& userIdsList) override;
    void SendInvite(std::int64_t userId) override;
    void SendJoinFriendGame(const std::string& friendUid) override;
    void SendJoinRoom(int roomId) override;
    void SendLeaveRoom() override;
    void SendPick(int from, std::int64_t gameId) override;
    void SendQuickPlay(int minBet, int maxBet, int createBet) override;
    void SendRemoveFriend(const std::string& uid) override;
    void SendReturnToRoom() override;
    void SendSetSettings(const SettingsToSend& settings) override;
    void SendSitTable(std::int64_t tableId, int position) override;
    void SendTableListRequest() override;
    void SendThrowTile(int tile, bool isAutoMove, std::int64_t gameId) override;
    void SendTimeBonusClaim() override;
    void SendTournamentMatchMakeCancel() override;
    void SendTournamentClaimPrize() override;
    void SendTournamentJoin(int trnRoomId, int paymentTypeId) override;
    void SendTournamentMatchMake() override;
    void SendTournamentOfferUserReaction(int lifeCountToBuy, bool rejectedByUser, int roomId) override;
    void SendTrump(int tileId) override;
    void SendUserRefreshChips() override;
    void SendPreviousWeekLeaderboard(const std::vector<std::string>& attributes) override;
    void SendWeeklyLeaderboard(const std::vector<std::string>& attributes) override;
    void SendServerConfig() override;
    // Forgets the group, so that the next request that needs it asks the optimization service
    // again instead of using the former player's. The service pointers stay, and the object can be
    // used on.
    void Clear() override { _groupId = -1; }

private:
    // Const, as it only forwards; the group lookup below isn't, because it stores what it finds.
    void Send(int command, const engine::ValueMap& parameters) const;
    int GetUserGroupForFillExperiment();    // of the experiment on how tables fill; 0 for no group

    // Shared ownership keeps both services alive as long as this object; the pointers can't be
    // replaced after construction.
    const std::shared_ptr<IRemoteLayer> _remoteLayer;
    const std::shared_ptr<IOptimizationService> _optimizationService;
    // Since -1 doubles as the mark, a real group with that number would be treated as none.
    int _groupId = -1;    // not known yet
};

}    // namespace Tessaro
