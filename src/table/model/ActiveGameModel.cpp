#include "table/model/ActiveGameModel.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/device/crash_reports.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Exceptions.h"

namespace Tessaro {
namespace {

TablePlayerPtr Find(const std::vector<TablePlayerPtr>& players, const auto& matches) {
    const auto found = std::find_if(players.begin(), players.end(), matches);
    return found == players.end() ? nullptr : *found;
}

void RemoveFirst(std::vector<int>& tiles, int tileId) {
    if (const auto found = std::find(tiles.begin(), tiles.end(), tileId); found != tiles.end()) tiles.erase(found);
}

bool IsSeat(int position) { return position >= 0 && position < 4; }

}    // namespace

void ActiveGameModel::SetCurrentPlayingPosition(int position, double secondsAgo) {
    _previousPlayingPosition = _currentPlayingPosition;
    _currentPlayingPosition = position;
    _turnToldAt = engine::clock.RealTime() - secondsAgo;
}

double ActiveGameModel::SecondsSinceTurnWasTold() const { return engine::clock.RealTime() - _turnToldAt; }

void ActiveGameModel::SetGameState(State state) {
    _gameState = state;
    if (state == State::Starting) OnGameStarting.Raise();
    else if (state == State::Playing) OnGamePlaying.Raise();
    else if (state == State::Ending) OnGameEnd.Raise();
}

std::string ActiveGameModel::Source() const {
    return _source + ":" + std::to_string(GameCost) + ":" + std::to_string(SafeChip);
}

bool ActiveGameModel::IsBetAccepted() const {
    if (AmISpectator() || IsReconnect) return true;    // nothing to pay, or paid before
    bool isInvited = false;
    for (const auto& [inviter, bet, isPair] : _acceptedBets) {
        if (!IsPlayerStillInTable(std::to_string(inviter))) continue;
        if (GameCost <= bet && isPair.value_or(IsPair) == IsPair) return true;
        isInvited = true;
    }
    return !isInvited;
}

std::optional<std::string> ActiveGameModel::Chat() const {
    return OnChatRequested ? std::optional(OnChatRequested()) : std::nullopt;
}

TablePlayerPtr ActiveGameModel::GetPlayerFromUserId(const std::string& userId) const {
    const auto matches = [&](const TablePlayerPtr& player) { return std::to_string(player->UserId) == userId; };
    const auto seated = Find(_players, matches);
    return seated ? seated : Find(_spectators, matches);
}

TablePlayerPtr ActiveGameModel::GetPlayerFromPosition(int position) const {
    return Find(_players, [&](const TablePlayerPtr& player) { return player->Position == position; });
}

std::string ActiveGameModel::GetPlayerUidFromPos(int position) const {
    const auto player = GetPlayerFromPosition(position);
    return player ? std::to_string(player->UserId) : std::string();
}

std::vector<int> ActiveGameModel::GetEmptyPositions() const {
    std::vector<int> empty;
    for (int position = 0; position < 4; ++position)
        if (!GetPlayerFromPosition(position)) empty.push_back(position);
    return empty;
}

bool ActiveGameModel::BeginSeatRequest() {
    constexpr double longestWait = 10;
    const double now = engine::clock.RealTime();
    if (now < _seatAwaitedUntil) return false;
    _seatAwaitedUntil = now + longestWait;
    return true;
}

double ActiveGameModel::SecondsCountedDown() const {
    return IsFullTable() ? engine::clock.RealTime() - _countsDownFrom : 0;
}

void ActiveGameModel::NoteIfFull(double secondsAgo) {
    if (IsFullTable()) _countsDownFrom = std::max(_countsDownFrom, engine::clock.RealTime() - secondsAgo);
}

void ActiveGameModel::InitPlayers(std::vector<TablePlayerPtr> players, double secondsAgo) {
    _players = std::move(players);
    SortPlayers();
    NoteIfFull(secondsAgo);
}

void ActiveGameModel::InitSpectators(const std::vector<TablePlayerPtr>& spectators) {
    for (const auto& spectator : spectators) {
        spectator->Position = -1;
        _spectators.push_back(spectator);
    }
}

void ActiveGameModel::SortPlayers() {
    std::stable_sort(_players.begin(), _players.end(),
                     [](const TablePlayerPtr& a, const TablePlayerPtr& b) { return a->Position < b->Position; });
}

void ActiveGameModel::OnPlayerJoinToGame(const TablePlayerPtr& player, const GiftTask& giftTask, double secondsAgo) {
    if (player->Position >= 0 && !GetPlayerFromPosition(player->Position)) {
        std::erase_if(_spectators,
                      [&](const TablePlayerPtr& spectator) { return spectator->UserId == player->UserId; });
        _players.push_back(player);
        NoteIfFull(secondsAgo);
    } else if (player->IsSpectator()) {
        _spectators.push_back(player);
        OnSpectatorJoined.Raise(player);
        return;
    }
    SortPlayers();
    OnPlayerJoined.Raise(player);
    OnPlayerWithGiftJoined.Raise(player, giftTask);
    if (!IsGameActive) InvokeCanStartAction();
}

void ActiveGameModel::OnPlayerLeftFromGame(UserId uid) {
    const TablePlayerPtr player = GetPlayerFromUserId(uid);
    if (!player) return;
    if (player->Position < 0) {
        std::erase(_spectators, player);
        OnSpectatorLeft.Raise(player);
        return;
    }
    std::erase(_players, player);
    SortPlayers();
    OnPlayerLeft.Raise(player);
    if (!IsGameActive && player->Position != MyPosition) InvokeCanStartAction();
}

void ActiveGameModel::InvokeCanStartAction() {
    if (_gameState == State::Starting) OnPlayersChange.Raise(!IsGameActive && !AmISpectator() && IsFullTable());
}

void ActiveGameModel::BeginGame(const GameDeal& deal, double secondsAgo) {
    AmIGoingDouble = IsReconnect = false;
    IsGameActive = IsTrumpTurn = true;
    StackTileIds = {};
    GameId = deal.GameId;
    SafeChip = deal.SafeChip;
    Trump = deal.Trump;
    PileCount = deal.PileCount;
    if (deal.Dealer != 0)
        if (const auto dealer = GetPlayerFromUserId(deal.Dealer)) DealerPosition = dealer->Position;
    SetCurrentPlayingPosition(DealerPosition, secondsAgo);    // he has 15 tiles and discards first
    AmIDraw = DealerPosition == MyPosition;
    if (deal.TileIds) TileIds = *deal.TileIds;
    SetGameState(State::Playing);
    GameStartAction();
}

void ActiveGameModel::EndGame(UserId winner, const std::vector<TablePlayerPtr>& players, const WinnerData& data) {
    constexpr double toSeeTheWinner = 4;    // seconds that the winner's popup counts more than StartGamePopup
    _countsDownFrom = engine::clock.RealTime() + toSeeTheWinner;
    for (const auto& seated : _players)
        for (const auto& player : players)
            if (player->UserId == seated->UserId) {
                seated->Chips = player->Chips;
                seated->Experience = player->Experience;
                seated->Level = player->Level;
            }
    LastWinnerUid = winner;
    if (winner != 0)
        if (const auto found = GetPlayerFromUserId(winner)) LastWinnerName = found->UserName;
    if (GameType != GameMode::Tournament)
        std::erase_if(_players, [](const TablePlayerPtr& player) { return player->IsBot; });
    SafeChip = data.IsWinSafe ? 0 : data.SafeAmount;
    IsGameActive = IsReconnect = false;
    LastEndGameData = std::make_shared<WinnerData>(data);
    SetGameState(State::Ending);
}

void ActiveGameModel::PickTile(bool isFromPool, int tileId, UserId userId, bool isAutoMove) {
    if (_gameState != State::Playing) return OnForcedReconnect.Raise("PickTile came while no game was on");
    if (!isFromPool && IsSeat(_previousPlayingPosition))
        if (auto& stack = StackTileIds[static_cast<std::size_t>(_previousPlayingPosition)]; !stack.empty())
            stack.pop_back();
    const auto me = GetMyTablePlayer();
    if (me && me->UserId == userId && tileId >= 0) TileIds.push_back(tileId);
    OnPickTile.Raise(isFromPool, tileId, userId, isAutoMove);
}

void ActiveGameModel::ThrowTile(int tileId, UserId nextUserId, bool isAutoMove, double secondsAgo) {
    if (_gameState != State::Playing) {
        engine::crashReports->RecordException(std::make_exception_ptr(GameStartNotReceivedException()));
        return OnForcedReconnect.Raise("ThrowTile came while no game was on");
    }
    Logger::Info("ThrowTile {0} = {1} = {2} = {3}", tileId, nextUserId, MyPosition, _currentPlayingPosition);
    if (IsMyTurn() && GetMyTablePlayer()) RemoveFirst(TileIds, tileId);
    if (IsSeat(_currentPlayingPosition))
        StackTileIds[static_cast<std::size_t>(_currentPlayingPosition)].push_back(tileId);

    const auto next = GetPlayerFromUserId(nextUserId);
    SetCurrentPlayingPosition(next ? next->Position : (_currentPlayingPosition + 1) % 4, secondsAgo);
    OnThrowTile.Raise(tileId, nextUserId, isAutoMove);
    if (PileCount == 0) OnGameDraw.Raise();
    else if (next) OnTurnChanged.Raise(std::to_string(nextUserId));
    else OnForcedReconnect.Raise(engine::Format("ThrowTile gives the turn to {0}, who has no seat", nextUserId));
}

void ActiveGameModel::IllegalStateError() {
    IsReconnect = true;
    OnIllegalState.Raise();
}

void ActiveGameModel::GoToDouble(const std::string& userId) {
    const auto player = GetPlayerFromUserId(userId);
    OnGoingDouble.Raise(player && player->Position == MyPosition, userId);
}

void ActiveGameModel::Reset() {
    GameId = 0;
    AmIInTable = IsGameActive = IsLeaving = IsReconnect = IsRematch = AmIGoingDouble = AmITableOwner = false;
    _seatAwaitedUntil = _countsDownFrom = 0;
    _gameState = State::Starting;
    _players.clear();
    _spectators.clear();
    MyPosition = -1;
    Trump = PileCount = TimeLeftTurnForReconnect = 0;
    GameType = GameMode::Default;
    SetCurrentPlayingPosition(0);
    GameCost = SafeChip = 0;
    std::fill(TileIds.begin(), TileIds.end(), 0);
    for (auto& stack : StackTileIds) std::fill(stack.begin(), stack.end(), 0);
}

void ActiveGameModel::Clear() {
    Reset();
    MyPosition = 0;    // as before the first table
    KickReason = KickReason::None;
    LastEndGameData.reset();
    LastWinnerName.clear();
    LastWinnerUid = 0;
    _source.clear();
    _acceptedBets.clear();
}

}    // namespace Tessaro
