#include <gtest/gtest.h>

#include "lobby/rooms/TableRules.h"
#include "tests/support/fakes/experiments.h"

using namespace Tessaro;

namespace {

TEST(TableRulesTest, SortsWhatCanBeJoinedFirstAndLeavesTheRestAsItCame) {
    using enum LoyaltyType;
    struct Table {
        int taken;
        std::int64_t cost;
    };
    const struct {
        std::int64_t chips;
        LoyaltyType tier;
        std::vector<Table> tables;
        std::vector<std::int64_t> order;
    } cases[] = {
        {10'000, Elite, {{0, 7000}, {2, 500}, {2, 1000}, {3, 100}}, {3, 2, 1, 0}},
        {1'000'000, Elite, {{3, 660'001}, {0, 660'000}}, {1, 0}},
        {90'000'000, Plus, {{3, 5'000'000}, {0, 4'999'999}}, {1, 0}},
        {90'000'000, Vip, {{0, 4'999'999}, {3, 5'000'000}}, {1, 0}},
        {10'000, Plus, {{4, 100}, {1, 9000}, {4, 200}, {1, 100}, {1, 100}}, {3, 4, 0, 1, 2}},
    };
    for (const auto& each : cases) {
        ITableFilter::Tables tables;
        for (const auto [taken, cost] : each.tables) {
            const auto table = std::make_shared<TableModel>();
            table->Id = std::ssize(tables);
            table->GameCost = cost;
            table->Users.resize(taken, TableSeatPlayerModel());
            table->Users.resize(4);
            tables.push_back(table);
        }
        SortTables(tables, each.chips, each.tier);
        std::vector<std::int64_t> order;
        for (const auto& table : tables) order.push_back(table->Id);
        EXPECT_EQ(order, each.order) << "case " << &each - cases;
    }
}

TEST(TableRulesTest, LimitsTheBetOfANewTable) {
    const RoomModel room{.MaxCost = 50'000, .Name = "", .MinCost = 1000};
    const struct {
        std::int64_t chips, required, min, max;
    } cases[] = {
        {1515, 1515, 1000, 1000},    // rounding alone would lead below the room's
        {10'000, 1515, 1000, 6600},
        {100'000, 1515, 1000, 50'000},
        {10'000'000, 15'151, 10'000, 50'000},
        {100'000'000, 151'515, 50'000, 50'000},    // the share of the chips lies above what the room allows
    };
    for (const auto& each : cases) {
        const auto limits = BetLimits::For(room, each.chips, 0.001f);
        EXPECT_EQ(ChipsToCreateTable(room, each.chips, 0.001f), each.required) << each.chips;
        EXPECT_EQ(std::pair(limits.Min, limits.Max), std::pair(each.min, each.max)) << each.chips;
    }
}

TEST(TableRulesTest, TheSliderRoundsUpAndStaysWithinTheLimits) {
    constexpr float top = BetLimits::BetSliderMaxValue;
    constexpr BetLimits small{1000, 3000}, large{1000, 123'456'789'123}, equal{500, 500};
    EXPECT_EQ(small.CostAt(top / 2), 2000);
    EXPECT_EQ(small.CostAt(1), 1001);
    EXPECT_EQ(small.SliderAt(1500), top / 4);
    EXPECT_EQ(large.CostAt(top), large.Max);
    EXPECT_EQ(equal.CostAt(top / 2), 500);
    EXPECT_EQ(equal.SliderAt(500), top);
}

TEST(TableRulesTest, TakesTheLowestShareFromTheExperiment) {
    fakes::Experiments experiments;
    EXPECT_FLOAT_EQ(MinChipRatio(experiments), 0.001f);
    const std::pair<VaroAssignmentResult::VariableMap, float> cases[] = {
        {{{"min_percent", "0.5"}}, 0.005f}, {{{"min_percent", "half"}}, 0}, {{{"max_percent", "5"}}, 0.001f}};
    for (const auto& [variables, ratio] : cases) {
        experiments.variables["quick_play_parameters"] = variables;
        EXPECT_FLOAT_EQ(MinChipRatio(experiments), ratio);
    }
}

}    // namespace
