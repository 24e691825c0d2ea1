#pragma once
#include <cstdint>

#include "lobby/models/RoomModel.h"
#include "lobby/models/TableFilter.h"
#include "social/models/LoyaltyType.h"

namespace Tessaro {

struct IOptimizationService;

// The share of the player's chips below which a bet isn't offered. The experiment may set it.
float MinChipRatio(const IOptimizationService& experiments);

bool CanSitAt(const TableModel& table, std::int64_t chips, LoyaltyType loyaltyType);

// The tables that the player can sit at, the fullest and then the dearest first; the others behind them as they came.
void SortTables(ITableFilter::Tables& tables, std::int64_t chips, LoyaltyType loyaltyType);

std::int64_t ChipsToCreateTable(const RoomModel& room, std::int64_t chips, float minChipRatio);

// What a game may cost at a table that the player creates, and where a cost lies on the slider.
struct BetLimits {
    static constexpr float BetSliderMaxValue = 1'000'000;

    std::int64_t Min = 0, Max = 0;    // Min is never above Max

    static BetLimits For(const RoomModel& room, std::int64_t chips, float minChipRatio);
    std::int64_t CostAt(float slider) const;
    float SliderAt(std::int64_t cost) const;
};

// For a carousel, whose positions keep counting in both directions. `count` is above 0.
inline std::size_t WrapIndex(int position, std::size_t count) {
    const auto length = static_cast<std::int64_t>(count);
    return static_cast<std::size_t>((position % length + length) % length);
}

}    // namespace Tessaro
