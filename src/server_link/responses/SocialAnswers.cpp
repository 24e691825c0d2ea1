#include "lobby/models/SettingsModel.h"
#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "server_link/responses/PlayerPicture.h"
#include "server_link/responses/ResponseCommandFor.h"
#include "server_link/responses/SocialResponses.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "social/models/IFriendsManager.h"
#include "social/profile/IProfileService.h"

namespace Tessaro {
namespace {

struct AddFriendResponseCommand
    : ResponseCommandFor<AddFriendResponse, IFriendsManager, IFacebookService, SettingsModel> {
    void ExecuteCommand(const AddFriendResponse& response) override {
        const auto& user = response.User;
        if (response.ErrorCode != Success || !user) return;
        auto& friends = Get<IFriendsManager>();
        if (friends.IsBlockedUser(std::to_string(user->Uid)))
            return Logger::Info("Friend Requested Notification Prevented because user is blocked!");
        if (!Get<SettingsModel>().IsFriendRequestActive || !friends.Hears(user->Uid)) return;
        const auto sender = std::make_shared<FriendModel>();
        sender->UserId = user->Uid;
        sender->Name = user->Name;
        sender->Chips = user->ChipAmount();
        sender->FacebookImageUrl = PlayerPicture(Get<IFacebookService>(), user->Uid);
        friends.AddIncomingFriendRequest(sender);
    }
};

struct RemoveFriendResponseCommand : ResponseCommandFor<RemoveFriendResponse, IFriendsManager> {
    void ExecuteCommand(const RemoveFriendResponse& response) override {
        if (response.ErrorCode == Success) Get<IFriendsManager>().RemoveFriend(response.UserId);
    }
};

struct FriendReplyResponseCommand : ResponseCommandFor<FriendReplyResponse, IFriendsManager, IFacebookService> {
    void ExecuteCommand(const FriendReplyResponse& response) override {
        if (response.ErrorCode != Success || !response.User) return;
        const auto replier = response.User->ToFriend(Get<IFacebookService>());
        replier->FriendStatus =
            PresenceOf(response.User->InTable, /*isInTournamentTable=*/false, response.User->Online);
        if (response.Result == Constants::Friend::ReplySuccess) Get<IFriendsManager>().AddFriend(replier);
        Get<IFriendsManager>().FriendReply(response.Result, replier);
    }
};

struct FriendStatusResponseCommand : ResponseCommandFor<FriendStatusResponse, IFriendsManager> {
    void ExecuteCommand(const FriendStatusResponse& response) override {
        const auto status = PresenceOf(response.InTable, response.IsTrnTable, response.Online);
        Get<IFriendsManager>().UpdateFriendStatus(response.UId, status);
    }
};

struct BlockUserResponseCommand : ResponseCommandFor<BlockUserResponse, IFriendsManager, UserModel> {
    void ExecuteCommand(const BlockUserResponse& response) override {
        if (response.ErrorCode != Success) return;
        const bool isMine = response.FromUser == Get<UserModel>().UserId;
        auto& friends = Get<IFriendsManager>();
        const std::string entry = isMine ? response.ToUser : response.FromUser + Constants::Profile::BlockedMeDelimiter;
        friends.UpdateBlockStatus(entry, response.IsBlocked == 1);
        friends.BlockUser(response.FromUser);
    }
};

struct FetchUserProfileResponseCommand : ResponseCommandFor<FetchUserProfileResponse, IProfileService> {
    void ExecuteCommand(const FetchUserProfileResponse& response) override {
        if (response.Profile) Get<IProfileService>().ReceiveProfile(response.Profile);
    }
};

template <class T, class Model> struct LeaderboardResponseCommand : ResponseCommandFor<T, Model, IFacebookService> {
    void ExecuteCommand(const T& response) override {
        auto [tournament, chip, safe] = response.Leaderboards;
        if (response.ErrorCode != this->Success || !tournament || !chip || !safe) return;
        for (auto* board : {&*tournament, &*chip, &*safe})
            for (LeaderboardItemModel& item : *board)
                item.ProfileUrl = PlayerPicture(this->template Get<IFacebookService>(), item.UserId);
        this->template Get<Model>().UpdateValues(*tournament, *chip, *safe, response.ExpireTime);
    }
};
using WeeklyLeaderboardResponseCommand = LeaderboardResponseCommand<WeeklyLeaderboardResponse, Top100Model>;
using PreviousWeekLeaderboardResponseCommand =
    LeaderboardResponseCommand<PreviousWeekLeaderboardResponse, PreviousTop100Model>;

}    // namespace

void RegisterSocialAnswers(ResponseCommandTables& table) {
    table.Common[ServerCommands::AddFriend] = MakeResponseCommand<AddFriendResponseCommand>;
    table.Common[ServerCommands::RemoveFriend] = MakeResponseCommand<RemoveFriendResponseCommand>;
    table.Common[ServerCommands::FriendReply] = MakeResponseCommand<FriendReplyResponseCommand>;
    table.Common[ServerCommands::FriendStatus] = MakeResponseCommand<FriendStatusResponseCommand>;
    table.Common[ServerCommands::BlockUser] = MakeResponseCommand<BlockUserResponseCommand>;
    table.Common[ServerCommands::UserProfile] = MakeResponseCommand<FetchUserProfileResponseCommand>;
    table.Menu[ServerCommands::WeeklyLeaderboard] = MakeResponseCommand<WeeklyLeaderboardResponseCommand>;
    table.Menu[ServerCommands::PreviousWeekLeaderboard] = MakeResponseCommand<PreviousWeekLeaderboardResponseCommand>;
}

}    // namespace Tessaro
