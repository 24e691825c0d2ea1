#pragma once

namespace Tessaro {

// The "command" member of messages to and from the game server.
struct ServerCommands {
    enum : int {
        Empty = 0,
        Authenticate = 1000,
        JoinRoom = 1001,
        LeaveRoom = 1002,
        TableList = 1005,
        ChatMessage = 1011,
        GetRooms = 1016,
        UserInfoChanged = 1020,
        RefreshChips = 1021,
        QuickPlay = 1022,
        SetSettings = 1042,
        GetSettings = 1043,
        ServerConfig = 1045,
        WeeklyLeaderboard = 1050,
        PreviousWeekLeaderboard = 1060,
        UserProfile = 1100,
        BlockUser = 1102,
        ServerUpdate = 1983,
        BanNotification = 1984,
        MobileMessage = 1985,
        BotUser = 1986,
        ChipUpdate = 1988,
        TrumpByOthers = 1989,
        SecondClient = 1990,
        WinAchievement = 1991,
        DiamondUpdate = 1996,
        CreateTable = 2000,
        JoinTable = 2001,
        ReturnToRoom = 2002,
        InviteGetUsers = 2004,
        InvitePlayer = 2005,
        InvitePlayerMultiple = 2006,
        GameEnd = 2007,
        PlayerLeftTable = 2008,
        PlayerJoinTable = 2009,
        SitTable = 2010,
        SendGift = 2011,
        JoinFriendGame = 2012,
        GoToDouble = 2013,
        Trump = 2014,
        FriendStatus = 3005,
        AddFriend = 3006,
        RemoveFriend = 3007,
        FriendReply = 3008,
        Ping = 3010,
        GameStart = 4000,
        PickTile = 4002,
        ThrowTile = 4008,
        GameOver = 4010,
        TournamentJoin = 5000,
        TournamentMatchMake = 5001,
        TournamentCancelMatchMake = 5002,
        TournamentOffer = 5003,
        TournamentOfferUserReaction = 5004,
        TournamentUpdateState = 5005,
        TournamentClaimPrize = 5007,
        TournamentMatchFound = 5008,
        TournamentNotification = 5010,
        TimeBonusClaim = 6969,
        Legal = 9000,
    };
};

struct ServerError {
    static constexpr int Ok = 0, NotEnoughCoins = 1, BlockUserNotAllowThisOperation = -25;
};

}    // namespace Tessaro
