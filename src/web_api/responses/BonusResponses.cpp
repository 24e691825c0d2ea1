#include "web_api/responses/BonusResponses.h"

#include "engine/base/format.h"
#include "engine/texts/texts.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void DailyBonusResponse::Describe(engine::JsonFields& fields) {
    DailyBonusGrant::Describe(fields);
    fields("error", Error);
}

void DailyBonusClaimResponse::Describe(engine::JsonFields& fields) {
    fields("total_prize", TotalPrize);
    fields("error", Error);
}

std::string CheckGiftByLinkResponse::Message() const {
    constexpr int outcomeWithoutNumbers = 3;
    const std::string key = engine::Format("social_media_chips_win_{0}", Won);
    if (!engine::texts.Has(key)) return Util::Localized("generic_error");
    return Won == outcomeWithoutNumbers ? Util::Localized(key) : Util::Localized(key, UserCount, Prize);
}

std::string CheckGiftByLinkResponse::ToString() const {
    return engine::Format("CheckGiftByLinkResponse {0} : {1} : {2} : {3} : {4}", Status, Prize, Won, UserCount,
                          ServerMessage);
}

void CheckGiftByLinkResponse::Describe(engine::JsonFields& fields) {
    fields("status", Status);
    fields("message", ServerMessage);
    fields("prize", Prize);
    fields("won", Won);
    fields("userCount", UserCount);
}

void FortuneWheelGetDataResponse::Describe(engine::JsonFields& fields) {
    fields("checksum", Checksum);
    fields("free_wheels", FreeWheels);
    fields("super_wheels", SuperWheels);
    fields("error", Error);
}

FortuneWheelUserState FortuneWheelUserResponse::State() const {
    FortuneWheelUserState state = *this;
    const auto start = _superWheelStart.value_or(engine::DateTime::Min());
    if (start && _superWheelEnd) {
        state.SuperWheelStartDate = *start;
        state.SuperWheelEndDate = *_superWheelEnd;
    } else if (_superWheelStart) {
        Logger::Error("The super wheels are left out: nobody can tell when they are open");
    }
    for (const auto& spin : _unclaimedWheels)
        if (spin) state.UnclaimedWheels.push_back(*spin);
    for (const auto& segment : _activeSegments)
        if (segment) state.ActiveWheels.push_back(*segment);
    state.IsPrizeDouble = _isDouble.value_or(false);
    return state;
}

void FortuneWheelUserResponse::Describe(engine::JsonFields& fields) {
    FortuneWheelUserState::Describe(fields);
    fields("super_wheel_start_date", _superWheelStart);
    fields("super_wheel_end_date", _superWheelEnd);
    fields("unclaimed_wheels", _unclaimedWheels);
    fields("active_segments", _activeSegments);
    fields("is_double", _isDouble);
    fields("error", Error);
}

void FortuneWheelPurchaseResponse::Describe(engine::JsonFields& fields) {
    fields("wheel_type", WheelType);
    fields("segment", Segment);
    fields("error", Error);
}

void FortuneWheelClaimResponse::Describe(engine::JsonFields& fields) {
    fields("prize_amount", PrizeAmount);
    fields("prize_type", PrizeType);
    fields("error", Error);
}

}    // namespace Tessaro
