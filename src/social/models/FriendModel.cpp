#include "social/models/FriendModel.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "shell/utils/Util.h"

namespace Tessaro {

int FriendModel::CompareTo(const FriendModel& other) const {
    if (FriendStatus != other.FriendStatus) return FriendStatus > other.FriendStatus ? -1 : 1;
    if (LastSeenInMilliseconds != other.LastSeenInMilliseconds)
        return LastSeenInMilliseconds > other.LastSeenInMilliseconds ? -1 : 1;
    return 0;
}

FriendInfoModel::FriendInfoModel(const FriendModel& model)
    : Uid(model.UserId)
    , Name(model.Name)
    , Chips(model.Chips)
    , LastSeenInMilliseconds(model.LastSeenInMilliseconds)
    , FacebookImageUrl(model.FacebookImageUrl)
    , Level(model.Level)
    , FType(model.FType)
    , FriendStatus(model.FriendStatus)
    , LoyaltyType(model.LoyaltyType)
    , IsLoyaltyVisible(model.IsLoyaltyVisible) {}

std::string FriendInfoModel::LastSeenTimeFormat() const {
    const auto lastSeen = engine::DateTime::FromUnixMilliseconds(LastSeenInMilliseconds).ToLocal();
    // Our clock may be behind the server's.
    const engine::TimeSpan passed = std::max(engine::clock.LocalNow() - lastSeen, engine::TimeSpan::Zero());
    const struct {
        int number;
        const char* key;
    } units[] = {{passed.Days() / 365, "last_seen_year"}, {passed.Days() / 30, "last_seen_month"},
                 {passed.Days(), "last_seen_day"},        {passed.Hours(), "last_seen_hour"},
                 {passed.Minutes(), "last_seen_minute"},  {passed.Seconds(), "last_seen_second"}};
    const auto* unit = std::begin(units);
    while (unit->number < 1 && unit + 1 != std::end(units)) ++unit;
    return Util::Localized("offline", std::to_string(unit->number) + " " + Util::Localized(unit->key));
}

}    // namespace Tessaro
