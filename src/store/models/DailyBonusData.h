#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <utility>

#include "engine/base/event.h"
#include "engine/json/json.h"
#include "store/models/PostPurchaseData.h"

namespace Tessaro {

enum class DailyBonusState { Available = 0, Unavailable = 1 };

// More chips for watching a video.
struct DailyBonusAdData {
    int Remaining = 0;
    std::int64_t Prize = 0;
    std::string Token;
    std::int64_t Timestamp = 0, CreatedAt = 0;
    void Describe(engine::JsonFields& fields);
};

// What today's chips are made of. The client shows only the total.
struct DailyBonusParts {
    int Sequence = 0;               // days in a row
    std::int64_t TotalBonus = 0;    // without the video
    std::optional<std::int64_t> Level, LevelBonus, FriendCount, FriendBonus, SequenceBonus;
    void Describe(engine::JsonFields& fields);
};

// What the backend grants today.
struct DailyBonusGrant : DailyBonusParts {
    using ChipsByDay = engine::JsonMap<std::optional<std::int64_t>>;    // by the day's number, from "1"

    ChipsByDay TotalBonusByDay;
    std::optional<std::int64_t> VideoBonusRate, TotalBonusAd, MinAdLevel;
    std::int64_t Timestamp = 0;    // sent back with the claim, like the token
    std::string Token;
    std::optional<DailyBonusAdData> Ad;
    void Describe(engine::JsonFields& fields);
};

struct DailyBonusData : DailyBonusGrant {
    engine::Event<> OnDailyBonusFilled;
    engine::Event<std::int64_t> OnClaimed;    // the chips

    DailyBonusState State = DailyBonusState::Available;
    bool IsAdWatched = false;                                    // for this grant
    int ClaimCount = 0;                                          // since the start
    PostPurchaseData::Mark Credit = PostPurchaseData::NoMark;    // of the last claim
    // The player's id and the day (Sequence) for which a video was watched, until that is paid. The video counts when a
    // bonus is offered again.
    std::optional<std::pair<std::string, int>> UnpaidVideo;

    void Fill(const DailyBonusGrant& grant);
    bool Show() const { return State == DailyBonusState::Available; }
    void Claim(std::int64_t totalPrize);
};

}    // namespace Tessaro
