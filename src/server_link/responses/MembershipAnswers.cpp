#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "server_link/responses/MembershipResponses.h"
#include "server_link/responses/TableResponseCommand.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"
#include "social/models/LeaderboardCategories.h"

namespace Tessaro {
namespace {

class PlayerLeftTableResponseCommand : public TableResponseCommand<PlayerLeftTableResponse> {
public:
    explicit PlayerLeftTableResponseCommand(IServiceLocator& locator)
        : TableResponseCommand(locator), _userModel(locator.Get<UserModel>()) {}

private:
    void ExecuteCommand(const PlayerLeftTableResponse& response) override {
        ActiveGameModel& game = *_activeGameModel;
        const bool isTournamentOver = game.GameType == ActiveGameModel::GameMode::Tournament &&
                                      game.GameState() == ActiveGameModel::State::Ending;
        if (!game.AmIInTable || isTournamentOver) return;
        const auto& owner = response.OwnerPlayer;
        if (owner)
            if (const auto player = game.GetPlayerFromUserId(owner->UserId)) game.DealerPosition = player->Position;
        game.AmITableOwner = owner && std::to_string(owner->UserId) == _userModel->UserId;
        if (response.LeftPlayer) game.OnPlayerLeftFromGame(response.LeftPlayer->UserId);
    }

    const std::shared_ptr<UserModel> _userModel;
};

class BotUserResponseCommand : public TableResponseCommand<BotUserResponse> {
public:
    using TableResponseCommand::TableResponseCommand;

private:
    void ExecuteCommand(const BotUserResponse& response) override {
        if (response.ErrorCode != Success) return;
        const auto player = std::make_shared<TablePlayer>();
        player->Position = response.Position;
        player->UserId = response.BotId;
        player->UserName = Util::Localized("bot_name");
        player->IsBot = true;
        _activeGameModel->OnPlayerJoinToGame(player);
    }
};

class SitTableResponseCommand : public TableResponseCommand<SitTableResponse> {
public:
    using TableResponseCommand::TableResponseCommand;

private:
    void ExecuteCommand(const SitTableResponse& response) override { _activeGameModel->SitTable(response.ErrorCode); }
};

class CreateTableResponseCommand : public TableResponseCommand<CreateTableResponse> {
public:
    using TableResponseCommand::TableResponseCommand;

private:
    void ExecuteCommand(const CreateTableResponse& response) override {
        _activeGameModel->CreateTable(response.ErrorCode);
    }
};

class ReturnToRoomResponseCommand : public TableResponseCommand<ReturnToRoomResponse> {
public:
    explicit ReturnToRoomResponseCommand(IServiceLocator& locator)
        : TableResponseCommand(locator), _transitionManager(locator.Get<ITransitionManager>()) {}

private:
    void ExecuteCommand(const ReturnToRoomResponse& response) override {
        ActiveGameModel& game = *_activeGameModel;
        if (game.GameType != ActiveGameModel::GameMode::Tournament) game.Reset();
        if (response.ErrorCode != Success) {
            Logger::Info("Return to Room Response Error Code {0}: Forcing User to take Menu Context",
                         response.ErrorCode);
            return _transitionManager->Switch(ContextInitializerType::Menu);
        }
        if (response.IsAutoKick) game.KickReason = KickReason::ThreeAutoPlay;
        else if (response.IsNoChips) game.KickReason = KickReason::NotEnoughChip;
        game.ReturnToRoom();
    }

    const std::shared_ptr<ITransitionManager> _transitionManager;
};

class LeaveRoomResponseCommand : public TableResponseCommand<LeaveRoomResponse> {
public:
    explicit LeaveRoomResponseCommand(IServiceLocator& locator)
        : TableResponseCommand(locator), _leaderboardCategories(locator.Get<LeaderboardCategories>()) {}

private:
    void ExecuteCommand(const LeaveRoomResponse& response) override {
        if (response.ErrorCode != Success) return;
        _leaderboardCategories->GetCategory(LeaderboardType::Daily)->Clear();
        _activeGameModel->LeaveRoom();
    }

    const std::shared_ptr<LeaderboardCategories> _leaderboardCategories;
};

}  // namespace

void RegisterMembershipAnswers(ResponseCommandTables& table) {
    table.Common[ServerCommands::PlayerLeftTable] = MakeResponseCommand<PlayerLeftTableResponseCommand>;
    table.Common[ServerCommands::BotUser] = MakeResponseCommand<BotUserResponseCommand>;
    table.Game[ServerCommands::SitTable] = MakeResponseCommand<SitTableResponseCommand>;
    table.Game[ServerCommands::ReturnToRoom] = MakeResponseCommand<ReturnToRoomResponseCommand>;
    table.Menu[ServerCommands::CreateTable] = MakeResponseCommand<CreateTableResponseCommand>;
    table.Menu[ServerCommands::LeaveRoom] = MakeResponseCommand<LeaveRoomResponseCommand>;
}

}  // namespace Tessaro
