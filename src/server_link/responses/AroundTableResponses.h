#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "server_link/responses/AuthenticateResponse.h"
#include "table/model/TablePlayer.h"

// What goes on at a table beside the game.
namespace Tessaro {

class NoEmptySafe;

struct ChatMessageResponse : IResponse {
    std::string Message;
    TablePlayerPtr TablePlayer;    // who says it
    void Describe(engine::JsonFields& fields);
};

struct SendGiftResponse : IResponse {
    int GiftId = 0;
    std::string SenderUid;
    std::vector<std::string> ReceiversUid;
    void Describe(engine::JsonFields& fields);
};

// Who can be asked to the table.
struct InviteGetUsersResponse : IResponse {
    std::optional<std::vector<AuthenticateResponse::UserData>> Users;
    void Describe(engine::JsonFields& fields);
};

struct WinAchievementResponse : IResponse {
    struct WinAchievement {
        int Id = 0;
        std::int64_t Chip = 0;    // the reward
        void Describe(engine::JsonFields& fields);
    };

    std::vector<WinAchievement> WinAchievements;
    void Describe(engine::JsonFields& fields);
};

// The chest at the table was opened.
struct TimeBonusClaimResponse : IResponse {
    static constexpr int Success = 1;

    std::int64_t Chips = 0;
    int Result = 0;
    void Describe(engine::JsonFields& fields);
};

struct ServerConfigResponse : IResponse {
    int GameStartTime = 0;    // seconds from a full table to the deal
    std::shared_ptr<NoEmptySafe> NoEmptySafeData;
    void Describe(engine::JsonFields& fields);
};

void RegisterAroundTableAnswers(ResponseCommandTables& table);

}    // namespace Tessaro
