#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/messaging/TimedResponseCommand.h"
#include "server_link/models/UserModel.h"
#include "server_link/responses/KnownGift.h"
#include "server_link/responses/MembershipResponses.h"
#include "server_link/responses/PlayerPicture.h"
#include "server_link/responses/ResponseCommandFor.h"
#include "shell/screens/ThemeModel.h"
#include "shell/utils/Constants.h"
#include "social/gifts/IGiftInfoProvider.h"
#include "store/models/TimeBonusModel.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {
namespace {

using GiftTask = ActiveGameModel::GiftTask;

engine::Task<std::shared_ptr<Gift>> PutBefore(TablePlayerPtr player, engine::Task<Gift> request, bool isTold) {
    const auto gift = co_await KnownGift(std::move(request));
    if (!gift) co_return nullptr;
    if (isTold) player->SetCurrentGift(gift);
    else player->CurrentGift = gift;
    co_return gift;
}

// The gift of a player who comes: his own, or one of the season.
GiftTask AskForGift(IGiftInfoProvider& gifts, ThemeModel& themes, const TablePlayerPtr& player, bool isTold) {
    const ThemeType theme = themes.ActiveTheme();
    if (player->GiftId != Constants::Profile::InvalidGift)
        return PutBefore(player, gifts.GetGift(player->GiftId), isTold);
    if (ThemeTypeHelper::ToGiftCategory(theme) != 0)
        return PutBefore(player, gifts.GetRandomGiftByTheme(theme), isTold);
    return {};
}

class JoinTableResponseCommand
    : public ResponseCommandFor<JoinTableResponse, ActiveGameModel, UserModel, IFacebookService, TimeBonusModel,
                                IGiftInfoProvider, ThemeModel>,
      public TimedResponseCommand {
    void ExecuteCommand(const JoinTableResponse& response) override {
        auto& game = Get<ActiveGameModel>();
        if (response.ErrorCode != Success) return game.JoinTableError(response.ErrorCode);
        game.Reset();    // after a tournament's table nobody else has reset it
        if (response.TimeBonusData) FillTimeBonus(*response.TimeBonusData);
        FillPlayers(game, response);
        FillTable(game, response);
        if (response.Game) FillGame(game, *response.Game);
        game.JoinTable();
    }

    void FillTimeBonus(const TimeBonusData& data) {
        auto& bonus = Get<TimeBonusModel>();
        if (data.BonusType < 0 || data.BonusType > static_cast<int>(bonus.TimeList().size())) return;
        bonus.IsCompleted = data.BonusType == 0;
        bonus.CurrentStage = data.BonusType - 1;
        if (bonus.IsCompleted) return;
        const std::int64_t seconds = data.RemainingTimeToCollect / 1000;
        bonus.RemainingTime = static_cast<int>(seconds);
        bonus.PassedTime = bonus.TimeList()[bonus.CurrentStage] - seconds;
        bonus.CanClaim = data.IsReadyToCollect;
    }

    void FillPlayers(ActiveGameModel& game, const JoinTableResponse& response) {
        auto players = response.TablePlayers, spectators = response.TableSpectators;
        std::erase(players, nullptr);
        std::erase(spectators, nullptr);
        for (const auto& spectator : spectators)
            spectator->PpImageUrl = PlayerPicture(Get<IFacebookService>(), spectator->UserId);
        for (const auto& player : players)
            if (const auto gift = AskForGift(Get<IGiftInfoProvider>(), Get<ThemeModel>(), player, /*isTold=*/false))
                engine::ReportIfFails(*gift);
        game.InitPlayers(players, SecondsHeldBack);
        game.InitSpectators(spectators);
        if (response.Game) SeatComputerPlayers(game, response.Game->UserPileCounts);    // one may deal or have the turn
    }

    void FillTable(ActiveGameModel& game, const JoinTableResponse& response) {
        const TableInfo& table = *response.TableInfo;
        const auto& owner = response.TableOwner;
        game.RoomId = response.RoomId;
        if (const auto& run = Get<UserModel>().ActiveTournamentState(); run && run->RoomId == game.RoomId)
            game.GameType = ActiveGameModel::GameMode::Tournament;
        game.GameCost = table.BetChip;
        game.SafeChip = table.SafeChip;
        const std::int64_t dealerId = table.Dealer == 0 && owner ? owner->UserId : table.Dealer;
        if (const auto dealer = game.GetPlayerFromUserId(dealerId)) game.DealerPosition = dealer->Position;
        game.AmIInTable = true;
        game.IsPair = table.IsDouble;
        if (std::exchange(game.CurrentTableId, table.TableId) != table.TableId) game.LastWinnerUid = 0;
        game.IsGameActive = table.State == TableState::GAME_STARTED;
        game.SetGameState(game.IsGameActive ? ActiveGameModel::State::Playing : ActiveGameModel::State::Starting);
        game.AmITableOwner = owner && Get<UserModel>().IsMe(owner->UserId);
        game.MyPosition = response.Position;
    }

    void FillGame(ActiveGameModel& game, const GameInfo& info) {
        game.IsGameActive = true;
        if (info.TurnInfo) {
            const auto player = game.GetPlayerFromUserId(info.TurnInfo->CurrentPlayerUid);
            const int turn = player ? player->Position : game.CurrentPlayingPosition();
            game.SetCurrentPlayingPosition((turn + 3) % 4);    // who discarded last: that stack may be drawn from
            game.SetCurrentPlayingPosition(turn, SecondsHeldBack);
            game.TimeLeftTurnForReconnect = info.TurnInfo->RemainingTime;
        }
        game.TileIds = info.TileIds.value_or(GameInfo::Tiles()).TileList;
        game.StackTileIds = {};
        if (info.TileHistory) {
            const auto& history = info.TileHistory->TileList;
            std::copy_n(history.begin(), std::min(history.size(), game.StackTileIds.size()), game.StackTileIds.begin());
        }
        game.GameId = info.GameId;
        game.Trump = info.Indicator;
        game.PileCount = info.StackCount;
        if (!game.AmISpectator()) {
            game.IsReconnect = true;
            game.IsTrumpTurn = IsBeforeOwnFirstDiscard(game);
            game.SetSource("reconnect");
        }
        if (game.IsMyTurn()) game.AmIDraw = game.TileIds.size() == FullHand;
        for (const auto& player : game.GetPlayers())
            if (Get<UserModel>().IsMe(player->UserId)) game.AmIGoingDouble = player->IsGoingDouble;
    }

    // No message tells whether the player, who may have been away, has discarded in this game. In the first round the
    // stacks hold no more tiles than turns have passed since the dealer's.
    static bool IsBeforeOwnFirstDiscard(const ActiveGameModel& game) {
        const auto turnsBefore = [&](int seat) { return (seat - game.DealerPosition + 4) % 4; };
        int discarded = 0;
        for (int seat = 0; const std::vector<int>& stack : game.StackTileIds) {
            if (seat++ == game.MyPosition && !stack.empty()) return false;
            discarded += static_cast<int>(stack.size());
        }
        const int passed = turnsBefore(game.CurrentPlayingPosition());
        return discarded <= passed && passed <= turnsBefore(game.MyPosition);
    }

    static void SeatComputerPlayers(ActiveGameModel& game, const std::vector<GameInfo::UserPileInfo>& seats) {
        for (const int position : game.GetEmptyPositions()) {
            const std::int64_t uid = position < static_cast<int>(seats.size()) ? seats[position].UserId : 0;
            if (uid == 0) continue;
            const auto player = std::make_shared<TablePlayer>();
            player->UserId = uid;
            player->IsBot = true;
            player->Position = position;
            player->UserName = "Bilgisayar";
            game.GetPlayers().push_back(player);
        }
        game.SortPlayers();
    }
};

class PlayerJoinTableResponseCommand : public ResponseCommandFor<PlayerJoinTableResponse, ActiveGameModel, UserModel,
                                                                 IFacebookService, IGiftInfoProvider, ThemeModel>,
                                       public TimedResponseCommand {
    void ExecuteCommand(const PlayerJoinTableResponse& response) override {
        const auto& player = response.TablePlayer;
        if (!player) return;
        auto& game = Get<ActiveGameModel>();
        if (Get<UserModel>().IsMe(player->UserId)) {
            const bool changesSeat = !game.AmISpectator() && player->Position != game.MyPosition;
            if (game.IsGameActive && changesSeat)    // his tiles can't follow
                return game.OnForcedReconnect.Raise("PlayerJoinTable moves the player to another seat during a game");
            game.MyPosition = player->Position;
        }
        player->PpImageUrl = PlayerPicture(Get<IFacebookService>(), player->UserId);
        game.OnPlayerJoinToGame(
            player, AskForGift(Get<IGiftInfoProvider>(), Get<ThemeModel>(), player, /*isTold=*/true), SecondsHeldBack);
    }
};

}    // namespace

void RegisterJoinTableAnswers(ResponseCommandTables& table) {
    table.Common[ServerCommands::JoinTable] = MakeResponseCommand<JoinTableResponseCommand>;
    table.Common[ServerCommands::PlayerJoinTable] = MakeResponseCommand<PlayerJoinTableResponseCommand>;
}

}    // namespace Tessaro
