#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "server_link/responses/MembershipResponses.h"
#include "server_link/responses/ResponseCommandFor.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"
#include "social/models/LeaderboardCategories.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {
namespace {

struct PlayerLeftTableResponseCommand : ResponseCommandFor<PlayerLeftTableResponse, ActiveGameModel, UserModel> {
    void ExecuteCommand(const PlayerLeftTableResponse& response) override {
        auto& game = Get<ActiveGameModel>();
        const bool isOver = game.GameState() == ActiveGameModel::State::Ending;
        if (!game.AmIInTable || (game.GameType == ActiveGameModel::GameMode::Tournament && isOver)) return;
        const auto& owner = response.OwnerPlayer;
        if (owner)
            if (const auto player = game.GetPlayerFromUserId(owner->UserId)) game.DealerPosition = player->Position;
        game.AmITableOwner = owner && Get<UserModel>().IsMe(owner->UserId);
        if (response.LeftPlayer) game.OnPlayerLeftFromGame(response.LeftPlayer->UserId);
    }
};

struct BotUserResponseCommand : ResponseCommandFor<BotUserResponse, ActiveGameModel> {
    void ExecuteCommand(const BotUserResponse& response) override {
        if (response.ErrorCode != Success) return;
        const auto player = std::make_shared<TablePlayer>();
        player->Position = response.Position;
        player->UserId = response.BotId;
        player->UserName = Util::Localized("bot_name");
        player->IsBot = true;
        Get<ActiveGameModel>().OnPlayerJoinToGame(player);
    }
};

struct SitTableResponseCommand : ResponseCommandFor<SitTableResponse, ActiveGameModel> {
    void ExecuteCommand(const SitTableResponse& response) override {
        Get<ActiveGameModel>().SitTable(response.ErrorCode);
    }
};

struct CreateTableResponseCommand : ResponseCommandFor<CreateTableResponse, ActiveGameModel> {
    void ExecuteCommand(const CreateTableResponse& response) override {
        Get<ActiveGameModel>().CreateTable(response.ErrorCode);
    }
};

// Read in every context, like the answer to a join: it may arrive while that answer is still held back.
struct ReturnToRoomResponseCommand
    : ResponseCommandFor<ReturnToRoomResponse, ActiveGameModel, UserModel, ITransitionManager> {
    void ExecuteCommand(const ReturnToRoomResponse& response) override {
        auto& game = Get<ActiveGameModel>();
        if (!game.AmIInTable && Get<UserModel>().CurrentContext != ContextType::Game) return;
        if (game.GameType != ActiveGameModel::GameMode::Tournament) game.Reset();
        if (response.ErrorCode != Success) {
            Logger::Info("Return to Room Response Error Code {0}: Forcing User to take Menu Context",
                         response.ErrorCode);
            return Get<ITransitionManager>().Switch(ContextInitializerType::Menu);
        }
        if (response.IsAutoKick) game.KickReason = KickReason::ThreeAutoPlay;
        else if (response.IsNoChips) game.KickReason = KickReason::NotEnoughChip;
        game.ReturnToRoom();
    }
};

struct LeaveRoomResponseCommand : ResponseCommandFor<LeaveRoomResponse, ActiveGameModel, LeaderboardCategories> {
    void ExecuteCommand(const LeaveRoomResponse& response) override {
        if (response.ErrorCode != Success) return;
        Get<LeaderboardCategories>().GetCategory(LeaderboardType::Daily)->Clear();
        Get<ActiveGameModel>().LeaveRoom();
    }
};

}    // namespace

void RegisterMembershipAnswers(ResponseCommandTables& table) {
    table.Common[ServerCommands::PlayerLeftTable] = MakeResponseCommand<PlayerLeftTableResponseCommand>;
    table.Common[ServerCommands::BotUser] = MakeResponseCommand<BotUserResponseCommand>;
    table.Common[ServerCommands::ReturnToRoom] = MakeResponseCommand<ReturnToRoomResponseCommand>;
    table.Game[ServerCommands::SitTable] = MakeResponseCommand<SitTableResponseCommand>;
    table.Menu[ServerCommands::CreateTable] = MakeResponseCommand<CreateTableResponseCommand>;
    table.Menu[ServerCommands::LeaveRoom] = MakeResponseCommand<LeaveRoomResponseCommand>;
}

}    // namespace Tessaro
