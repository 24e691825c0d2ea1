#include "engine/device/open_address.h"
#include "engine/ui/text.h"
#include "shell/register.h"
#include "shell/utils/TextSizeSynchronizer.h"
#include "shell/utils/TopHitLayer.h"
#include "tests/engine/ui/ui_fixture.h"

namespace Tessaro {
namespace {

using engine::Node, engine::StepFrame, engine::Text;

class SceneHelpers : public tests::UiTest {
protected:
    SceneHelpers() { RegisterShell(engine::components); }
    ~SceneHelpers() override { engine::texts.SetLanguage("tr"); }
};

TEST_F(SceneHelpers, TextsShareTheSmallestSizeThatFits) {
    const Node& root = Load(R"(
        <node><Canvas/><TextSizeSynchronizer texts="Short, Long, Hidden"/>
            <node name="Short"><Rectangle size="200 40"/><Text text="Al" fontSize="30"/></node>
            <node name="Long"><Rectangle size="200 40"/><Text key="connection_lost_message" fontSize="30" smallest="2"/></node>
            <node name="Hidden" active="false"><Rectangle size="10 40"/><Text text="Davet et" fontSize="30"/></node>
        </node>)");
    Text &shortText = *root.Find("Short")->Get<Text>(), &longText = *root.Find("Long")->Get<Text>();
    const auto settle = [&] {
        for (int i = 0; i < 2; ++i) StepFrame(0);
        EXPECT_EQ(shortText.FontSize(), longText.FontSize());
        EXPECT_EQ(root.Find("Hidden")->Get<Text>()->FontSize(), longText.FontSize());
        EXPECT_LE(longText.RenderedSize().x, 200);
        return longText.FontSize();
    };
    const float turkish = settle();
    EXPECT_LT(turkish, 30);
    engine::texts.SetLanguage("en");
    EXPECT_NE(settle(), turkish);
    longText.SetText("Ver");
    root.Get<TextSizeSynchronizer>()->SyncManually();
    EXPECT_EQ(settle(), 30);
}

TEST_F(SceneHelpers, TheTopLayerHearsAPressAnywhereAndLetsTheNextOnesThrough) {
    const Node& root =
        Load(R"(<node><node name="Top"><BoxCollider size="1 1"/><TopHitLayer boxCollider="Top"/></node></node>)");
    auto& layer = *root.Find("Top")->Get<TopHitLayer>();
    auto& collider = *root.Find("Top")->Get<engine::BoxCollider>();
    int clicks = 0;
    const auto subscription = layer.onClick.Add([&] { ++clicks; });
    engine::input.Press({1, 1});
    engine::input.Release();
    StepFrame(0);
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(collider.IsEnabled());
    layer.Enable();
    EXPECT_TRUE(collider.IsEnabled());
    layer.Disable();
    engine::input.Press({1, 1});
    StepFrame(0);
    EXPECT_EQ(clicks, 1);
}

TEST_F(SceneHelpers, LinksInTextsOpenUnlessTheyLeadElsewhere) {
    const Node& root = Load(R"(
        <node><Canvas/>
            <node name="A"><Rectangle size="400 60"/><HyperlinkText tmpText="A"/>
                <Text text="&lt;link=&quot;https://example.com&quot;&gt;Kurallar&lt;/link&gt;" rich="true"/></node>
        </node>)");
    std::vector<std::string> opened;
    const auto subscription =
        engine::addressOpened.Subscribe([&](const std::string& address) { opened.push_back(address); });
    const auto click = [] {
        engine::input.Click("A");
        for (int i = 0; i < 3; ++i) StepFrame(0.1);
    };
    StepFrame(0);
    click();
    root.Find("A")->Get<Text>()->SetText("<link=\"file:///etc/passwd\">Kurallar</link>");
    click();
    EXPECT_EQ(opened, std::vector<std::string>{"https://example.com"});
}

TEST_F(SceneHelpers, ATextInTheWorldGetsALayer) {
    const Node& root =
        Load(R"(<node><Text text="1"/><SortingLayerExposer sortingLayerName="Tile" sortingOrder="3"/></node>)");
    EXPECT_EQ(*root.Get<Text>()->OwnOrder(), (engine::DrawOrder{engine::Layer::Tile, 3}));
}

}    // namespace
}    // namespace Tessaro
