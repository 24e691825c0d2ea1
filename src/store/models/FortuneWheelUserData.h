#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "engine/json/json.h"
#include "store/models/Wheel.h"

namespace Tessaro {

// The grant with which a free spin is claimed after its video.
struct FortuneWheelAdData {
    std::string Token;
    std::int64_t Timestamp = 0;
    void Describe(engine::JsonFields& fields);
};

// What the backend knows of a player and the wheels.
struct FortuneWheelUserState {
    engine::DateTime SuperWheelStartDate, SuperWheelEndDate;
    std::optional<FortuneWheelAdData> AdData;
    std::string Checksum;    // of the wheels that the backend expects the client to have
    std::vector<ClaimableWheel> UnclaimedWheels;
    int JoinCount = 0;
    bool IsPrizeDouble = false;
    std::vector<int> ActiveWheels;    // positions among the super wheels
    int WheelPurchaseCount = 0;
    void Describe(engine::JsonFields& fields);    // but for the paid spins and the super wheels' settings
};

// What the backend means by a date without a zone. One with a zone is that moment.
engine::DateTime InTurkishTime(engine::DateTime date);

// Its dates are in Turkish time, wherever the player is.
struct FortuneWheelUserData : FortuneWheelUserState {
    engine::Event<> OnDataUpdated;

    void Fill(const FortuneWheelUserState& state);
    void Clear();    // except for JoinCount and WheelPurchaseCount
    bool IsSuperWheelActive() const;
};

}    // namespace Tessaro
