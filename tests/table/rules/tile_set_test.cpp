#include <gmock/gmock.h>

#include "table/rules/TileSet.h"
#include "tests/support/vectors.h"

using namespace Tessaro;
using testing::ElementsAre;

namespace {

constexpr int Indicator = 34;    // Black 9: 35 and 87, Black 10, are the okeys

TileSetPtr MakeSet(const std::vector<int>& ids, int indicator = Indicator) {
    std::vector<TilePtr> tiles;
    for (const int id : ids) tiles.push_back(std::make_shared<Tile>(id, indicator));
    return std::make_shared<TileSet>(tiles, indicator);
}

std::vector<int> IdsOf(const TileSet& set) {
    std::vector<int> ids;
    for (const TilePtr& tile : set.GetTiles()) ids.push_back(tile->Id);
    return ids;
}

std::string Lower(TileColor color) {
    std::string name = engine::EnumName(color);
    name[0] = static_cast<char>(std::tolower(name[0]));
    return name;
}

TEST(Tiles, KnowTheirFaceAndWhetherTheyAreTheOkey) {
    const auto textOf = [](const Tile& tile) {
        return std::to_string(tile.Index) + " " + Lower(tile.Color) + (tile.IsJoker ? " okey" : "") +
               (tile.IsFakeJoker() ? " fake" : "");
    };
    const std::tuple<int, int, const char*> cases[] = {{0, 4, "1 red"},          {51, 4, "13 yellow"},
                                                       {103, 4, "13 yellow"},    {104, 4, "1 none fake"},
                                                       {107, 4, "4 none fake"},  {4, 4, "5 red"},
                                                       {5, 4, "6 red okey"},     {57, 4, "6 red okey"},
                                                       {52, 12, "1 red okey"},   {39, 103, "1 yellow okey"},
                                                       {91, 51, "1 yellow okey"}};
    for (const auto& [id, indicator, text] : cases) EXPECT_EQ(textOf(Tile(id, indicator)), text) << id;
    EXPECT_EQ(textOf(*Tile::CreateFakeJokerReplica(4)), "6 red");
    EXPECT_EQ(Tile(13, TileColor::Yellow, /*secondDeck=*/true).Id, 103);
    EXPECT_THROW(Tile(-1), std::invalid_argument);
    EXPECT_THROW(Tile(14, TileColor::Red, /*secondDeck=*/false), std::invalid_argument);
}

TEST(VectorsTileSets, AreTheSame) {
    if (tests::Vectors("tilesets.json").empty()) GTEST_SKIP();
    const char* types[] = {"run", "pair", "group", "unsorted"};
    for (const auto& vector : tests::Vectors("tilesets.json")) {
        const TileSetPtr set = MakeSet(vector["tiles"], vector["indicator"]);
        nlohmann::json gives{{"type", types[static_cast<int>(set->SortType())]}};
        if (set->IsGroup()) gives["number"] = set->GroupIndex;
        if (set->IsPair() && set->PairIndex != 0)
            gives.update({{"number", set->PairIndex}, {"colour", Lower(set->PairColor)}});
        if (set->IsRun())
            gives.update(
                {{"start", set->RunStartIndex}, {"colour", Lower(set->RunColor)}, {"reversed", set->isReversed}});
        EXPECT_EQ(gives, vector["gives"]) << vector;
    }
}

TEST(TileSets, LetTilesJoinAndTakeThemBack) {
    const std::tuple<std::vector<int>, int, std::vector<int>> cases[] = {
        {{1, 2, 3}, 0, {-1}},      {{1, 2, 3}, 4, {3}},        {{1, 2, 3}, 17, {}},
        {{1, 2, 3}, 87, {-1, 3}},  {{10, 11, 12}, 0, {}},      {{1, 35, 3}, 54, {1}},
        {{36, 37, 38}, 104, {-1}}, {{6, 19, 32}, 45, {3}},     {{6, 19, 32}, 84, {}},
        {{7, 20, 33}, 46, {-1}},   {{6, 19, 32, 35}, 45, {3}}, {{6, 19, 32, 45}, 87, {}},
        {{4, 35}, 56, {1}},        {{4, 35}, 5, {}},           {{4, 30}, 4, {}}};
    for (const auto& [ids, tile, indices] : cases)
        EXPECT_EQ(MakeSet(ids)->GetJoinIndices(Tile(tile, Indicator)), indices)
            << testing::PrintToString(ids) << " and " << tile;

    const TileSetPtr run = MakeSet({1, 35, 3});
    TilePtr replaced;
    int index = 0;
    EXPECT_TRUE(run->TryToJoinTile(std::make_shared<Tile>(0, Indicator), index, replaced));
    EXPECT_THAT(std::pair(index, run->TotalScore), std::pair(-1, 1 + 2 + 3 + 4));
    EXPECT_TRUE(run->TryToJoinTileAt(std::make_shared<Tile>(2, Indicator), 2, replaced));
    EXPECT_EQ(replaced->Id, 35);
    EXPECT_THAT(IdsOf(*run), ElementsAre(0, 1, 2, 3));
    EXPECT_EQ(run->RecallJoin(replaced, 2)->Id, 2);
    EXPECT_EQ(run->RecallJoin(/*replacement=*/nullptr, 0)->Id, 0);
    EXPECT_THAT(IdsOf(*run), ElementsAre(1, 35, 3));
    EXPECT_THAT(std::pair(run->RunStartIndex, run->PenaltyScore), std::pair(2, 2 + 101 + 4));
}

TEST(TileSets, SplitIntoShortOnes) {
    const std::pair<std::vector<int>, std::vector<std::size_t>> cases[] = {{{0, 1, 2, 3, 4}, {5}},
                                                                           {{0, 1, 2, 3, 4, 5}, {3, 3}},
                                                                           {{0, 1, 2, 3, 4, 5, 6, 7}, {3, 5}},
                                                                           {{0, 1, 2, 3, 4, 5, 6, 7, 8, 9}, {3, 3, 4}}};
    for (const auto& [ids, lengths] : cases) {
        const TileSetPtr set = MakeSet(ids);
        auto sets = set->Split();
        std::vector<std::size_t> found;
        for (const TileSetPtr& part : sets) found.push_back(part->GetTiles().size());
        EXPECT_EQ(found, lengths);
        EXPECT_EQ(sets.front(), set);
        sets.erase(sets.begin());
        set->UnSplit(sets);
        EXPECT_EQ(IdsOf(*set), ids);
    }
}

}    // namespace
