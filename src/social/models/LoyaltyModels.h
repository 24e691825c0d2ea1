#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/math.h"
#include "shell/locator/IServiceLocator.h"
#include "social/models/LoyaltyType.h"

namespace Tessaro {

struct LoyaltyUserType {
    std::string Name;
    int Threshold = 0;
};
struct LoyaltyPrize {
    int Bonus = 0;    // the points that it takes within a month
    std::int64_t Chips = 0;
    friend bool operator==(const LoyaltyPrize&, const LoyaltyPrize&) = default;
};
struct LoyaltyBonus {
    std::map<std::string, std::int64_t> BonusPairs;    // points for a package, by its chips in digits
};
// What the loyalty club offers, as the backend last told: nothing until then.
struct LoyaltyInfoModel {
    std::map<LoyaltyType, LoyaltyUserType> UserTypes;
    std::map<LoyaltyType, LoyaltyBonus> LoyaltyBonuses;
    std::vector<LoyaltyPrize> LoyaltyPrizes;    // the top prize last
};

// Three things to announce once each.
struct LoyaltyEarnedBonusInfo {
    std::int64_t Chips = 0;
    int Bonus = 0;
};
struct LoyaltyTypeChangeInfo {
    LoyaltyType OldType = LoyaltyType::Plus, NewType = LoyaltyType::Plus;
};
struct LoyaltyPrizeInfo {
    LoyaltyPrize Prize;                // 0 chips if the points reached none
    std::string DateStart, DateEnd;    // shown as they come
};

// The player's standing in the club.
struct LoyaltyUserModel : IClearable {
    engine::Event<> OnUpdated;

    Tessaro::LoyaltyType LoyaltyType = Tessaro::LoyaltyType::Plus;
    std::int64_t Bonus = 0;    // this month's points, for the prizes
    int TotalAmount = 0;       // the points that decide the tier
    std::optional<LoyaltyEarnedBonusInfo> EarnBonusInfo;
    std::optional<LoyaltyTypeChangeInfo> TypeChangeInfo;
    std::optional<LoyaltyPrizeInfo> LastMonthPrizeInfo;

    // The backend tells news only once: they stay until the player has seen them.
    void Update(Tessaro::LoyaltyType loyaltyType, std::int64_t bonus, int totalAmount,
                std::optional<LoyaltyEarnedBonusInfo> earnBonusInfo,
                std::optional<LoyaltyTypeChangeInfo> typeChangeInfo,
                std::optional<LoyaltyPrizeInfo> lastMonthPrizeInfo);
    void GetCurrentAndNextPrize(const std::vector<LoyaltyPrize>& prizes, LoyaltyPrize& current,
                                LoyaltyPrize& next) const;
    // Empty past the top prize.
    static LoyaltyPrize GetNextPrize(const std::vector<LoyaltyPrize>& prizes, std::int64_t bonus);
    void ResetEarnedBonus() { EarnBonusInfo.reset(); }
    void ResetTypeChange() { TypeChangeInfo.reset(); }
    void ResetLastMonthPrize() { LastMonthPrizeInfo.reset(); }
    void Clear() override;
};

struct LoyaltyHelper {
    static engine::Color ToColor(LoyaltyType type);
    static float GetSliderPercent(std::int64_t bonus, std::int64_t max);    // how far the bar of the month is filled
};

}    // namespace Tessaro
