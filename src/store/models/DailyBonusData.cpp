#include "store/models/DailyBonusData.h"

namespace Tessaro {

void DailyBonusAdData::Describe(engine::JsonFields& fields) {
    fields("remaining", Remaining);
    fields.Needed("prize", Prize);
    fields("token", Token);
    fields("timestamp", Timestamp);
    fields("created_at", CreatedAt);
}

void DailyBonusParts::Describe(engine::JsonFields& fields) {
    fields("level", Level);
    fields("level_bonus", LevelBonus);
    fields("friend_count", FriendCount);
    fields("friend_bonus", FriendBonus);
    fields("sequence", Sequence);
    fields("sequence_bonus", SequenceBonus);
    fields("total_bonus", TotalBonus);
}

void DailyBonusGrant::Describe(engine::JsonFields& fields) {
    DailyBonusParts::Describe(fields);
    fields("total_bonus_by_day", TotalBonusByDay);
    fields("video_bonus_rate", VideoBonusRate);
    fields("total_bonus_ad", TotalBonusAd);
    fields("min_ad_level", MinAdLevel);
    fields("timestamp", Timestamp);
    fields("token", Token);
    fields("ad", Ad);
}

void DailyBonusData::Fill(const DailyBonusGrant& grant) {
    DailyBonusGrant::operator=(grant);
    State = DailyBonusState::Available;
    IsAdWatched = false;
    OnDailyBonusFilled.Raise();
}

void DailyBonusData::Claim(std::int64_t totalPrize) {
    State = DailyBonusState::Unavailable;
    ++ClaimCount;
    OnClaimed.Raise(totalPrize);
    IsAdWatched = false;
    UnpaidVideo.reset();
}

}    // namespace Tessaro
