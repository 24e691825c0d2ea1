#pragma once
#include <cstdint>

#include "engine/base/enum_names.h"

namespace Tessaro {

enum class PaymentType { Chip = 1, Diamond = 2 };
enum class TournamentType { Silver = 0, Gold = 1 };

inline const engine::EnumNames& NamesOf(PaymentType) {
    static const auto names =
        engine::MakeEnumNames<PaymentType>({{PaymentType::Chip, "Chip"}, {PaymentType::Diamond, "Diamond"}});
    return names;
}

// How far the player has come in a tournament.
class TournamentUserModel {
public:
    int RoomId = 0;
    int RemainingLifeCount = 0;
    int CurrentWinCount = 0;       // steps won so far
    bool IsNeedToClaim = false;    // the last step is won, the prize isn't claimed yet
    bool IsCompleted = false;
    bool IsExpired = false;    // completed because its tournament is over
    int Segment = 0;
    int CurrentJoinCount = 0;
    std::int64_t Prize = 0;    // of the tournament in which the run began

    // Its tournament is over: the server tells no more of the run, and playing on in the next one would pay for a new
    // run. Only a prize that is won can still be claimed.
    void Expire() {
        if (!IsNeedToClaim) IsCompleted = IsExpired = true;
    }
    bool IsSameRunAs(const TournamentUserModel& other) const {
        return RoomId == other.RoomId && CurrentJoinCount == other.CurrentJoinCount &&
               _paymentType == other._paymentType;
    }
    Tessaro::PaymentType PaymentType() const { return _paymentType; }
    void SetPaymentType(Tessaro::PaymentType value) { _paymentType = value; }
    TournamentType Type() const {
        return _paymentType == Tessaro::PaymentType::Chip ? TournamentType::Silver : TournamentType::Gold;
    }

private:
    Tessaro::PaymentType _paymentType = Tessaro::PaymentType::Chip;
};

struct TournamentStatsModel {
    int JoinCount = 0, WinTotalCount = 0, WinSilverCount = 0, WinGoldCount = 0;
    bool HasGoldCrown() const { return WinGoldCount > 0; }
    bool HasSilverCrown() const { return WinSilverCount > 0; }
};

}    // namespace Tessaro
