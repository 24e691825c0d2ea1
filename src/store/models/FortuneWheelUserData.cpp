#include "store/models/FortuneWheelUserData.h"

#include "engine/base/clock.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

void FortuneWheelAdData::Describe(engine::JsonFields& fields) {
    fields("token", Token);
    fields.Needed("timestamp", Timestamp);
}

void FortuneWheelUserState::Describe(engine::JsonFields& fields) {
    fields("ad_data", AdData);
    fields("checksum", Checksum);
    fields("wheel_purchase_count", WheelPurchaseCount);
    fields("campaign_join_count", JoinCount);
}

engine::DateTime InTurkishTime(engine::DateTime date) {
    constexpr engine::TimeSpan aheadOfUtc{3 * 3600 * engine::TimeSpan::TicksPerSecond};    // all year
    if (date.Kind() == engine::DateKind::Unspecified) return date;
    return (date.ToUtc() + aheadOfUtc).WithKind(engine::DateKind::Unspecified);
}

void FortuneWheelUserData::Fill(const FortuneWheelUserState& state) {
    FortuneWheelUserState::operator=(state);
    SuperWheelStartDate = InTurkishTime(SuperWheelStartDate);
    SuperWheelEndDate = InTurkishTime(SuperWheelEndDate);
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
    const engine::DateTime now = InTurkishTime(engine::clock.UtcNow());
    return now >= SuperWheelStartDate && now < SuperWheelEndDate && !ActiveWheels.empty();
}

}    // namespace Tessaro
