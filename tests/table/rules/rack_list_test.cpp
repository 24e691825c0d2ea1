#include <gmock/gmock.h>

#include "table/rules/RackList.h"
#include "tests/support/vectors.h"

using namespace Tessaro;
using nlohmann::json;
using testing::ElementsAre;

namespace {

RackList MakeRack(const json& rows, int indicator) {
    RackList rack;
    for (int row = 0; row < RackList::Rows; ++row)
        for (int column = 0; column < RackList::Columns; ++column)
            if (const json& id = rows[static_cast<std::size_t>(row)][static_cast<std::size_t>(column)]; !id.is_null())
                rack[{column, row}] = std::make_shared<Tile>(id.get<int>(), indicator);
    return rack;
}

json RowsOf(const RackList& rack) {
    json rows = json::array({json::array(), json::array()});
    for (int row = 0; row < RackList::Rows; ++row)
        for (int column = 0; column < RackList::Columns; ++column) {
            const TilePtr& tile = rack[{column, row}];
            rows[static_cast<std::size_t>(row)].push_back(tile ? json(tile->Id) : json());
        }
    return rows;
}

TilePtr Find(const RackList& rack, int id) {
    return rack.Find([&](const Tile& tile) { return tile.Id == id; });
}

json IdsAsJson(const TileSet& set) {
    json ids;
    for (const TilePtr& tile : set.GetTiles()) ids.push_back(tile->Id);
    return ids;
}

TEST(VectorsGrid, IsTheSame) {
    if (tests::Vectors("grid.json").empty()) GTEST_SKIP();
    for (const json& vector : tests::Vectors("grid.json")) {
        const std::string operation = vector["op"];
        const int indicator = vector.value("indicator", 34);
        RackList rack = MakeRack(vector["grid"], indicator);
        if (operation == "sets") {
            const TilePtr finished = vector["finished"].is_null() ? nullptr : Find(rack, vector["finished"]);
            json sets = json::array();
            for (const TileSetPtr& set : rack.GetSets(indicator, finished.get())) sets.push_back(IdsAsJson(*set));
            EXPECT_EQ(sets, vector["gives"]) << vector;
            continue;
        }
        if (operation == "sort") {
            OkeySorter sorter;
            const auto sortType = vector["sort"] == "pair" ? OkeySorter::SortType::Pair : OkeySorter::SortType::Regular;
            const auto sorted = rack.Sort(sorter, indicator, sortType);
            EXPECT_EQ(sorted ? RowsOf(*sorted) : json(), vector["gives"]) << vector;
            continue;
        }
        const Index2D target{vector["column"], vector["row"]};
        if (operation == "insert") {
            EXPECT_EQ(rack.TryToInsertWithShiftingAt(target, std::make_shared<Tile>(vector["tile"].get<int>())),
                      vector["free"])
                << vector;
            EXPECT_EQ(RowsOf(rack), vector["gives"]) << vector;
        } else {
            ASSERT_EQ(operation, "move set");
            std::vector<TilePtr> tiles;
            for (const int id : vector["set"]) tiles.push_back(Find(rack, id));
            const bool isMoved =
                rack.TryToMoveTileSet(TileSet(tiles, indicator), target, *Find(rack, vector["holding"]));
            EXPECT_EQ(isMoved, !vector["gives"].is_null()) << vector;
            EXPECT_EQ(RowsOf(rack), vector[isMoved ? "gives" : "grid"]) << vector;
        }
    }
}

TEST(RackLists, FillRowByRowAndTellTilesApartByTheirIds) {
    std::vector<TilePtr> tiles;
    for (int id = 0; id < 28; ++id) tiles.push_back(std::make_shared<Tile>(id == 20 ? Tile::PooledTileId : id));
    RackList rack(tiles);
    EXPECT_EQ(rack.GetItemIndex(Tile(15)), (Index2D{1, 1}));
    EXPECT_EQ(rack.GetItemIndex(Tile(99)), std::nullopt);
    EXPECT_THROW(rack.Add(tiles[0]), std::out_of_range);
    EXPECT_THROW((rack[{14, 0}]), std::out_of_range);
    rack.UpdateWithEmptyTile(std::make_shared<Tile>(50));
    EXPECT_EQ(rack.GetItemIndex(Tile(50)), (Index2D{6, 1}));
    rack.ClearRow(0);
    rack.Remove(Tile(15));
    EXPECT_EQ(rack.Count(), 13);
    EXPECT_EQ(rack.ToList()[1]->Id, 16) << "column by column";
}

TEST(RackLists, AreSortedToWinWhenTheyCan) {
    constexpr int indicator = 44;
    const std::vector<int> hands[] = {
        {0, 1, 2, 13, 14, 15, 16, 17, 18, 24, 25, 39, 50, 51, 52},     // a run 12-13-1 beside one from 2 on
        {0, 13, 26, 39, 78, 91, 10, 36, 49, 17, 18, 19, 20, 21, 4},    // two groups of 1 share the colours out
    };
    for (const auto& hand : hands) {
        std::vector<TilePtr> tiles;
        for (const int id : hand) tiles.push_back(std::make_shared<Tile>(id, indicator));
        OkeySorter sorter;
        const auto sorted = RackList(tiles).Sort(sorter, indicator, OkeySorter::SortType::Regular);
        for (const TileSetPtr& set : sorted->GetSets(indicator))
            EXPECT_TRUE(set->IsRun() || set->IsGroup() || IdsAsJson(*set) == json{hand.back()}) << IdsAsJson(*set);
    }
}

}    // namespace
