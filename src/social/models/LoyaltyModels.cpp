#include "social/models/LoyaltyModels.h"

#include <algorithm>
#include <utility>

namespace Tessaro {
namespace {

auto FindNext(const std::vector<LoyaltyPrize>& prizes, std::int64_t bonus) {
    return std::find_if(prizes.begin(), prizes.end(), [=](const LoyaltyPrize& prize) { return prize.Bonus > bonus; });
}

}    // namespace

void LoyaltyUserModel::Update(Tessaro::LoyaltyType loyaltyType, std::int64_t bonus, int totalAmount,
                              std::optional<LoyaltyEarnedBonusInfo> earnBonusInfo,
                              std::optional<LoyaltyTypeChangeInfo> typeChangeInfo,
                              std::optional<LoyaltyPrizeInfo> lastMonthPrizeInfo) {
    LoyaltyType = loyaltyType;
    Bonus = bonus;
    TotalAmount = totalAmount;
    if (earnBonusInfo) EarnBonusInfo = std::move(earnBonusInfo);
    if (typeChangeInfo) TypeChangeInfo = std::move(typeChangeInfo);
    if (lastMonthPrizeInfo) LastMonthPrizeInfo = std::move(lastMonthPrizeInfo);
    OnUpdated.Raise();
}

void LoyaltyUserModel::Clear() {
    LoyaltyType = Tessaro::LoyaltyType::Plus;
    Bonus = TotalAmount = 0;
    ResetEarnedBonus();
    ResetTypeChange();
    ResetLastMonthPrize();
}

void LoyaltyUserModel::GetCurrentAndNextPrize(const std::vector<LoyaltyPrize>& prizes, LoyaltyPrize& current,
                                              LoyaltyPrize& next) const {
    const auto found = FindNext(prizes, Bonus);
    next = found == prizes.end() ? LoyaltyPrize() : *found;
    current = found == prizes.begin() ? LoyaltyPrize() : *(found - 1);
}

LoyaltyPrize LoyaltyUserModel::GetNextPrize(const std::vector<LoyaltyPrize>& prizes, std::int64_t bonus) {
    const auto found = FindNext(prizes, bonus);
    return found == prizes.end() ? LoyaltyPrize() : *found;
}

engine::Color LoyaltyHelper::ToColor(LoyaltyType type) {
    switch (type) {
        case LoyaltyType::Elite: return engine::Color::FromBytes(196, 212, 218);
        case LoyaltyType::Vip: return engine::Color::FromBytes(249, 205, 54);
        default: return {};
    }
}

// The usual steps of the prizes stand about as far apart on the bar, whatever points lie between them.
float LoyaltyHelper::GetSliderPercent(std::int64_t bonus, std::int64_t max) {
    static constexpr struct {
        std::int64_t from, to;
        float factor, start;
    } segments[] = {{0, 65, 23, 0},           {65, 350, 7, 1495},        {350, 1100, 2.35f, 3945},
                    {1100, 2500, 1.9f, 6530}, {2500, 6000, 0.2f, 11280}, {6000, 16000, 0.35f, 12480}};
    float filled = 16000;
    for (const auto& segment : segments)
        if (bonus <= segment.to) {
            filled = static_cast<float>(bonus - segment.from) * segment.factor + segment.start;
            break;
        }
    return filled / static_cast<float>(max);
}

}    // namespace Tessaro
