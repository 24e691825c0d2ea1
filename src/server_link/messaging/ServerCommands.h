#pragma once

namespace Tessaro {

// What a message to or from the game server is: its "command" member.
struct ServerCommands {
    static constexpr int Empty = 0, Authenticate = 1000, WeeklyLeaderboard = 1050, PreviousWeekLeaderboard = 1060,
                         JoinRoom = 1001, GetRooms = 1016, UserInfoChanged = 1020, RefreshChips = 1021,
                         QuickPlay = 1022, ServerConfig = 1045, JoinFriendGame = 2012, FriendStatus = 3005, Ping = 3010,
                         Legal = 9000, LeaveRoom = 1002, CreateTable = 2000, JoinTable = 2001, TableList = 1005,
                         ReturnToRoom = 2002, PlayerJoinTable = 2009, PlayerLeftTable = 2008, ChatMessage = 1011,
                         GameStart = 4000, PickTile = 4002, ThrowTile = 4008, GoToDouble = 2013, GameEnd = 2007,
                         GameOver = 4010, Trump = 2014, TrumpByOthers = 1989, BotUser = 1986, BanNotification = 1984,
                         ServerUpdate = 1983, ChipUpdate = 1988, DiamondUpdate = 1996, SitTable = 2010,
                         UserProfile = 1100, WinAchievement = 1991, BlockUser = 1102, AddFriend = 3006,
                         RemoveFriend = 3007, FriendReply = 3008, SendGift = 2011, SecondClient = 1990,
                         SetSettings = 1042, GetSettings = 1043, InviteGetUsers = 2004, InvitePlayer = 2005,
                         InvitePlayerMultiple = 2006, TimeBonusClaim = 6969, MobileMessage = 1985,
                         TournamentJoin = 5000, TournamentMatchMake = 5001, TournamentCancelMatchMake = 5002,
                         TournamentOffer = 5003, TournamentOfferUserReaction = 5004, TournamentUpdateState = 5005,
                         TournamentClaimPrize = 5007, TournamentMatchFound = 5008, TournamentNotification = 5010;
};

struct ServerError {
    static constexpr int Ok = 0, NotEnoughCoins = 1, BlockUserNotAllowThisOperation = -25;
};

}    // namespace Tessaro
