#include "ads/game/IInterstitialAdService.h"
#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "server_link/responses/PlayResponses.h"
#include "server_link/responses/TableResponseCommand.h"
#include "shell/audio/IAudioController.h"
#include "web_api/models/SessionModel.h"

namespace Tessaro {
namespace {

class GameStartResponseCommand : public TableResponseCommand<GameStartResponse> {
public:
    explicit GameStartResponseCommand(IServiceLocator& locator)
        : TableResponseCommand(locator)
        , _interstitialAdService(locator.Get<IInterstitialAdService>())
        , _sessionModel(locator.Get<SessionModel>()) {}

private:
    void ExecuteCommand(const GameStartResponse& response) override {
        ActiveGameModel& game = *_activeGameModel;
        _interstitialAdService->SetPlayerSeenStartCommand();
        if (!game.AmISpectator()) _sessionModel->IncrementGameCount();
        game.AmIGoingDouble = game.IsReconnect = false;
        game.IsGameActive = game.IsTrumpTurn = true;
        game.StackTileIds = {};
        game.GameId = response.GameId;
        game.SafeChip = response.SafeChip;
        game.Trump = response.Indicator;
        game.PileCount = response.StackCount;
        if (response.Dealer != 0)
            if (const auto dealer = game.GetPlayerFromUserId(response.Dealer)) game.DealerPosition = dealer->Position;
        game.SetCurrentPlayingPosition(game.DealerPosition);    // who discards first, having 15 tiles
        game.AmIDraw = game.DealerPosition == game.MyPosition;
        if (response.TileIds) game.TileIds = response.TileIds->TileList;
        game.SetGameState(ActiveGameModel::State::Playing);
        game.GameStartAction();
    }

    const std::shared_ptr<IInterstitialAdService> _interstitialAdService;
    const std::shared_ptr<SessionModel> _sessionModel;
};

class PickTileResponseCommand : public TableResponseCommand<PickTileResponse> {
public:
    using TableResponseCommand::TableResponseCommand;

private:
    void ExecuteCommand(const PickTileResponse& response) override {
        ActiveGameModel& game = *_activeGameModel;
        if (response.ErrorCode != Success) return game.IllegalStateError();
        game.AmIDraw = game.IsMyTurn();
        const bool isFromPool = std::exchange(game.PileCount, response.PileCount) != response.PileCount;
        if (response.Tile) game.PickTile(isFromPool, response.Tile->TileId, response.From, response.IsAutoPlay);
        else game.PickTile(isFromPool, -1, response.From, false);
    }
};

class ThrowTileResponseCommand : public TableResponseCommand<ThrowTileResponse> {
public:
    explicit ThrowTileResponseCommand(IServiceLocator& locator)
        : TableResponseCommand(locator), _audioController(locator.Get<IAudioController>()) {}

private:
    void ExecuteCommand(const ThrowTileResponse& response) override {
        if (response.ErrorCode != Success) return _activeGameModel->IllegalStateError();
        if (!response.Tile) return;
        _activeGameModel->ThrowTile(response.Tile->TileId, response.NextUser, response.IsAutoMove);
        _audioController->PlaySfx(AudioClipType::TileTick);
    }

    const std::shared_ptr<IAudioController> _audioController;
};

class TrumpResponseCommand : public TableResponseCommand<TrumpResponse> {
public:
    using TableResponseCommand::TableResponseCommand;

private:
    void ExecuteCommand(const TrumpResponse& response) override {
        if (response.ErrorCode != Success) return;
        if (const auto player = _activeGameModel->GetPlayerFromUserId(response.UserId))
            _activeGameModel->TrumpShowed(player->Position);
    }
};

class GoToDoubleResponseCommand : public TableResponseCommand<GoToDoubleResponse> {
public:
    using TableResponseCommand::TableResponseCommand;

private:
    void ExecuteCommand(const GoToDoubleResponse& response) override {
        const auto player =
            response.ErrorCode == Success ? _activeGameModel->GetPlayerFromUserId(response.UserId) : nullptr;
        if (!player) return;
        if (player->Position == _activeGameModel->MyPosition) _activeGameModel->AmIGoingDouble = true;
        _activeGameModel->GoToDouble(std::to_string(response.UserId));
    }
};

class GameOverResponseCommand : public TableResponseCommand<GameOverResponse> {
public:
    explicit GameOverResponseCommand(IServiceLocator& locator)
        : TableResponseCommand(locator), _userModel(locator.Get<UserModel>()) {}

private:
    void ExecuteCommand(const GameOverResponse& response) override {
        ActiveGameModel& game = *_activeGameModel;
        for (const auto& player : game.GetPlayers())
            for (const auto& [info] : response.TablePlayers)
                if (info && info->UserId == player->UserId) {
                    player->Chips = info->Chips;
                    player->Experience = info->Experience;
                    player->Level = info->Level;
                }
        game.LastWinnerUid = response.WinnerUid;
        if (response.WinnerUid != 0)
            if (const auto winner = game.GetPlayerFromUserId(response.WinnerUid)) {
                game.LastWinnerName = winner->UserName;
                _userModel->LastGameStatus = std::to_string(response.WinnerUid) == _userModel->UserId
                                                 ? LastGameStatus::Won
                                                 : LastGameStatus::Lost;
            }
        if (game.GameType != ActiveGameModel::GameMode::Tournament)
            std::erase_if(game.GetPlayers(), [](const TablePlayerPtr& player) { return player->IsBot; });
        game.SafeChip = response.IsWinSafe ? 0 : response.SafeAmount;
        game.IsGameActive = game.IsReconnect = false;
        game.LastEndGameData =
            std::make_shared<WinnerData>(WinnerData{response.TileIds, response.Winners(), response.LastThrownTileId,
                                                    response.IsWinSafe, response.WinAmount, response.SafeAmount});
        game.SetGameState(ActiveGameModel::State::Ending);
    }

    const std::shared_ptr<UserModel> _userModel;
};

// Changes nothing: who asked to end the game listens for the record.
class GameEndFailResponseCommand : public AbstractResponseCommand<GameEndFailResponse> {
    void ExecuteCommand(const GameEndFailResponse&) override {}
};

class ChipUpdateResponseCommand : public TableResponseCommand<ChipUpdateResponse> {
public:
    explicit ChipUpdateResponseCommand(IServiceLocator& locator)
        : TableResponseCommand(locator), _userModel(locator.Get<UserModel>()) {}

private:
    void ExecuteCommand(const ChipUpdateResponse& response) override {
        if (const auto player = _activeGameModel->GetPlayerFromUserId(response.UserId)) {
            player->Chips += response.Chip;
            _activeGameModel->ChipUpdateAction(response.UserId, player->Chips);
        }
        if (std::to_string(response.UserId) != _userModel->UserId) return;
        const auto reason = static_cast<EventType>(response.Event);
        _userModel->UpdateChip(response.Chip, reason);
        if (reason != EventType::LevelChange) return;
        _userModel->Level = response.Level;
        _userModel->OnLevelUp(response.Level, response.Chip);
    }

    const std::shared_ptr<UserModel> _userModel;
};

}  // namespace

void RegisterPlayAnswers(ResponseCommandTables& table) {
    table.Common[ServerCommands::GameStart] = MakeResponseCommand<GameStartResponseCommand>;
    table.Common[ServerCommands::PickTile] = MakeResponseCommand<PickTileResponseCommand>;
    table.Common[ServerCommands::ThrowTile] = MakeResponseCommand<ThrowTileResponseCommand>;
    table.Common[ServerCommands::GoToDouble] = MakeResponseCommand<GoToDoubleResponseCommand>;
    table.Common[ServerCommands::GameEnd] = MakeResponseCommand<GameEndFailResponseCommand>;
    table.Common[ServerCommands::GameOver] = MakeResponseCommand<GameOverResponseCommand>;
    table.Common[ServerCommands::Trump] = MakeResponseCommand<TrumpResponseCommand>;
    table.Common[ServerCommands::TrumpByOthers] = MakeResponseCommand<TrumpResponseCommand>;
    table.Common[ServerCommands::ChipUpdate] = MakeResponseCommand<ChipUpdateResponseCommand>;
}

}  // namespace Tessaro
