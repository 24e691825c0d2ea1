#include "ads/game/IInterstitialAdService.h"
#include "engine/base/format.h"
#include "engine/base/saturating.h"
#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/messaging/TimedResponseCommand.h"
#include "server_link/models/UserModel.h"
#include "server_link/responses/PlayResponses.h"
#include "server_link/responses/ResponseCommandFor.h"
#include "shell/audio/IAudioController.h"
#include "table/model/ActiveGameModel.h"
#include "web_api/models/SessionModel.h"

namespace Tessaro {
namespace {

struct GameStartResponseCommand
    : ResponseCommandFor<GameStartResponse, ActiveGameModel, IInterstitialAdService, SessionModel>,
      TimedResponseCommand {
    void ExecuteCommand(const GameStartResponse& response) override {
        auto& game = Get<ActiveGameModel>();
        Get<IInterstitialAdService>().SetPlayerSeenStartCommand();
        if (!game.AmISpectator()) Get<SessionModel>().IncrementGameCount();
        game.BeginGame({.GameId = response.GameId,
                        .SafeChip = response.SafeChip,
                        .Trump = response.Indicator,
                        .PileCount = response.StackCount,
                        .Dealer = response.Dealer,
                        .TileIds = response.TileIds.TileList},
                       SecondsHeldBack);
    }
};

// An impossible move shows that a message was lost, or came twice. Following it would misplace tiles for the rest of
// the game; only the server knows how things are. Empty for a possible one.
std::string WhyOutOfStep(const ActiveGameModel& game, const PickTileResponse& draw) {
    if (game.GameState() != ActiveGameModel::State::Playing) return "";    // the model sees that by itself
    const auto player = game.GetPlayerFromUserId(draw.From);
    if (!player) return engine::Format("PickTile is about {0}, who has no seat", draw.From);
    if (player->Position != game.CurrentPlayingPosition())
        return engine::Format("PickTile is about {0}, whose turn it isn't", draw.From);
    return game.IsMyTurn() && game.TileIds.size() >= FullHand ? "PickTile is about the player, who has drawn already"
                                                              : "";
}

std::string WhyOutOfStep(const ActiveGameModel& game, const ThrowTileResponse& discard) {
    if (game.GameState() != ActiveGameModel::State::Playing || !discard.Tile) return "";
    const auto next = game.GetPlayerFromUserId(discard.NextUser);
    if (next && next->IsSpectator())
        return engine::Format("ThrowTile gives the turn to {0}, who only watches", discard.NextUser);
    if (next && next->Position == game.CurrentPlayingPosition())
        return engine::Format("ThrowTile gives the turn to {0}, who has it already", discard.NextUser);
    if (!game.IsMyTurn() || game.AmISpectator() || std::ranges::count(game.TileIds, discard.Tile->TileId) > 0)
        return "";
    return engine::Format("ThrowTile takes tile {0}, which the player doesn't have", discard.Tile->TileId);
}

struct PickTileResponseCommand : ResponseCommandFor<PickTileResponse, ActiveGameModel> {
    void ExecuteCommand(const PickTileResponse& response) override {
        auto& game = Get<ActiveGameModel>();
        if (response.ErrorCode != Success) return game.IllegalStateError();
        if (const auto why = WhyOutOfStep(game, response); !why.empty()) return game.OnForcedReconnect.Raise(why);
        game.AmIDraw = game.IsMyTurn();
        const bool isFromPool = std::exchange(game.PileCount, response.PileCount) != response.PileCount;
        if (response.Tile) game.PickTile(isFromPool, response.Tile->TileId, response.From, response.IsAutoPlay);
        else game.PickTile(isFromPool, -1, response.From);
    }
};

struct ThrowTileResponseCommand : ResponseCommandFor<ThrowTileResponse, ActiveGameModel, IAudioController>,
                                  TimedResponseCommand {
    void ExecuteCommand(const ThrowTileResponse& response) override {
        auto& game = Get<ActiveGameModel>();
        if (response.ErrorCode != Success) return game.IllegalStateError();
        if (const auto why = WhyOutOfStep(game, response); !why.empty()) return game.OnForcedReconnect.Raise(why);
        if (!response.Tile) return;
        game.ThrowTile(response.Tile->TileId, response.NextUser, response.IsAutoMove, SecondsHeldBack);
        Get<IAudioController>().PlaySfx(AudioClipType::TileTick);
    }
};

struct TrumpResponseCommand : ResponseCommandFor<TrumpResponse, ActiveGameModel> {
    void ExecuteCommand(const TrumpResponse& response) override {
        if (response.ErrorCode != Success) return;
        auto& game = Get<ActiveGameModel>();
        if (const auto player = game.GetPlayerFromUserId(response.UserId)) game.TrumpShowed(player->Position);
    }
};

struct GoToDoubleResponseCommand : ResponseCommandFor<GoToDoubleResponse, ActiveGameModel> {
    void ExecuteCommand(const GoToDoubleResponse& response) override {
        auto& game = Get<ActiveGameModel>();
        const auto player = game.GetPlayerFromUserId(response.UserId);
        if (response.ErrorCode != Success || !player) return;
        if (player->Position == game.MyPosition) game.AmIGoingDouble = true;
        game.GoToDouble(std::to_string(response.UserId));
    }
};

struct GameOverResponseCommand : ResponseCommandFor<GameOverResponse, ActiveGameModel, UserModel> {
    void ExecuteCommand(const GameOverResponse& response) override {
        auto& game = Get<ActiveGameModel>();
        if (response.WinnerUid != 0 && game.GetPlayerFromUserId(response.WinnerUid)) {
            auto& user = Get<UserModel>();
            user.LastGameStatus = user.IsMe(response.WinnerUid) ? LastGameStatus::Won : LastGameStatus::Lost;
            user.WasLastGameInTournament = game.GameType == ActiveGameModel::GameMode::Tournament;
        }
        std::vector<TablePlayerPtr> players;
        for (const auto& [info] : response.TablePlayers) {
            if (!info) continue;
            // The server gives a computer player a person's name, which no seat has shown.
            if (const auto seated = game.GetPlayerFromUserId(info->UserId); seated && seated->IsBot)
                info->UserName = seated->UserName;
            players.push_back(info);
        }
        game.EndGame(response.WinnerUid, players,
                     {response.TileIds, response.Winners(), response.LastThrownTileId, response.IsWinSafe,
                      response.WinAmount, response.SafeAmount});
    }
};

// The hand doesn't win. Nothing changes: the player goes on with his tiles.
struct GameEndFailResponseCommand : AbstractResponseCommand<GameEndFailResponse> {
    void ExecuteCommand(const GameEndFailResponse&) override {}
};

struct ChipUpdateResponseCommand : ResponseCommandFor<ChipUpdateResponse, ActiveGameModel, UserModel> {
    void ExecuteCommand(const ChipUpdateResponse& response) override {
        auto& game = Get<ActiveGameModel>();
        auto& user = Get<UserModel>();
        const bool isMe = user.IsMe(response.UserId);
        if (const auto player = game.GetPlayerFromUserId(response.UserId)) {
            // Bought chips reach only the UserModel, not the seat.
            player->Chips = engine::SaturatingAdd(isMe ? user.Chips : player->Chips, response.Chip);
            game.ChipUpdateAction(response.UserId, player->Chips);
        }
        if (!isMe) return;
        const auto reason = static_cast<EventType>(response.Event);
        user.UpdateChip(response.Chip, reason);
        if (reason != EventType::LevelChange) return;
        user.Level = response.Level;
        user.OnLevelUp(response.Level, response.Chip);
    }
};

}    // namespace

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

}    // namespace Tessaro
