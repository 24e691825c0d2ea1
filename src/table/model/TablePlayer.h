#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/event.h"
#include "engine/json/json.h"
#include "shell/utils/Constants.h"
#include "social/models/Gift.h"

namespace Tessaro {

// Somebody at a table: on a seat, or watching. Everybody shares one object.
class TablePlayer {
public:
    struct UserTrnStats {
        std::int64_t TournamentJoinCount = 0, TournamentWonCount = 0, TournamentWinChips = 0, TournamentWonDiamond = 0;
        void Describe(engine::JsonFields& fields);
    };

    std::int64_t UserId = 0;    // below 0 for computer players and guests
    std::string UserName;
    std::shared_ptr<UserTrnStats> UserTournamentStats;
    int Loyalty = 0;    // a LoyaltyType
    std::string LeaderboardReward;
    bool LoyaltyVisibility = false;
    int Level = 0;
    std::int64_t Chips = 0;
    int Experience = 0;
    int Position = 0;    // the seat, -1 for a spectator
    bool IsGoingDouble = false;
    int GiftId = 0;    // 0 for none

    // --- set by the client
    bool IsBot = false;
    std::string PpImageUrl;
    std::shared_ptr<Gift> CurrentGift;
    bool IsDealer = false;
    std::string GameAvatarUrl;
    engine::Event<> OnGiftSet;

    bool IsSpectator() const { return Position == Constants::TablePlayer::SpectatorPosition; }
    void SetCurrentGift(std::shared_ptr<Gift> gift) {
        CurrentGift = std::move(gift);
        OnGiftSet.Raise();
    }
    void Describe(engine::JsonFields& fields);
};

using TablePlayerPtr = std::shared_ptr<TablePlayer>;

}    // namespace Tessaro
