#include "engine/ui/layout_groups.h"
#include "shell/ui/BadgeView.h"
#include "shell/ui/ImageTextView.h"
#include "shell/ui/NodePoolableController.h"
#include "shell/ui/SortingOverridableView.h"
#include "tests/shell/ui/shell_ui_fixture.h"

namespace Tessaro {
namespace {

using engine::Node, engine::StepFrame;

class SmallViews : public tests::ShellUiTest {};

TEST_F(SmallViews, ABadgeShowsWhatThereIs) {
    Node& node = Open("Badge");
    auto& badge = *node.Get<BadgeView>();
    for (const int none : {0, -3}) {
        badge.UpdateBadge(none);
        EXPECT_FALSE(node.IsActive());
        badge.UpdateBadge(12);
        EXPECT_TRUE(node.IsActive());
    }
    EXPECT_EQ(Written(node, "Count"), "12");
}

TEST_F(SmallViews, ANumberInPicturesReplacesTheOneBefore) {
    Node& node = OpenText(
        R"(<node><Row/><ImageTextView increasePerDigit="4" comaScale="0.5" comaSprite="icons/plus" numberSprites="tiles/back,
        tiles/red_01, tiles/red_02, tiles/red_03, tiles/red_04, tiles/red_05, tiles/red_06, tiles/red_07, tiles/red_08, tiles/red_09"/></node>)");
    auto& view = *node.Get<ImageTextView>();
    view.SetText("987");
    view.SetText("1.250");
    StepFrame(0);
    std::string shown;
    for (const auto& child : node.Children()) shown += Shown(*child) + " ";
    EXPECT_EQ(shown, "tiles/red_01 icons/plus tiles/red_02 tiles/red_05 tiles/back ");
    EXPECT_EQ(node.Get<engine::RowLayout>()->GetMargins().left, 24);
}

struct Coin : NodePoolableItem {};

TEST_F(SmallViews, APoolGivesAgainWhatWasPutAway) {
    const auto origin = Node::Make("Coin"), table = Node::Make("Table");
    Coin& coin = *origin->Add<Coin>();
    NodePoolableController pool;
    Coin &first = pool.GetPoolableItem(coin, table.Get()), &second = pool.GetPoolableItem(coin, table.Get());
    EXPECT_NE(&first, &second);
    EXPECT_NE(&first, &coin);
    first.SetActive(false);
    EXPECT_EQ(&pool.GetPoolableItem(second, table.Get()), &first);
    EXPECT_TRUE(first.IsActive());
    table->Destroy();    // the items with it
    StepFrame(0);
    EXPECT_FALSE(pool.GetPoolableItem(coin).GetNode().Parent());
    pool.Dispose();
    pool.Dispose();
    StepFrame(0);
    EXPECT_EQ(engine::scenes.TopNodes().size(), 1u);
}

TEST_F(SmallViews, PicturesFollowOneAnother) {
    Node& root = OpenText(R"(<node>
        <node name="Quick"><Image/><ImageSequenceAnimator fps="0.1" sprites="tiles/red_01, tiles/red_02, tiles/red_03, tiles/red_04, tiles/red_05"/></node>
        <node name="Still"><Image sprite="tiles/back"/><ImageSequenceAnimator fps="0" sprites="tiles/red_01"/></node>
        <node name="Slow"><Image sprite="tiles/back"/><SimpleImageIterator image="." durationBetween="0.3" sprites="tiles/red_01, tiles/red_02"/></node>
    </node>)");
    StepFrame(0.35);
    EXPECT_EQ(Shown(*root.Find("Quick")), "tiles/red_04");
    EXPECT_EQ(Shown(*root.Find("Still")), "tiles/back");
    EXPECT_EQ(Shown(*root.Find("Slow")), "tiles/red_01");
    StepFrame(0.35);
    EXPECT_EQ(Shown(*root.Find("Slow")), "tiles/red_02");
    root.SetActive(false);
    root.SetActive(true);
    StepFrame(0.35);
    EXPECT_EQ(Shown(*root.Find("Slow")), "tiles/red_01");
}

TEST_F(SmallViews, AViewIsLiftedAboveTheCurtainAndPutBack) {
    Node& root = OpenText(R"(<node>
        <node name="Settings"><Image sprite="icons/settings"/><SortingOverridableView extraImages="Glow"/><node name="Glow" active="false"><Rectangle size="60 60"/><Image/></node></node>
        <node name="Curtain"><Rectangle fill="Both"/><Image/></node>
    </node>)");
    const auto top = [&] { return engine::drawList.HitAt({0, 0})->GetNode().Name(); };
    auto& settings = *root.Find("Settings")->Get<SortingOverridableView>();
    EXPECT_EQ(top(), "Curtain");
    settings.SetSortingLayer("MiddleUI", 1);
    EXPECT_EQ(top(), "Glow");
    settings.ResetSorting();
    StepFrame(0);
    EXPECT_EQ(top(), "Curtain");
    EXPECT_FALSE(root.Find("Settings/Glow")->IsActive());
}

}    // namespace
}    // namespace Tessaro
