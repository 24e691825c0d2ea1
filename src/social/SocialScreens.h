#pragma once

// What other screens open of the tournaments, the friends, the boards and the club, by these types.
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
    virtual void AnnouncePoints() = 0;    // it opens by itself when its turn comes, if there are any to announce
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
