#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/async/task.h"
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"
#include "table/model/TablePlayer.h"
#include "table/rules/Tile.h"

namespace Tessaro {

struct ChatMessageModel;

// Why the server sent the player back to the room.
enum class KickReason { None = -1, ThreeAutoPlay = 0, NotEnoughChip = 1 };

// How a game ended.
struct WinnerData {
    const std::vector<std::vector<int>> WinnerTileIds;    // the hand, set by set
    const std::vector<TablePlayerPtr> Winners;
    const int LastThrownTile;
    const bool IsWinSafe;    // the pot was won, too
    const std::int64_t WinAmount, SafeAmount;
};

// A deal, as the server tells of it.
struct GameDeal {
    std::int64_t GameId = 0, SafeChip = 0;
    int Trump = 0, PileCount = 0;
    std::int64_t Dealer = 0;                      // user id; 0: the dealer stays the same
    std::optional<std::vector<int>> TileIds{};    // the player's hand; none for a spectator
};

// The table that the player sits at or watches; the program has only one. Answers of the server change it, and whoever
// shows it listens to its events.
class ActiveGameModel : public IClearable {
public:
    enum class State { Starting = 0, Playing = 1, Ending = 2 };
    enum class GameMode { Default = 0, Tournament = 1 };
    using UserId = std::int64_t;
    using GiftTask = std::optional<engine::Task<std::shared_ptr<Gift>>>;

    engine::Event<> GameStart;
    engine::Event<UserId, std::int64_t> ChipUpdate;           // who, and the new balance
    engine::Event<const std::string&> OnTurnChanged;          // whose turn begins
    engine::Event<bool, const std::string&> OnGoingDouble;    // is it me, and who
    engine::Event<int, UserId, bool> OnThrowTile;             // tile, next player, the server moved
    engine::Event<bool, int, UserId, bool> OnPickTile;        // from the pile, tile or -1, who, the server moved
    engine::Event<> OnIllegalState;                           // rebuild what is shown from the model
    engine::Event<> OnLeavePressed;                           // on a panel between two games
    engine::Event<const std::string&> OnForcedReconnect;      // the model has lost track, and why
    engine::Event<const std::shared_ptr<ChatMessageModel>&, const std::function<void()>&> OnShowChatBubble;
    engine::Event<const TablePlayerPtr&> OnPlayerJoined;
    engine::Event<const TablePlayerPtr&, const GiftTask&> OnPlayerWithGiftJoined;
    engine::Event<> OnJoinTable;
    engine::Event<int> OnJoinTableError;
    engine::Event<const TablePlayerPtr&> OnPlayerLeft, OnSpectatorJoined, OnSpectatorLeft;
    engine::Event<bool> OnPlayersChange;    // can the game start
    engine::Event<> OnReturnToRoom;
    engine::Event<> OnGameDraw;                                  // no tile is left in the pile
    engine::Event<> OnGameEnd, OnGameStarting, OnGamePlaying;    // raised even if the phase stays the same
    engine::Event<int> OnTrumpShowed;                            // the seat that showed the indicator
    engine::Event<int> OnSitTable;                               // 0: seated
    engine::Event<const std::vector<TilePtr>&> OnShowGoingDoublePopup;
    engine::Event<> OnPrepareRackWhenReconnect;
    engine::Event<const TablePlayerPtr&, const TablePlayerPtr&, const std::string&> OnGiftSent;    // from, to, picture
    engine::Event<> OnGiftSentError;
    engine::Event<> OnLeaveRoom;
    engine::Event<int> OnCreateTable;

    std::function<std::string()> OnChatRequested;    // returns the text of the chat

    Tessaro::KickReason KickReason = Tessaro::KickReason::None;
    std::shared_ptr<const WinnerData> LastEndGameData;
    std::string LastWinnerName;
    UserId LastWinnerUid = 0;    // 0: nobody won
    bool IsPair = false;         // two teams of two play
    bool IsRematch = false;
    bool AmIInTable = false;
    bool IsGameActive = false;    // from the deal to the end of the game
    bool IsLeaving = false;       // in the middle of a game, until the server lets go
    bool IsReconnect = false;     // the table is rebuilt from this model
    std::vector<int> TileIds;     // the own hand
    std::int64_t GameId = 0;
    std::array<std::vector<int>, 4> StackTileIds;    // by the seat that discards there, oldest first
    int PileCount = 0;
    int TimeLeftTurnForReconnect = 0;    // seconds, as of the server's message
    int RoomId = 0;
    std::int64_t CurrentTableId = 0;
    GameMode GameType = GameMode::Default;
    bool AmIGoingDouble = false;
    int Trump = 0;    // the indicator
    int DealerPosition = 0;
    std::int64_t GameCost = 0, SafeChip = 0;    // bet and pot
    int MyPosition = 0;                         // the own seat; below 0 for who only watches
    bool AmITableOwner = false;
    bool IsTrumpTurn = false;                 // the player may still show the indicator
    bool AmIDraw = false;                     // it is my turn, and I hold 15 tiles
    std::optional<std::string> SeatLostBy;    // user id of who lost the line in a running game, until told or reseated

    int CurrentPlayingPosition() const { return _currentPlayingPosition; }
    void SetCurrentPlayingPosition(int position, double secondsAgo = 0);    // since the server's message
    double SecondsSinceTurnWasTold() const;
    int PreviousPlayingPosition() const { return _previousPlayingPosition; }
    State GameState() const { return _gameState; }
    void SetGameState(State state);
    std::string Source() const;    // how the player came here, for analytics, with bet and pot
    const std::string& SourceValue() const { return _source; }
    void SetSource(std::string source) { _source = std::move(source); }

    // Who accepts an invitation is seated wherever the inviter is by then, maybe for a higher bet than the
    // invitation's, or in the other kind of game. Each such request is noted, as the server answers them in order.
    void AcceptBet(UserId inviter, std::int64_t bet, std::optional<bool> isPair = {}) {    // null: either kind
        _acceptedBets.push_back({inviter, bet, isPair});
    }
    bool IsBetAccepted() const;                           // always true at a table that the player has chosen himself
    bool CanPayAcceptedBet(std::int64_t chips) const {    // of the request that is answered; false without one
        return !_acceptedBets.empty() && _acceptedBets.front().Bet <= chips;
    }
    bool HasAcceptedBet() const { return !_acceptedBets.empty(); }
    void ForgetAcceptedBets() { _acceptedBets.clear(); }

    bool IsMyTurn() const { return MyPosition == _currentPlayingPosition; }
    bool AmISpectator() const { return MyPosition < 0; }
    bool IsReconnectAndGameActive() const { return IsReconnect && IsGameActive; }
    bool IsFullTable() const { return _players.size() == 4; }
    double SecondsCountedDown() const;    // since the full table waits for the deal; below 0 right after a game
    std::int64_t JackpotFee() const { return GameCost / 2; }
    std::optional<std::string> Chat() const;
    std::vector<TablePlayerPtr>& GetPlayers() { return _players; }    // by seat
    const std::vector<TablePlayerPtr>& GetPlayers() const { return _players; }
    std::vector<TablePlayerPtr>& GetSpectators() { return _spectators; }

    // Null when there is no such player.
    TablePlayerPtr GetPlayerFromUserId(const std::string& userId) const;
    TablePlayerPtr GetPlayerFromUserId(UserId userId) const { return GetPlayerFromUserId(std::to_string(userId)); }
    TablePlayerPtr GetPlayerFromPosition(int position) const;
    TablePlayerPtr GetMyTablePlayer() const { return GetPlayerFromPosition(MyPosition); }
    bool IsPlayerStillInTable(const std::string& uid) const { return GetPlayerFromUserId(uid) != nullptr; }
    std::string GetPlayerUidFromPos(int position) const;
    std::vector<int> GetEmptyPositions() const;

    bool BeginSeatRequest();    // false while the last one awaits its answer, for 10 s at most
    void InitPlayers(std::vector<TablePlayerPtr> players, double secondsAgo = 0);    // since the server's message
    void InitSpectators(const std::vector<TablePlayerPtr>& spectators);
    void SortPlayers();
    void OnPlayerJoinToGame(const TablePlayerPtr& player, const GiftTask& giftTask = {}, double secondsAgo = 0);
    void OnPlayerLeftFromGame(UserId uid);
    void BeginGame(const GameDeal& deal, double secondsAgo = 0);    // since the server's message
    // `players` have the new chips, experience and level.
    void EndGame(UserId winner, const std::vector<TablePlayerPtr>& players, const WinnerData& data);
    void PickTile(bool isFromPool, int tileId, UserId userId, bool isAutoMove = false);
    void ThrowTile(int tileId, UserId nextUserId, bool isAutoMove = false, double secondsAgo = 0);
    void IllegalStateError();
    void Reset();             // raises no events
    void Clear() override;    // also KickReason, but not SeatLostBy
    void InvokeCanStartAction();

    void GameStartAction() { GameStart.Raise(); }
    void ChipUpdateAction(UserId userId, std::int64_t newChip) { ChipUpdate.Raise(userId, newChip); }
    void TrumpShowed(int position) { OnTrumpShowed.Raise(position); }
    void GoToDouble(const std::string& userId);
    void SendGift(const TablePlayerPtr& sender, const TablePlayerPtr& receiver, const std::string& giftImage) {
        OnGiftSent.Raise(sender, receiver, giftImage);
    }
    void SendGiftError() { OnGiftSentError.Raise(); }
    void ReturnToRoom() { OnReturnToRoom.Raise(); }
    void SitTable(int errorCode) {
        _seatAwaitedUntil = 0;
        OnSitTable.Raise(errorCode);
    }
    void LeaveRoom() { OnLeaveRoom.Raise(); }
    void JoinTable() {
        SeatLostBy.reset();
        OnJoinTable.Raise();
        ForgetAcceptedBets();
    }
    void JoinTableError(int errorCode) {
        _seatAwaitedUntil = 0;
        SeatLostBy.reset();
        OnJoinTableError.Raise(errorCode);
        if (!_acceptedBets.empty()) _acceptedBets.erase(_acceptedBets.begin());    // the server answers in order
    }
    void CreateTable(int errorCode) { OnCreateTable.Raise(errorCode); }
    void ShowChatBubble(const std::shared_ptr<ChatMessageModel>& message,
                        const std::function<void()>& callback = nullptr) {
        OnShowChatBubble.Raise(message, callback);
    }
    void PrepareRackWhenReconnect() { OnPrepareRackWhenReconnect.Raise(); }
    void ShowGoingDoublePopup(const std::vector<TilePtr>& tiles) { OnShowGoingDoublePopup.Raise(tiles); }

private:
    struct AcceptedBet {
        UserId Inviter;
        std::int64_t Bet;
        std::optional<bool> IsPair;
    };
    void NoteIfFull(double secondsAgo);

    std::vector<TablePlayerPtr> _players, _spectators;
    int _currentPlayingPosition = 0, _previousPlayingPosition = 0;
    double _turnToldAt = 0, _seatAwaitedUntil = 0, _countsDownFrom = 0;    // in real time
    State _gameState = State::Starting;
    std::string _source;
    std::vector<AcceptedBet> _acceptedBets;    // of requests that are not answered yet
};

}    // namespace Tessaro
