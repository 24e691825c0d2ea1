#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "engine/json/json_types.h"
#include "shell/contexts/ContextType.h"
#include "shell/locator/IServiceLocator.h"
#include "social/models/TournamentUserModel.h"

namespace Tessaro {

enum class LastGameStatus { None = 0, Won = 1, Lost = 2 };

// Why a balance changed, as the server numbers it.
enum class EventType {
    Unknown = -999999999,
    SendGift = 1,
    JoinGameBet = 2,
    GameWin = 3,
    GameWinSecond = 4,
    DailyBonus = 5,
    AchievementReward = 15,
    GETDurationBonus = 16,
    LevelChange = 17,
    Dealer = 18,
    WinSafe = 19,
    TileOver = 20
};

// The player who is signed in. Texts that nobody has set are empty.
class UserModel : public IClearable {
public:
    std::string Username;
    std::string LeaderboardReward;
    std::int64_t Diamonds = 0;
    std::string UserId;                                  // decimal: above 0 with a Facebook account, below for a guest
    std::string FirstName, Email, LastName, Currency;    // of the Facebook profile
    std::int64_t Chips = 0;
    bool CrownVisibility = false;
    std::int64_t BingoCurrency = 0;
    int Loyalty = 0;    // a LoyaltyType
    std::int64_t LastSeen = 0;
    int Level = 0;
    bool StatusVisibility = false;
    std::string LevelName;
    int Exp = 0;
    Tessaro::LastGameStatus LastGameStatus = Tessaro::LastGameStatus::None;
    bool WasLastGameInTournament = false;    // the game that LastGameStatus is about
    std::string AvatarUrl128Px;
    int GameCount = 0;
    engine::DateTime CreateDate;
    std::string Source = "intro";     // where the login was started: "settings", "friends_list", "reconnect"
    std::string PreviousLoginType;    // "guest:" or "facebook:" and the user's id
    std::shared_ptr<TournamentUserModel> ExpiredTournamentState;
    std::shared_ptr<Tessaro::TournamentStatsModel> TournamentStats;
    ContextType PrevContext{}, CurrentContext{};
    bool IsRateUsActive = false;
    bool IsTakenOver = false;    // another client has taken over the account, until a reconnect

    engine::Event<> OnSecondClient;
    engine::Event<std::optional<int>> OnAuthResult;    // 0: success; null: the answer can't be read
    engine::Event<> OnUserInfoChanged;
    engine::Event<> OnAuthenticated;
    engine::Event<int, std::int64_t> LevelUp;                                  // new level, prize
    engine::Event<std::int64_t, EventType> OnChipChanged, OnDiamondChanged;    // by how much
    engine::Event<> OnActiveTournamentStateSet, OnTournamentRunEnded;

    void UpdateChip(std::int64_t added, EventType updateReason);
    void UpdateDiamond(std::int64_t balance, EventType updateReason);
    void OnLevelUp(int newLevel, std::int64_t prize) { LevelUp.Raise(newLevel, prize); }
    void AuthResult(std::optional<int> errorCode) { OnAuthResult.Raise(errorCode); }
    void AuthSuccess() { OnAuthenticated.Raise(); }
    void UserInfoChanged() { OnUserInfoChanged.Raise(); }
    void SecondClient() {
        IsTakenOver = true;
        OnSecondClient.Raise();
    }

    // Null outside a tournament run.
    const std::shared_ptr<TournamentUserModel>& ActiveTournamentState() const { return _activeTournamentState; }
    void SetActiveTournamentState(std::shared_ptr<TournamentUserModel> state);

    bool IsMe(std::int64_t userId) const { return std::to_string(userId) == UserId; }
    // A login sets UserId before the backend has accepted the player.
    bool IsSignedIn() const { return CurrentContext != ContextType::Login; }
    bool IsSignedIn(const std::string& userId) const { return IsSignedIn() && UserId == userId; }
    bool IsFacebookUser() const;
    std::string Genus() const { return GenusByAddingChip(0); }    // the player in short, for analytics
    std::string GenusByAddingChip(std::int64_t addedChip) const;
    engine::JsonMap<std::string> AsVariables() const;
    std::string SessionId() const;
    void Clear() override;

private:
    std::shared_ptr<TournamentUserModel> _activeTournamentState;
};

}    // namespace Tessaro
