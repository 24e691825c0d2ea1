#include "engine/render/texture.h"

#include <gmock/gmock.h>

#include "engine/render/camera.h"
#include "engine/render/sprite.h"

namespace engine {
namespace {

using testing::HasSubstr;

Bytes BytesOf(const std::string& text) { return {text.begin(), text.end()}; }

std::string Failure(const Bytes& bytes,
                    std::shared_ptr<Texture> (*read)(const Bytes&, std::string) = Texture::FromBytes) {
    try {
        read(bytes, "photo");
        return "none";
    } catch (const std::runtime_error& error) { return error.what(); }
}

TEST(Texture, ComesBackFromItsOwnFiles) {
    const auto picture = Texture::Blank(3, 2, {1, 0, 0, 1});
    picture->SetPixel(2, 0, {0, 0.4f, 1, 0.6f});
    picture->SetPixel(0, 1, {0, 0, 0, 0});
    const auto png = Texture::FromBytes(picture->ToPng(), "a");
    ASSERT_EQ(std::pair(png->Width(), png->Height()), std::pair(3, 2));
    for (int y = 0; y < 2; y++)
        for (int x = 0; x < 3; x++) EXPECT_EQ(png->Pixel(x, y), picture->Pixel(x, y)) << x << " " << y;
    const Color color = png->Pixel(2, 0);
    EXPECT_NEAR(color.g, 0.4f, 0.005f);
    EXPECT_NEAR(color.a, 0.6f, 0.005f);

    const auto jpeg = Texture::FromBytes(Texture::Blank(40, 20, {0, 0, 1, 1})->ToJpeg(10), "b");
    EXPECT_EQ(jpeg->Width(), 40);
    EXPECT_GT(jpeg->Pixel(5, 5).b, 0.9f);
}

TEST(Texture, RefusesWhatIsNoPictureAndSaysWhy) {
    const auto svg = [](const std::string& start) {
        return Failure(BytesOf(start + "<rect width='9' height='9'/></svg>"), Texture::FromDrawing);
    };
    Bytes png = Texture::Blank(64, 64)->ToPng();
    Bytes huge = png;
    huge[17] = 1;    // 65600 wide
    png.resize(png.size() / 2);
    Bytes jpeg = Texture::Blank(640, 640)->ToJpeg(90);
    jpeg.resize(100);
    EXPECT_THAT(Failure({}), HasSubstr("photo: "));
    // Whoever sends one may be hostile.
    EXPECT_THAT(Failure(BytesOf("<svg width='9' height='9'></svg>")), HasSubstr("no JPEG or PNG"));
    EXPECT_THAT(svg("<svg width='3'"), HasSubstr("broken"));
    EXPECT_THAT(svg("<svg>"), HasSubstr("no size"));
    EXPECT_THAT(svg("<svg width='1e9' height='20'>"), HasSubstr("too large"));
    EXPECT_THAT(svg("<svg width='9' height='9' viewBox='0 0 9'>"), HasSubstr("viewBox"));
    EXPECT_THAT(svg("<svg width='9' height='9'><svg width='5' height='5'/>"), HasSubstr("be drawn"));
    EXPECT_THAT(Failure(huge), HasSubstr("too large"));
    EXPECT_THAT(Failure(png), HasSubstr("broken"));
    EXPECT_THAT(Failure(jpeg), HasSubstr("photo: "));
}

TEST(Sprite, IsFoundByNameWithItsSizeAndBorders) {
    const SpritePtr tile = GetSprite("tiles/red_05");
    EXPECT_FLOAT_EQ(tile->Size().x, 1.360f);    // what the table's places rest on
    EXPECT_FLOAT_EQ(tile->Size().y, 1.837f);
    EXPECT_EQ(GetSprite("ui/popup_frame")->GetBorders().top, 120);
    EXPECT_EQ(GetSprite("tiles/red_05"), tile);
    EXPECT_THROW(GetSprite("tiles/red_14"), std::runtime_error);
    EXPECT_THROW(GetSprite("../art/tiles/red_05"), std::runtime_error);
}

TEST(Camera, ShowsTheSameWidthUpToTwoToOne) {
    struct Case {
        Vec2 screen;
        float width, height;
    };
    for (const auto& [screen, width, height] :
         {Case{{1920, 1080}, 13.333f, 7.5f}, Case{{1024, 768}, 13.333f, 10}, Case{{2160, 1080}, 13.333f, 6.667f},
          Case{{2400, 1080}, 14.815f, 6.667f}}) {
        Camera camera;
        camera.FitScreen(screen);
        EXPECT_NEAR(camera.Visible().width, width, 0.001f) << screen.x;
        EXPECT_NEAR(camera.Visible().height, height, 0.001f) << screen.x;
        EXPECT_EQ(camera.ToWorld(screen * 0.5f), Vec2());
        const Vec2 corner = camera.ToScreen(camera.ToWorld({10, 20}));
        EXPECT_NEAR(corner.x, 10, 0.01f);
        EXPECT_NEAR(corner.y, 20, 0.01f);
    }
}

}    // namespace
}    // namespace engine
