#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "server_link/responses/MembershipResponses.h"
#include "server_link/responses/PlayerPicture.h"
#include "server_link/responses/TableResponseCommand.h"
#include "shell/screens/ThemeModel.h"
#include "social/gifts/IGiftInfoProvider.h"
#include "store/models/TimeBonusModel.h"

namespace Tessaro {
namespace {

using GiftTask = ActiveGameModel::GiftTask;

engine::Task<std::shared_ptr<Gift>> PutBefore(TablePlayerPtr player, engine::Task<Gift> request, bool isTold) {
    const Gift known = co_await request;
    const auto gift = std::make_shared<Gift>(known);
    if (isTold) player->SetCurrentGift(gift);
    else player->CurrentGift = gift;
    co_return gift;
}

// Base of those that bring somebody to the table, with a gift: the own one, or one of the season.
template <class T>
class PlayersResponseCommand : public TableResponseCommand<T> {
public:
    explicit PlayersResponseCommand(IServiceLocator& locator)
        : TableResponseCommand<T>(locator)
        , _giftInfoProvider(locator.Get<IGiftInfoProvider>())
        , _facebookService(locator.Get<IFacebookService>())
        , _themeModel(locator.Get<ThemeModel>())
        , _userModel(locator.Get<UserModel>()) {}

protected:
    GiftTask AskForGift(const TablePlayerPtr& player, bool isTold) const {
        const ThemeType theme = _themeModel->ActiveTheme();
        if (player->GiftId != 0) return PutBefore(player, _giftInfoProvider->GetGift(player->GiftId), isTold);
        if (theme == ThemeType::Ramazan || theme == ThemeType::WinterTheme)
            return PutBefore(player, _giftInfoProvider->GetRandomGiftByTheme(theme), isTold);
        return {};
    }
    bool IsMe(const TablePlayerPtr& player) const {
        return player && std::to_string(player->UserId) == _userModel->UserId;
    }

    const std::shared_ptr<IGiftInfoProvider> _giftInfoProvider;
    const std::shared_ptr<IFacebookService> _facebookService;
    const std::shared_ptr<ThemeModel> _themeModel;
    const std::shared_ptr<UserModel> _userModel;
};

class JoinTableResponseCommand : public PlayersResponseCommand<JoinTableResponse> {
public:
    explicit JoinTableResponseCommand(IServiceLocator& locator)
        : PlayersResponseCommand(locator), _timeBonusModel(locator.Get<TimeBonusModel>()) {}

private:
    void ExecuteCommand(const JoinTableResponse& response) override {
        if (response.ErrorCode != Success) return _activeGameModel->JoinTableError(response.ErrorCode);
        if (response.TimeBonusData) FillTimeBonus(*response.TimeBonusData);
        FillPlayers(response);
        FillTable(response);
        if (response.Game) FillGame(*response.Game, response.RoomId);
        _activeGameModel->JoinTable();
    }

    void FillTimeBonus(const TimeBonusData& data) {
        TimeBonusModel& bonus = *_timeBonusModel;
        if (data.BonusType < 0 || data.BonusType > static_cast<int>(bonus.TimeList().size())) return;
        bonus.IsCompleted = data.BonusType == 0;
        bonus.CurrentStage = data.BonusType - 1;
        if (bonus.IsCompleted) return;
        bonus.RemainingTime = static_cast<int>(data.RemainingTimeToCollect / 1000);
        bonus.PassedTime = bonus.TimeList()[bonus.CurrentStage] - bonus.RemainingTime;
        bonus.CanClaim = data.IsReadyToCollect;
    }

    void FillPlayers(const JoinTableResponse& response) {
        auto players = response.TablePlayers, spectators = response.TableSpectators;
        std::erase(players, nullptr);
        std::erase(spectators, nullptr);
        for (const auto& spectator : spectators)
            spectator->PpImageUrl = PlayerPicture(*_facebookService, spectator->UserId);
        for (const auto& player : players) (void)AskForGift(player, false);
        ActiveGameModel& game = *_activeGameModel;
        game.GameType = ActiveGameModel::GameMode::Default;    // nobody resets the model after a tournament
        game.GetSpectators().clear();
        game.InitPlayers(players);
        game.InitSpectators(spectators);
    }

    void FillTable(const JoinTableResponse& response) {
        ActiveGameModel& game = *_activeGameModel;
        const TableInfo& table = response.TableInfo;
        const auto& owner = response.TableOwner;
        game.RoomId = response.RoomId;
        game.GameCost = table.BetChip;
        game.SafeChip = table.SafeChip;
        const std::int64_t dealerId = table.Dealer == 0 && owner ? owner->UserId : table.Dealer;
        if (const auto dealer = game.GetPlayerFromUserId(dealerId)) game.DealerPosition = dealer->Position;
        game.AmIInTable = true;
        game.IsPair = table.IsDouble;
        game.CurrentTableId = table.TableId;
        game.IsGameActive = table.State == TableState::GAME_STARTED;
        game.SetGameState(game.IsGameActive ? ActiveGameModel::State::Playing : ActiveGameModel::State::Starting);
        game.AmITableOwner = IsMe(owner);
        game.MyPosition = response.Position;
    }

    void FillGame(const GameInfo& info, int roomId) {
        ActiveGameModel& game = *_activeGameModel;
        if (const auto& tournament = _userModel->ActiveTournamentState(); tournament && tournament->RoomId == roomId)
            game.GameType = ActiveGameModel::GameMode::Tournament;
        game.IsGameActive = true;
        if (info.TurnInfo) {
            if (const auto player = game.GetPlayerFromUserId(info.TurnInfo->CurrentPlayerUid))
                game.SetCurrentPlayingPosition(player->Position);
            game.TimeLeftTurnForReconnect = info.TurnInfo->RemainingTime;
        }
        game.TileIds = info.TileIds.value_or(GameInfo::Tiles()).TileList;
        if (info.TileHistory) {
            const auto& history = info.TileHistory->TileList;
            std::copy_n(history.begin(), std::min(history.size(), game.StackTileIds.size()), game.StackTileIds.begin());
        }
        game.GameId = info.GameId;
        game.Trump = info.Indicator;
        game.PileCount = info.StackCount;
        if (!game.AmISpectator()) {
            game.IsReconnect = true;
            game.SetSource("reconnect");
        }
        if (game.IsMyTurn()) game.AmIDraw = game.TileIds.size() == 15;
        for (const auto& player : game.GetPlayers())
            if (IsMe(player)) game.AmIGoingDouble = player->IsGoingDouble;
        SeatComputerPlayers(info.UserPileCounts);
    }

    void SeatComputerPlayers(const std::vector<GameInfo::UserPileInfo>& seats) {
        for (const int position : _activeGameModel->GetEmptyPositions()) {
            const std::int64_t uid = position < static_cast<int>(seats.size()) ? seats[position].UserId : 0;
            if (uid == 0) continue;
            const auto player = std::make_shared<TablePlayer>();
            player->UserId = uid;
            player->IsBot = true;
            player->Position = position;
            player->UserName = "Bilgisayar";
            _activeGameModel->GetPlayers().push_back(player);
        }
        _activeGameModel->SortPlayers();
    }

    const std::shared_ptr<TimeBonusModel> _timeBonusModel;
};

class PlayerJoinTableResponseCommand : public PlayersResponseCommand<PlayerJoinTableResponse> {
public:
    using PlayersResponseCommand::PlayersResponseCommand;

private:
    void ExecuteCommand(const PlayerJoinTableResponse& response) override {
        const auto& player = response.TablePlayer;
        if (!player) return;
        if (IsMe(player)) _activeGameModel->MyPosition = player->Position;
        player->PpImageUrl = PlayerPicture(*_facebookService, player->UserId);
        _activeGameModel->OnPlayerJoinToGame(player, AskForGift(player, true));
    }
};

}  // namespace

void RegisterJoinTableAnswers(ResponseCommandTables& table) {
    table.Common[ServerCommands::JoinTable] = MakeResponseCommand<JoinTableResponseCommand>;
    table.Common[ServerCommands::PlayerJoinTable] = MakeResponseCommand<PlayerJoinTableResponseCommand>;
}

}  // namespace Tessaro
