#pragma once
#include <cstdint>

namespace Tessaro {

// The current tournament: a ladder of games to win, with a few lives, for chips (silver) or diamonds (gold).
struct TournamentInfoModel {
    bool CanJoinSilverTournament = false, CanJoinGoldTournament = false;
    int RoomId = 0;
    std::int64_t EntryFeeChips = 0, EntryFeeDiamonds = 0;
    int InitialLifeCount = 0;
    int RequiredWinCount = 0;
    std::int64_t PrizeDiamonds = 0, PrizeChips = 0;
    int MinLevel = 0;
    std::int64_t RemainingTime = 0;    // in seconds, as last received
    bool IsActive = false;
    int Segment = 0;    // for analytics
};

}    // namespace Tessaro
