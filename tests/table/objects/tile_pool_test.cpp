#include "shell/locator/ServiceLocator.h"
#include "shell/screens/IViewGenerator.h"
#include "table/rules/TilePool.h"
#include "tests/table/views/table_fixture.h"

using namespace Tessaro;

namespace {

struct Views : IViewGenerator {
    engine::Ref<engine::Node> Layout = engine::Node::Make("Layout");
    engine::TaskSource<engine::Ref<engine::Node>> Tile;
    engine::Node* GetGameLayoutParent() override { return Layout.Get(); }

protected:
    engine::Task<engine::Ref<engine::Node>> CreateView(ViewName, ViewLayer, std::string) override {
        return Tile.Task();
    }
    engine::Task<engine::Ref<engine::Node>> CreateViewInWorld(ViewName name) override {
        EXPECT_EQ(name, ViewName::Tile);
        return Tile.Task();
    }
};

struct TilePoolTest : tests::TableTest {
    TilePoolTest() {
        locator.Add<IViewGenerator>(views);
        pool = std::make_shared<TilePool>(locator);
    }

    void Arrive() {
        auto& tile = Open<TileView>("Tile");
        tile.GetNode().SetParent(views->Layout.Get());
        views->Tile.SetResult(&tile.GetNode());
    }
    std::size_t TileCount() const {
        std::size_t count = 0;
        for (const auto& node : views->Layout->Children()) count += !node->IsDestroyed();
        return count;
    }

    Meridane::ServiceLocating::DictionaryServiceLocator<int> services;
    Meridane::ServiceLocating::ContextBoundServiceLocator<int> locator{0, services};
    const std::shared_ptr<Views> views = std::make_shared<Views>();
    std::shared_ptr<TilePool> pool;
};

TEST_F(TilePoolTest, LendsTilesAndMakesMoreWhenAllAreInUse) {
    const auto ready = pool->Initialize();
    Arrive();
    EXPECT_EQ(ready.Status(), engine::TaskStatus::Completed);
    EXPECT_EQ(TileCount(), 1 + TilePool::PoolSize);

    std::vector<TileView*> lent;
    for (int i = 0; i <= TilePool::PoolSize; ++i) lent.push_back(&pool->GetTileView());
    EXPECT_EQ(TileCount(), 2 + TilePool::PoolSize);
    lent.back()->SetTile(std::make_shared<Tile>(5));
    pool->AddToPool(*lent.back());
    pool->AddToPool(*lent.back());    // twice: it must not be lent to two
    EXPECT_FALSE(lent.back()->GetNode().IsActive());
    EXPECT_EQ(&pool->GetTileView(), lent.back());
    EXPECT_EQ(lent.back()->Tile(), nullptr);
    EXPECT_NE(&pool->GetTileView(), lent.back());

    pool->Dispose();
    pool->Dispose();
    EXPECT_EQ(TileCount(), 0);
}

TEST_F(TilePoolTest, LeavesNothingWhenTheTableIsLeftBeforeTheTileArrives) {
    engine::ReportIfFails(pool->Initialize());
    pool->Dispose();
    pool.reset();
    Arrive();
    EXPECT_EQ(TileCount(), 0);
}

}    // namespace
