#include <gtest/gtest.h>

#include "lobby/models/TableFilter.h"

using namespace Tessaro;

namespace {

TEST(TableFilterTest, LeavesTheTablesThatSuit) {
    constexpr auto all = TableTypeFilter::All, singles = TableTypeFilter::Singles, pairs = TableTypeFilter::Pairs;
    const struct {
        int range;
        TableTypeFilter type;
        std::int64_t chips;
        float ratio;
        bool applied;
        std::vector<std::int64_t> costs;
    } cases[] = {
        {0, all, 1'000'000, 0.001f, true, {1000, 2499, 2500, 10'000, 10'001, 6'000'000}},
        {0, all, 1'000'000, 0, true, {999, 1000, 2499, 2500, 10'000, 10'001, 6'000'000}},
        {1, all, 3'000'000, 0.001f, false, {999, 1000, 2499, 2500, 10'000, 10'001, 6'000'000}},
        {2, all, 0, 0.001f, true, {2500, 10'000}},
        {2, singles, 0, 0.001f, true, {2500}},
        {2, pairs, 0, 0.001f, true, {10'000}},
        {6, all, 900'000'000'000, 1, true, {6'000'000}},
        {7, pairs, 0, 0.001f, true, {10'000}},
    };
    for (const auto& each : cases) {
        ITableFilter::Tables tables;
        for (const std::int64_t cost : {999, 1000, 2499, 2500, 10'000, 10'001, 6'000'000}) {
            tables.push_back(std::make_shared<TableModel>());
            tables.back()->GameCost = cost;
            tables.back()->IsPairs = cost == 10'000;
        }
        TableFilterOptions options;
        options.SetBetOptionIndex(each.range);
        options.TableTypeFilter = each.type;
        TableFilter filter;
        std::optional<bool> applied;
        const auto told = filter.OnFilterApplied.Subscribe([&](bool value) { applied = value; });
        filter.ApplyFilter(each.chips, tables, options, each.ratio);
        std::vector<std::int64_t> costs;
        for (const auto& table : tables) costs.push_back(table->GameCost);
        EXPECT_EQ(costs, each.costs) << options.ToString();
        EXPECT_EQ(applied, each.applied) << options.ToString();
    }
}

}    // namespace
