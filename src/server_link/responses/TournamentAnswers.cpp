#include "analytics/game/ITrackService.h"
#include "engine/base/number_text.h"
#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "server_link/responses/PlayerPicture.h"
#include "server_link/responses/ResponseCommandFor.h"
#include "server_link/responses/TournamentResponses.h"
#include "social/models/KovelaErrorModel.h"
#include "social/models/TournamentLobbyModel.h"
#include "social/models/TournamentMatchMakeModel.h"
#include "social/models/TournamentOffersModel.h"
#include "social/tournament/ITournamentTimeManager.h"
#include "social/tournament/TournamentTracker.h"

namespace Tessaro {
namespace {

class TournamentJoinResponseCommand : public ResponseCommandFor<TournamentJoinResponse, UserModel, TournamentInfoModel,
                                                                TournamentLobbyModel, KovelaErrorModel, ITrackService> {
    void ExecuteCommand(const TournamentJoinResponse& response) override {
        auto& lobby = Get<TournamentLobbyModel>();
        if (response.ErrorCode != Success) Get<KovelaErrorModel>().SetTournamentJoinError(response.ErrorCode);
        else if (response.UserTrnState) {
            auto& user = Get<UserModel>();
            const auto state =
                TournamentResponseHelper::CreateUserTournamentModel(*response.UserTrnState, Get<TournamentInfoModel>());
            user.SetActiveTournamentState(state);
            lobby.SetIsActive(true);
            if (lobby.IsJoinedClicked) Track(user, *state);
        }
        lobby.IsJoinedClicked = false;
    }

    void Track(const UserModel& user, const TournamentUserModel& state) {
        const int room = Get<TournamentInfoModel>().RoomId;
        const std::string kingdom = LowerCaseName(state.Type()), genus = user.Genus();
        const auto track = [&](const char* phylum, const std::string& attribute) {
            Get<ITrackService>().Track({.Counter = "tournament",
                                        .Kingdom = kingdom,
                                        .Phylum = phylum,
                                        .Genus = genus,
                                        .Attribute = attribute});
        };
        track("join_click", engine::Format("{0}:{1}", room, state.Segment));
        track("join_success", engine::Format("{0}:{1}:{2}", room, state.CurrentJoinCount, state.Segment));
    }
};

struct TournamentMatchMakeResponseCommand
    : ResponseCommandFor<TournamentMatchMakeResponse, TournamentMatchMakeModel, KovelaErrorModel> {
    void ExecuteCommand(const TournamentMatchMakeResponse& response) override {
        if (response.ErrorCode == Success) return;
        Get<KovelaErrorModel>().SetTournamentMatchMakeError(response.ErrorCode);
        Get<TournamentMatchMakeModel>().Reset();
    }
};

struct TournamentCancelMatchMakeResponseCommand
    : ResponseCommandFor<TournamentCancelMatchMakeResponse, TournamentMatchMakeModel> {
    void ExecuteCommand(const TournamentCancelMatchMakeResponse& response) override {
        if (response.ErrorCode == Success) Get<TournamentMatchMakeModel>().Reset();
    }
};

struct TournamentMatchFoundResponseCommand
    : ResponseCommandFor<TournamentMatchFoundResponse, TournamentMatchMakeModel, IFacebookService, UserModel> {
    void ExecuteCommand(const TournamentMatchFoundResponse& response) override {
        if (response.ErrorCode != Success || !response.MatchedPlayers) return;
        TournamentMatchMakeModel::Players opponents;
        for (const auto& player : *response.MatchedPlayers) {
            if (Get<UserModel>().IsMe(player.UserId)) continue;
            opponents.push_back({player.UserName, PlayerPicture(Get<IFacebookService>(), player.UserId),
                                 std::to_string(player.Level), player.Stats.TrnWcDiamond > 0,
                                 player.Stats.TrnWcChip > 0, player.UserId});
        }
        Get<TournamentMatchMakeModel>().SetOpponents(opponents);
    }
};

struct TournamentNotificationResponseCommand
    : ResponseCommandFor<TournamentNotificationResponse, ITournamentTimeManager, TournamentInfoModel, UserModel,
                         TournamentOffersModel> {
    void ExecuteCommand(const TournamentNotificationResponse& response) override {
        if (response.ErrorCode != Success || !response.TrnRoomInfo) return;
        response.TrnRoomInfo->CopyTo(Get<TournamentInfoModel>());
        auto& time = Get<ITournamentTimeManager>();
        if (response.NotificationType == TournamentNotificationResponse::Started) return time.Initialize(true);
        if (const auto& run = Get<UserModel>().ActiveTournamentState()) run->Expire();
        Get<TournamentOffersModel>().Clear();
        time.Finish();
    }
};

struct TournamentOfferResponseCommand : ResponseCommandFor<TournamentOfferResponse, TournamentOffersModel> {
    void ExecuteCommand(const TournamentOfferResponse& response) override {
        if (response.ErrorCode != Success || !response.TournamentOffers) return;
        std::vector<TournamentOfferModel> offers;
        for (const auto& [lives, offer] : *response.TournamentOffers) {
            int lifeCount = 0;
            if (engine::TryParseNumber(lives, engine::NumberStyle::Whole, lifeCount))
                offers.push_back({static_cast<PaymentType>(offer.PaymentTypeId), lifeCount, offer.Price});
        }
        Get<TournamentOffersModel>().SetOffers(offers);
    }
};

struct TournamentOfferUserReactionResponseCommand
    : ResponseCommandFor<TournamentOfferUserReactionResponse, TournamentOffersModel, UserModel, ITrackService,
                         TournamentInfoModel> {
    void ExecuteCommand(const TournamentOfferUserReactionResponse& response) override {
        if (response.ErrorCode != Success) return Get<TournamentOffersModel>().OnOfferRefused.Raise();
        const auto& user = Get<UserModel>();
        const auto& state = user.ActiveTournamentState();
        if (response.RemainingLifeCount != 0 && state)
            Get<ITrackService>().Track({.Counter = "tournament",
                                        .Kingdom = LowerCaseName(state->Type()),
                                        .Phylum = "retry",
                                        .Class = std::to_string(state->CurrentWinCount + std::int64_t{1}),
                                        .Family = "accept:" + std::to_string(response.RemainingLifeCount),
                                        .Genus = user.Genus(),
                                        .Attribute = engine::Format("{0}:{1}:{2}", Get<TournamentInfoModel>().RoomId,
                                                                    state->CurrentJoinCount, state->Segment)});
        Get<TournamentOffersModel>().Clear();
    }
};

struct TournamentStateUpdateResponseCommand
    : ResponseCommandFor<TournamentStateUpdateResponse, UserModel, TournamentInfoModel> {
    void ExecuteCommand(const TournamentStateUpdateResponse& response) override {
        if (response.ErrorCode != Success || !response.UserTrnState) return;
        auto& user = Get<UserModel>();
        const auto known = user.ActiveTournamentState();
        const auto run =
            TournamentResponseHelper::CreateUserTournamentModel(*response.UserTrnState, Get<TournamentInfoModel>());
        run->IsExpired = run->IsCompleted && known && known->IsExpired;
        const bool isClaimed = known && known->IsNeedToClaim;
        const bool isLost = run->RemainingLifeCount == 0 || user.LastGameStatus == LastGameStatus::Lost;
        // A lost run stays until its popups have told of it.
        if (!run->IsCompleted || (isLost && !isClaimed)) return user.SetActiveTournamentState(run);
        if (known && !isClaimed) user.ExpiredTournamentState = run;    // its tournament ended during the game
        user.SetActiveTournamentState(nullptr);
    }
};

}    // namespace

void RegisterTournamentAnswers(ResponseCommandTables& table) {
    table.Common[ServerCommands::TournamentJoin] = MakeResponseCommand<TournamentJoinResponseCommand>;
    table.Common[ServerCommands::TournamentNotification] = MakeResponseCommand<TournamentNotificationResponseCommand>;
    table.Common[ServerCommands::TournamentOffer] = MakeResponseCommand<TournamentOfferResponseCommand>;
    table.Common[ServerCommands::TournamentUpdateState] = MakeResponseCommand<TournamentStateUpdateResponseCommand>;
    table.Menu[ServerCommands::TournamentMatchMake] = MakeResponseCommand<TournamentMatchMakeResponseCommand>;
    table.Menu[ServerCommands::TournamentCancelMatchMake] =
        MakeResponseCommand<TournamentCancelMatchMakeResponseCommand>;
    table.Menu[ServerCommands::TournamentMatchFound] = MakeResponseCommand<TournamentMatchFoundResponseCommand>;
    table.Menu[ServerCommands::TournamentOfferUserReaction] =
        MakeResponseCommand<TournamentOfferUserReactionResponseCommand>;
}

}    // namespace Tessaro
