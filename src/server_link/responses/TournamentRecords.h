#pragma once
#include <cstdint>
#include <memory>

#include "social/models/TournamentInfoModel.h"
#include "social/models/TournamentUserModel.h"

namespace engine {
class JsonFields;
}

namespace Tessaro {

// The tournament that is on.
struct TournamentRoomInfo {
    int RoomId = 0;
    bool AllowChipEntrance = false, AllowDiamondEntrance = false;
    std::int64_t EntranceFeeChips = 0, EntranceFeeDiamonds = 0;
    int InitialLifeCount = 0, RequiredWinCount = 0, Segment = 0;
    std::int64_t PrizeChips = 0, PrizeDiamonds = 0;
    bool IsActive = false;
    int MinLevel = 0;
    std::int64_t RemainingTimeInSeconds = 0;

    void CopyTo(TournamentInfoModel& model) const;    // all but the segment
    void Describe(engine::JsonFields& fields);
};

// A player's progress in a tournament.
struct TournamentUserState {
    int RoomId = 0, RemainingLifeCount = 0, CurrentWinCount = 0;
    int PaymentTypeId = 0;    // a PaymentType
    bool IsNeedToClaim = false;
    int Segment = 0, CurrentJoinCount = 0;
    bool IsCompleted = false;

    bool IsOver() const { return IsCompleted && !IsNeedToClaim; }    // a won one lasts until its prize is claimed
    void Describe(engine::JsonFields& fields);
};

struct TournamentResponseHelper {
    static std::shared_ptr<TournamentUserModel> CreateUserTournamentModel(const TournamentUserState& state,
                                                                          const TournamentInfoModel& tournament);
};

}    // namespace Tessaro
