#include "engine/ui/image.h"

#include "engine/render/surface.h"
#include "engine/render/texture.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace engine;

namespace {

// A screen of 128 x 72 pixels: ten units to each.
class ImageTest : public tests::UiTest {
protected:
    ImageTest() { OpenPicture(128, 72); }
    ~ImageTest() override { CloseSurface(); }

    static bool IsRed(Vec2 place) {
        const Color color = ReadFrame()->Pixel(static_cast<int>(place.x / 10), static_cast<int>(place.y / 10));
        return color.r > 0.9f && color.g < 0.1f;
    }
};

TEST_F(ImageTest, ShowsThePartThatIsFilled) {
    // Whether the lower left, upper left, upper right and far lower right are filled.
    const struct {
        std::string from;
        std::array<bool, 4> shows;
    } cases[] = {{"Left", {1, 1, 1, 0}}, {"Clockwise", {1, 0, 1, 1}}, {"Counterclockwise", {1, 1, 0, 1}}};
    for (const auto& [from, shows] : cases) {
        Node& root = Load("<node><Canvas/><node name='A'><Rectangle at='BottomLeft' position='100 100' size='400 400'/>"
                          "<Image color='#FF0000' fill='0.75' fillFrom='" +
                          from + "'/></node></node>");
        root.Find("A")->Get<Image>()->SetSprite(Sprite::Whole(Texture::Blank(4, 4)));
        StepFrame(0);
        const Vec2 places[]{{205, 205}, {205, 395}, {355, 395}, {455, 205}};
        for (int i = 0; i < 4; ++i) EXPECT_EQ(IsRed(places[i]), shows[i]) << from << " " << i;
        root.DestroyNow();
    }
}

TEST_F(ImageTest, IsCutByMasksAndToACircle) {
    const Node& root = Load(R"(
        <node><Canvas/>
            <node name="Window"><Rectangle at="BottomLeft" size="400 400"/><Mask/>
                <node name="A"><Rectangle at="BottomLeft" size="600 400"/><Image color="#FF0000" round="true"/></node>
            </node>
        </node>)");
    root.Find("Window/A")->Get<Image>()->SetSprite(Sprite::Whole(Texture::Blank(4, 4)));
    StepFrame(0);
    EXPECT_TRUE(IsRed({300, 200}));
    EXPECT_FALSE(IsRed({15, 15}));
    EXPECT_TRUE(IsRed({385, 200}));
    EXPECT_FALSE(IsRed({415, 200}));
}

TEST_F(ImageTest, KeepsItsProportionsWhenOneSideIsGiven) {
    const Node& root = Load(R"(
        <node><Canvas/>
            <node name="Own"><Image sprite="tiles/red_05"/></node>
            <node name="Low"><Rectangle height="50"/><Image sprite="tiles/red_05"/></node>
            <node name="Sliced"><Rectangle width="500"/><Image sprite="ui/button_primary"/></node>
        </node>)");
    StepFrame(0);
    const Rectangle &own = RectangleOf(root, "Own"), &low = RectangleOf(root, "Low");
    EXPECT_NEAR(own.Width(), 1.36f * 96, 0.5);
    EXPECT_NEAR(low.Width() / low.Height(), own.Width() / own.Height(), 0.01);
    EXPECT_NEAR(RectangleOf(root, "Sliced").Height(), 92 / 1.5f, 0.01);
}

}    // namespace
