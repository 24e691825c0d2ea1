#include <gmock/gmock.h>

#include "table/rules/RackList.h"
#include "tests/support/vectors.h"

using namespace Tessaro;
using SortType = OkeySorter::SortType;

namespace {

constexpr int MaxTiles = 14;
SortType TypeOf(const nlohmann::json& vector) { return vector["sort"] == "pair" ? SortType::Pair : SortType::Regular; }

TEST(VectorsSorter, IsTheSame) {
    if (tests::Vectors("sorter.json").empty()) GTEST_SKIP();
    for (const auto& vector : tests::Vectors("sorter.json")) {
        const auto sets = OkeySorter().Sort(vector["tiles"], vector["indicator"], MaxTiles, TypeOf(vector));
        EXPECT_EQ(sets ? nlohmann::json(*sets) : nlohmann::json(), vector["gives"]) << vector;
    }
}

TEST(Sorter, EndsARunAtThirteenTiles) {
    const std::vector<int> reds{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 59};    // all of one colour, and another 8
    const auto sets = OkeySorter().Sort(reds, 20, MaxTiles, SortType::Regular);
    std::vector<int> sorted;
    for (const auto& set : *sets) sorted.insert(sorted.end(), set.begin(), set.end());
    EXPECT_THAT(sorted, testing::UnorderedElementsAreArray(reds));
}

TEST(Sorter, RemembersTheLastHandOfEachKind) {
    OkeySorter sorter;
    std::vector<int> hand{0, 1, 2, 17, 18, 19, 30, 43, 8, 60, 51, 99, 33, 70};
    const auto sort = [&](SortType type) { return sorter.Sort(hand, 20, MaxTiles, type); };
    const auto sets = sort(SortType::Regular), pairs = sort(SortType::Pair);
    EXPECT_EQ(sort(SortType::Regular), sets);
    EXPECT_EQ(sort(SortType::Pair), pairs);
    EXPECT_EQ(sort(SortType::None), nullptr);
    EXPECT_NE(sort(SortType::Pair), pairs);
    std::swap(hand[0], hand[1]);
    EXPECT_NE(sort(SortType::Regular), sets);
}

}    // namespace
