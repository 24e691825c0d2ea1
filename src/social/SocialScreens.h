#pragma once

// The screens of friends, leaderboards, club and tournaments, which others open by these types.
namespace Tessaro {

struct IFriendsController {
    virtual ~IFriendsController() = default;
};
struct ILeaderboardController {    // the top 25 and the daily board
    virtual ~ILeaderboardController() = default;
};
struct ILoyaltyEndMonthController {
    virtual ~ILoyaltyEndMonthController() = default;
};
struct ILoyaltyLevelUpController {
    virtual ~ILoyaltyLevelUpController() = default;
};
struct ILoyaltyMainController {
    virtual ~ILoyaltyMainController() = default;
    virtual void AnnouncePoints() = 0;    // the club opens by itself at its turn, if it has points to announce
};
struct ILoyaltyWelcomeController {
    virtual ~ILoyaltyWelcomeController() = default;
};
struct ITop100Controller {    // the weekly boards
    virtual ~ITop100Controller() = default;
};
struct ITop100LeaderboardWinnersController {
    virtual ~ITop100LeaderboardWinnersController() = default;
};
struct ITournamentInfoController {
    virtual ~ITournamentInfoController() = default;
};
struct ITournamentLobbyController {
    virtual ~ITournamentLobbyController() = default;
};
struct ITournamentLoseController {
    virtual ~ITournamentLoseController() = default;
};
struct ITournamentMatchMakeController {
    virtual ~ITournamentMatchMakeController() = default;
};
struct ITournamentOfferController {
    virtual ~ITournamentOfferController() = default;
};
struct ITournamentWinController {
    virtual ~ITournamentWinController() = default;
};

}    // namespace Tessaro
