#include "engine/render/draw_list.h"

#include <gtest/gtest.h>

#include "engine/render/memory_target.h"
#include "engine/render/screen_painter.h"
#include "engine/scene/scenes.h"

namespace engine {
namespace {

std::string drawn;

// Writes its name down when it is drawn; takes hits in a square of 2 about its node.
struct Shape : Component, Drawable, HitTarget {
    explicit Shape(std::optional<DrawOrder> order = {}) : order(order) {}
    void Draw(Painter&) override { drawn += GetNode().Name() + " "; }
    const DrawOrder* OwnOrder() const override { return order ? &*order : nullptr; }
    bool Hits(Vec2 world) const override {
        const Vec2 middle = GetNode().Position().XY();
        return Rect{middle.x - 1, middle.y - 1, 2, 2}.Contains(world);
    }
    std::optional<DrawOrder> order;
};

struct Collider : Component, HitTarget {
    bool Hits(Vec2) const override { return true; }
};

struct Sheet : Component, CanvasScope {
    explicit Sheet(std::optional<DrawOrder> order) : order(order) {}
    const DrawOrder* Order() const override { return order ? &*order : nullptr; }
    bool TakesHits() const override { return hits; }
    std::optional<DrawOrder> order;
    bool hits = true;
};

struct Window : Component, ClipScope, OpacityScope {
    Rect WorldClip() const override { return {-0.5f, -0.5f, 1, 1}; }
    float Opacity() const override { return opacity; }
    float opacity = 1;
};

class DrawListTest : public testing::Test {
protected:
    ~DrawListTest() override { scenes.Clear(); }
    Node* Add(const char* name, Node* parent = nullptr) { return Node::Make(name, parent).Get(); }
    std::string Drawn() {
        drawn.clear();
        MemoryTarget target(10, 10);
        ScreenPainter painter(target, camera);
        drawList.Draw(painter);
        return drawn;
    }
    std::string HitAt(Vec2 world) {
        const Component* hit = drawList.HitAt(world);
        return hit ? hit->GetNode().Name() : "none";
    }
};

TEST_F(DrawListTest, SortsByLayerThenOrderThenPlace) {
    Node* screen = Add("screen");
    screen->Add<Sheet>(DrawOrder{Layer::UI, 0});
    Add("first", screen)->Add<Shape>();
    Node* part = Add("part", screen);
    part->Add<Sheet>(std::nullopt);    // keeps the order of the sheet above
    Add("second", part)->Add<Shape>();
    Node* raised = Add("raised", screen);
    raised->Add<Sheet>(DrawOrder{Layer::UI, 1});
    raised->Add<Shape>();
    Add("third", screen)->Add<Shape>();
    Add("cloth")->Add<Shape>(DrawOrder{Layer::Default, -100});
    Shape* tile = Add("tile")->Add<Shape>(DrawOrder{Layer::Tile, 0});
    Add("tile2")->Add<Shape>(DrawOrder{Layer::Tile, 0});
    Add("rack")->Add<Shape>(DrawOrder{Layer::Table, 7});
    Add("plain")->Add<Shape>();
    EXPECT_EQ(Drawn(), "cloth plain rack tile tile2 first second third raised ");

    tile->order->order = 1;
    drawList.Invalidate();
    EXPECT_EQ(Drawn(), "cloth plain rack tile2 tile first second third raised ");
    part->SetActive(false);
    raised->Destroy();
    tile->GetNode().DestroyNow();
    Add("fourth", screen)->Add<Shape>();
    screen->Children()[0]->MoveLast();
    EXPECT_EQ(Drawn(), "cloth plain rack tile2 third fourth first ");
}

TEST_F(DrawListTest, FindsTheTopmostThatTakesHits) {
    Add("table")->Add<Shape>(DrawOrder{Layer::Table, 0});
    Node* tile = Add("tile");
    tile->Add<Shape>(DrawOrder{Layer::Tile, 5});
    Add("area", tile)->Add<Collider>();    // has the order of its tile
    Add("other")->Add<Shape>(DrawOrder{Layer::Tile, 5});
    EXPECT_EQ(HitAt({0, 0}), "other");
    EXPECT_EQ(HitAt({3, 3}), "area");

    Node* screen = Add("screen");
    Sheet* sheet = screen->Add<Sheet>(DrawOrder{Layer::UI, 0});
    Window* window = screen->Add<Window>();
    Add("button", screen)->Add<Shape>();
    EXPECT_EQ(HitAt({0, 0}), "button");
    EXPECT_EQ(HitAt({0.7f, 0}), "other");    // outside the window
    sheet->hits = false;
    EXPECT_EQ(HitAt({0, 0}), "other");

    EXPECT_EQ(Drawn(), "table tile other button ");
    window->opacity = 0;
    EXPECT_EQ(Drawn(), "table tile other ");
}

}    // namespace
}    // namespace engine
