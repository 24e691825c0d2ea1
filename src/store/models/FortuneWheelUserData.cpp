#include "store/models/FortuneWheelUserData.h"

#include "engine/base/clock.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

void FortuneWheelAdData::Describe(engine::JsonFields& fields) {
    fields("token", Token);
    fields("timestamp", Timestamp);
}

void FortuneWheelUserState::Describe(engine::JsonFields& fields) {
    fields("super_wheel_start_date", SuperWheelStartDate);
    fields("super_wheel_end_date", SuperWheelEndDate);
    fields("ad_data", AdData);
    fields("checksum", Checksum);
    fields("wheel_purchase_count", WheelPurchaseCount);
    fields("campaign_join_count", JoinCount);
    fields("unclaimed_wheels", UnclaimedWheels);
    fields("active_segments", ActiveWheels);
    fields("is_double", IsPrizeDouble);
}

void FortuneWheelUserData::Fill(const FortuneWheelUserState& state) {
    FortuneWheelUserState::operator=(state);
    Logger::Info("FortuneWheelUserData Fill Ad is null? {0} == {1}", !AdData, !AdData);
    OnDataUpdated.Raise();
}

void FortuneWheelUserData::Clear() {
    SuperWheelStartDate = SuperWheelEndDate = engine::DateTime::Min();
    AdData.reset();
    Checksum.clear();
    UnclaimedWheels.clear();
    ActiveWheels.clear();
    IsPrizeDouble = false;
}

bool FortuneWheelUserData::IsSuperWheelActive() const {
    const engine::DateTime now = engine::clock.LocalNow();
    return now >= SuperWheelStartDate && now < SuperWheelEndDate && !ActiveWheels.empty();
}

}    // namespace Tessaro
