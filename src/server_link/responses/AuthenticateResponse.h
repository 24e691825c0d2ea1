#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "server_link/responses/FriendsData.h"
#include "server_link/responses/IResponse.h"
#include "server_link/responses/TournamentRecords.h"

namespace Tessaro {

class UserModel;
struct ResponseCommandTables;

struct RoomData {
    std::int64_t MinChips = 0, MaxCost = 0;
    std::string Name;
    int Id = 0;
    std::int64_t Users = 0, MinCost = 0;
    void Describe(engine::JsonFields& fields);
};

// All that a player finds on signing in.
struct AuthenticateResponse : IResponse {
    struct UserStats {
        int TrnJc = 0, TrnWc = 0;               // tournaments joined and won
        int TrnWcChip = 0, TrnWcDiamond = 0;    // won, by what they cost
        void CopyTo(TournamentStatsModel& model) const;
        void Describe(engine::JsonFields& fields);
    };
    struct UserData {
        std::int64_t Uid = 0;
        std::string Name;
        int Status = 0;    // a LoyaltyType
        bool StatusVisibility = false;
        std::optional<AuthenticateResponse::UserStats> UserStats;
        bool CrownVisibility = false;
        int Level = 0;
        std::int64_t Chips = 0, BingoCurrency = 0, Diamonds = 0;
        std::string LevelGroup;
        int Exp = 0;
        std::int64_t LastSeen = 0, CreateDate = 0;    // Unix milliseconds
        int GameCount = 0;
        std::string LeaderboardReward;

        void CopyProfileTo(UserModel& user) const;     // name, badges, and all balances but the chips
        void CopyStandingTo(UserModel& user) const;    // level, loyalty and the last visit
        void Describe(engine::JsonFields& fields);
    };
    struct LegalData {
        std::string Type;    // the name of a LegalStatus
        std::string TosLink, PpLink, HelpLink;
        bool TosUpdated = false, PpUpdated = false;
        void Describe(engine::JsonFields& fields);
    };

    std::optional<LegalData> Legal;
    std::optional<UserData> User;
    std::optional<std::vector<RoomData>> Rooms;
    std::optional<TournamentRoomInfo> TrnRoomInfo;
    std::optional<TournamentUserState> UserTrnState, UserExpiredTrnState;
    std::optional<std::vector<FriendsData>> Friends;
    void Describe(engine::JsonFields& fields);
};

void RegisterAuthenticateAnswer(ResponseCommandTables& table);

}    // namespace Tessaro
