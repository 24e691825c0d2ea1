#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/json/json.h"
#include "store/models/DailyBonusData.h"
#include "store/models/FortuneWheelUserData.h"
#include "store/models/Wheel.h"

namespace Tessaro {

// A non-empty `Error` in these answers means a refusal.

using AdData = DailyBonusAdData;

struct DailyBonusResponse : DailyBonusGrant {
    std::string Error;
    void Describe(engine::JsonFields& fields);
};

struct DailyBonusClaimResponse {
    std::int64_t TotalPrize = 0;
    std::string Error;
    void Describe(engine::JsonFields& fields);
};

struct CheckGiftByLinkResponse {
    int Status = 0;
    std::string ServerMessage;
    std::int64_t Prize = 0;
    int Won = 0;
    int UserCount = 0;

    bool Success() const { return Won == 1; }
    std::string Message() const;    // for the player
    std::string ToString() const;
    void Describe(engine::JsonFields& fields);
};

struct FortuneWheelGetDataResponse {
    std::string Checksum;
    std::vector<std::shared_ptr<Wheel>> FreeWheels, SuperWheels;
    std::string Error;
    void Describe(engine::JsonFields& fields);
};

struct FortuneWheelUserResponse : FortuneWheelUserState {
    std::string Error;

    FortuneWheelUserState State() const;    // without what can't be read
    void Describe(engine::JsonFields& fields);

private:
    // Without a start they are open until their end. One that can't be read is an empty optional in the optional.
    std::optional<std::optional<engine::DateTime>> _superWheelStart;
    std::optional<engine::DateTime> _superWheelEnd;
    std::vector<std::optional<ClaimableWheel>> _unclaimedWheels;
    std::vector<std::optional<int>> _activeSegments;
    std::optional<bool> _isDouble;
};

struct FortuneWheelPurchaseResponse {
    Tessaro::WheelType WheelType = Tessaro::WheelType::Free;
    int Segment = 0;
    std::string Error;
    void Describe(engine::JsonFields& fields);
};

struct FortuneWheelClaimResponse {
    std::int64_t PrizeAmount = 0;
    Tessaro::PrizeType PrizeType = Tessaro::PrizeType::Chip;
    std::string Error;
    void Describe(engine::JsonFields& fields);
};

}    // namespace Tessaro
