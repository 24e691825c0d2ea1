#include "lobby/rooms/TableRules.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/number_text.h"
#include "lobby/rooms/QuickPlay.h"
#include "shell/utils/Constants.h"

namespace Tessaro {
namespace {

std::int64_t ShareOf(std::int64_t chips, float ratio) {
    return engine::ToWhole<std::int64_t>(static_cast<float>(chips) * ratio);
}

std::int64_t LowestBet(const RoomModel& room, std::int64_t chips, float minChipRatio) {
    return std::max(room.MinCost, ShareOf(chips, minChipRatio));
}

std::ptrdiff_t TakenSeats(const TableModel& table) {
    return std::ranges::count_if(table.Users, [](const auto& seat) { return seat.has_value(); });
}

}    // namespace

float MinChipRatio(const IOptimizationService& experiments) {
    const auto percent = QuickPlayParameters::Read(experiments).Min;
    return percent ? *percent / 100 : Constants::Room::TableFilterMinChipRatio;
}

bool CanSitAt(const TableModel& table, std::int64_t chips, LoyaltyType loyaltyType) {
    constexpr int seats = 4;
    if (TakenSeats(table) >= seats) return false;
    if (loyaltyType == LoyaltyType::Plus && table.GameCost >= Constants::Loyalty::VipTableBetThreshold) return false;
    return static_cast<float>(chips) * Constants::Room::TableFilterMaxChipRatio >= static_cast<float>(table.GameCost);
}

void SortTables(ITableFilter::Tables& tables, std::int64_t chips, LoyaltyType loyaltyType) {
    const auto sittableEnd = std::stable_partition(
        tables.begin(), tables.end(), [&](const auto& table) { return CanSitAt(*table, chips, loyaltyType); });
    std::stable_sort(tables.begin(), sittableEnd, [](const auto& a, const auto& b) {
        return std::pair(TakenSeats(*a), a->GameCost) > std::pair(TakenSeats(*b), b->GameCost);
    });
}

std::int64_t ChipsToCreateTable(const RoomModel& room, std::int64_t chips, float minChipRatio) {
    return ShareOf(LowestBet(room, chips, minChipRatio), Constants::Room::TableMinTotalChipRatio);
}

BetLimits BetLimits::For(const RoomModel& room, std::int64_t chips, float minChipRatio) {
    const std::int64_t share = ShareOf(chips, Constants::Room::TableFilterMaxChipRatio);
    const std::int64_t max = std::max(room.MinCost, std::min(room.MaxCost, share));    // share may round below MinCost
    return {std::min(LowestBet(room, chips, minChipRatio), max), max};
}

std::int64_t BetLimits::CostAt(float slider) const {
    if (slider >= BetSliderMaxValue) return Max;    // a float can't hold every large amount
    const float above = std::ceil(slider / BetSliderMaxValue * static_cast<float>(Max - Min));
    return Min + std::clamp<std::int64_t>(engine::ToWhole<std::int64_t>(above), 0, Max - Min);
}

float BetLimits::SliderAt(std::int64_t cost) const {
    if (Min == Max) return BetSliderMaxValue;
    return static_cast<float>(cost - Min) / static_cast<float>(Max - Min) * BetSliderMaxValue;
}

}    // namespace Tessaro
