#include "analytics/game/ITrackService.h"
#include "engine/base/saturating.h"
#include "lobby/models/RoomModel.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "server_link/responses/AuthenticateResponse.h"
#include "server_link/responses/PlayerPicture.h"
#include "server_link/responses/ResponseCommandFor.h"
#include "shell/logging/Logger.h"
#include "social/models/IFriendsManager.h"
#include "social/tournament/ITournamentTimeManager.h"
#include "store/models/PostPurchaseData.h"
#include "web_api/models/TosPpModel.h"

namespace Tessaro {
namespace {

class AuthenticateResponseCommand
    : public ResponseCommandFor<AuthenticateResponse, UserModel, RoomModelList, TosPpModel, IFriendsManager,
                                TournamentInfoModel, ITournamentTimeManager, IFacebookService, ITrackService,
                                PostPurchaseData, SettingsModel> {
    // A login waits for this answer, so it must hear of an unreadable one.
    void ProcessError() override { Get<UserModel>().AuthResult(std::nullopt); }

    void ExecuteCommand(const AuthenticateResponse& response) override {
        auto& user = Get<UserModel>();
        if (response.ErrorCode != Success) return user.AuthResult(response.ErrorCode);
        if (!response.User) return ProcessError();
        if (response.Rooms) FillRooms(*response.Rooms);
        FillUser(user, *response.User);
        if (response.Legal) FillLegal(*response.Legal);
        if (response.Friends) FillFriends(*response.Friends);
        if (response.TrnRoomInfo) FillTournament(*response.TrnRoomInfo);
        FillUserTournaments(user, response);
        // A credit that was pushed while the line was down is lost: this answer brings the new balance instead.
        Get<PostPurchaseData>().Clear();
        Get<SettingsModel>().ReceivedForUserId.clear();    // they may have been changed on another device
        user.AuthResult(Success);
        user.AuthSuccess();
    }

    void FillRooms(const std::vector<RoomData>& rooms) {
        auto& list = Get<RoomModelList>();
        RoomModelList::Rooms models;
        std::int64_t users = 0;
        for (const RoomData& room : rooms) {
            const auto model = std::make_shared<RoomModel>();
            model->Id = room.Id;
            model->Name = room.Name;
            model->Users = room.Users;
            model->MinChips = room.MinChips;
            model->MaxCost = room.MaxCost;
            model->MinCost = room.MinCost;
            models.push_back(model);
            users = engine::SaturatingAdd(users, room.Users);
        }
        list.SetRooms(models);
        list.TotalCcu = users;
    }

    void FillUser(UserModel& user, const AuthenticateResponse::UserData& data) {
        data.CopyProfileTo(user);
        data.CopyStandingTo(user);
        user.Chips = data.Chips;
        user.GameCount = data.GameCount;
        user.CreateDate = engine::DateTime::FromUnixMilliseconds(data.CreateDate);
        if (user.IsFacebookUser()) user.AvatarUrl128Px = PlayerPicture(Get<IFacebookService>(), user.UserId);

        const std::string type = user.IsFacebookUser() ? "facebook" : "guest";
        const std::string login = type + ":" + user.UserId, genus = user.Genus();
        if (user.Source != "reconnect") {
            auto& tracking = Get<ITrackService>();
            tracking.Track(
                {.Counter = "click", .Kingdom = "account_login", .Class = type, .Family = user.Source, .Genus = genus});
            if (!user.PreviousLoginType.empty() && user.PreviousLoginType != login)
                tracking.Track(
                    {.Counter = "account_change", .Kingdom = user.PreviousLoginType, .Phylum = login, .Genus = genus});
        }
        user.PreviousLoginType = login;
    }

    void FillLegal(const AuthenticateResponse::LegalData& data) {
        auto& legal = Get<TosPpModel>();
        legal.HelpLink = data.HelpLink;
        legal.TosLink = data.TosLink;
        legal.PpLink = data.PpLink;
        legal.PpUpdated = data.PpUpdated;
        legal.TosUpdated = data.TosUpdated;
        legal.SetLegalStatus(data.Type);
    }

    void FillFriends(const std::vector<FriendsData>& friends) {
        IFriendsManager::Friends models;
        for (const FriendsData& data : friends) {
            models.push_back(data.ToFriend(Get<IFacebookService>()));
            Logger::Info("Friend is: {0}", data.Uid);
        }
        Get<IFriendsManager>().SetFriends(models);
    }

    void FillTournament(const TournamentRoomInfo& room) {
        auto& tournament = Get<TournamentInfoModel>();
        room.CopyTo(tournament);
        tournament.Segment = room.Segment;
        Get<ITournamentTimeManager>().Initialize(false);
    }

    void FillUserTournaments(UserModel& user, const AuthenticateResponse& response) {
        const auto makeModel = [this](const TournamentUserState& state) {
            return TournamentResponseHelper::CreateUserTournamentModel(state, Get<TournamentInfoModel>());
        };
        if (const auto& expired = response.UserExpiredTrnState) user.ExpiredTournamentState = makeModel(*expired);
        // The run may have ended while the line was down. Going on with it would pay for a new one.
        const auto& state = response.UserTrnState;
        const auto run = state && !state->IsOver() ? makeModel(*state) : nullptr;
        // So may its tournament, though a game of it still goes on.
        if (run && response.TrnRoomInfo && !Get<TournamentInfoModel>().IsActive) run->Expire();
        user.SetActiveTournamentState(run);
        if (const auto& stats = response.User->UserStats) {
            user.TournamentStats = std::make_shared<TournamentStatsModel>();
            stats->CopyTo(*user.TournamentStats);
        }
    }
};

}    // namespace

void RegisterAuthenticateAnswer(ResponseCommandTables& table) {
    table.Common[ServerCommands::Authenticate] = MakeResponseCommand<AuthenticateResponseCommand>;
}

}    // namespace Tessaro
