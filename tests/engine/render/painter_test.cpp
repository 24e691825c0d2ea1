/*
 * Draws shapes through a ScreenPainter into a MemoryTarget and checks the pixels that come out:
 * covered areas, single colours, or equality with a second way of drawing the same. The camera
 * sets how many pixels a unit takes, the painter turns shapes into triangles, and the target gives
 * the picture when it is read. No frame loop runs here, so the tests raise the global drawnFrames
 * themselves wherever a new frame is meant to begin.
 */
#include "engine/render/painter.h"

#include <gtest/gtest.h>

#include <numbers>
#include <random>

#include "engine/render/memory_target.h"
#include "engine/render/screen_painter.h"

namespace engine {
namespace {

// A picture of 200 x 100 pixels, 10 to a unit; the world's origin is in its middle.
class Painting : public testing::Test {
protected:
    Painting() {
        _camera.FitScreen({200, 100});
        // Half of the height is 5 units, so 100 pixels show 10 units, and the origin falls on
        // pixel (100, 50).
        _camera.SetHalfHeight(5);
        drawnFrames++;
    }
    ScreenPainter& Start(Vec2 position = {}, float degrees = 0, Vec3 scale = {1, 1, 1}) {
        _painter.SetFrame(Matrix::From(position, Quaternion::FromAngles({0, 0, degrees}), scale));
        return _painter;
    }
    // Rows are stored from the top, so At(109, 50) reads column 109 of row 49.
    Color At(int x, int y) { return UnpackPixel(_target.Read()->Row(99 - y)[x]); }    // from the lower left
    double Covered() {                                                                // by white on black, in pixels
        double sum = 0;
        const auto frame = _target.Read();
        // One channel is enough, as white on black has the same value in all of them. A pixel that
        // is half covered adds about 0.5, which makes the sum an area even with smooth edges.
        for (const std::uint32_t pixel : frame->pixels) sum += (pixel & 255) / 255.0;
        return sum;
    }

    Camera _camera;
    // The target and the camera must be declared before the painter, which is built from them.
    MemoryTarget _target{200, 100};
    ScreenPainter _painter{_target, _camera};
    const SpritePtr _white = std::make_shared<Sprite>("white", Texture::Blank(40, 20), Rect{0, 0, 40, 20},
                                                      Vec2{0.5f, 0.5f}, SpriteBorders{5, 5, 5, 5});
};

TEST_F(Painting, AHugeCircleHasABoundedNumberOfCorners) {
    struct Counter : ScreenPainter {
        using ScreenPainter::ScreenPainter;
        // Only counts and doesn't pass the corners on, so nothing is drawn to the target.
        void Triangles(const Texture*, std::span<const Corner> drawn) override { corners += drawn.size(); }
        std::size_t corners = 0;
    } painter(_target, _camera);
    // The circle is 1e9 units wide, or 1e10 pixels. If the number of corners grew in step with the
    // radius, this would run out of memory or time.
    painter.DrawSector(*_white, {-5e8f, -5e8f, 1e9f, 1e9f}, 0, 360, {}, /*round=*/true);
    EXPECT_GT(painter.corners, 0u);
    EXPECT_LT(painter.corners, 10'000u);
}

// The expected number is the area in units, times the scale, times 100 pixels to a square unit:
// "squeezed" is 4 * 2 * 0.5 * 0.25 * 100 = 100. Parts of a sliced or tiled sprite that overlap or
// leave a gap would shift the sum, and so would a mirrored sprite that is dropped because its
// corners run the other way round.
TEST_F(Painting, CoversWhatItShouldWithSmoothEdgesAndNoSeams) {
    struct Case {
        const char* what;
        SpriteDrawing drawing;
        Rect place;
        float degrees;
        Vec3 scale;
        double pixels;
    };
    for (const Case& c :
         {Case{"upright", SpriteDrawing::Simple, {-2, -1, 4, 2}, 0, {1, 1, 1}, 800},
          Case{"turned", SpriteDrawing::Simple, {-2, -1, 4, 2}, 13, {1, 1, 1}, 800},
          Case{"mirrored", SpriteDrawing::Sliced, {-3, -2, 6, 4}, 0, {-1, 1, 1}, 2400},
          Case{"sliced and turned", SpriteDrawing::Sliced, {-3, -2, 6, 4}, -7, {1, 1, 1}, 2400},
          Case{"smaller than its borders", SpriteDrawing::Sliced, {-0.3f, -0.3f, 0.6f, 0.6f}, 0, {1, 1, 1}, 36},
          Case{"tiled with a cut", SpriteDrawing::Tiled, {-3, -2, 6, 3}, 30, {1, 1, 1}, 1800},
          Case{"squeezed", SpriteDrawing::Simple, {-2, -1, 4, 2}, 45, {0.5f, 0.25f, 1}, 100}}) {
        _target.Clear();
        Start({1, 0}, c.degrees, c.scale).DrawSprite(*_white, c.place, c.drawing, {}, 0.1f);
        // The room is one percent and two pixels more, so 800 may be off by 10 and the tiny 36 by
        // 2.36.
        EXPECT_NEAR(Covered(), c.pixels, 0.01 * c.pixels + 2) << c.what;
        // The frame's origin is at pixel (110, 50), so this pixel lies next to the middle of each
        // shape and must be fully white. A seam through the middle would darken it.
        EXPECT_EQ(At(109, 50), (Color{1, 1, 1, 1})) << c.what;
    }
}

TEST_F(Painting, CutsSectorsSmoothly) {
    // The radius of 2 units is 20 pixels, which gives 400 times pi, and the square around it has
    // 40 * 40 = 1600.
    const double circle = 400 * std::numbers::pi;
    struct Case {
        float from, to;
        bool round;
        double pixels;
    };
    // The cases include a full turn that starts below zero, and a cut from 45 to 225 degrees,
    // which halves the square along its diagonal.
    for (const auto& [from, to, round, pixels] :
         {Case{0, 360, true, circle}, Case{0, 90, true, circle / 4}, Case{100, 360, true, circle * 26 / 36},
          Case{0, 360, false, 1600}, Case{-30, 330, false, 1600}, Case{45, 225, false, 800}, Case{0, 0, true, 0}}) {
        _target.Clear();
        Start().DrawSector(*_white, {-2, -2, 4, 4}, from, to, {}, round);
        // For the empty sector the room is zero too, so not even a faint pixel may be left.
        EXPECT_NEAR(Covered(), pixels, 0.03 * pixels) << from << " to " << to;
    }
}

TEST_F(Painting, ShowsPixelsAsTheyAreAndBlendsThem) {
    const auto texture = Texture::Blank(3, 2, {1, 0, 0, 1});
    texture->SetPixel(1, 0, {0, 1, 0, 0.5f});
    texture->SetPixel(2, 1, {0, 0, 1, 1});
    // The texture of 3 x 2 pixels covers 0.3 x 0.2 units, exactly one pixel for each of its own.
    // The frame is off by 0.2 and 0.3 of a pixel, which must not mix neighbouring colours.
    Start({0.02f, 0.03f}).Picture(*texture, {0, 0, 3, 2}, {0, 0, 0.3f, 0.2f}, {1, 1, 1, 1});
    EXPECT_EQ(At(100, 50), (Color{1, 0, 0, 1}));
    EXPECT_NEAR(At(101, 50).g, 0.5f, 0.005f);
    EXPECT_EQ(At(102, 51), (Color{0, 0, 1, 1}));
    EXPECT_EQ(At(103, 51), (Color{0, 0, 0, 1}));

    // In pixels the clip ends at column 50, so that is the first one outside.
    const Rect clip{-10, -5, 5, 10};
    _painter.SetClip(&clip);
    _painter.SetOpacity(0.5f);
    const Painter::Corner corners[]{
        {{-10, -5}, {}, {1, 1, 0, 0.5f}}, {{10, -5}, {}, {1, 1, 0, 0.5f}}, {{-10, 5}, {}, {1, 1, 0, 0.5f}}};
    Start().Triangles(/*texture=*/nullptr, corners);
    // The corner's alpha of 0.5 times the opacity of 0.5 leaves a quarter of the colour over
    // black.
    EXPECT_NEAR(At(20, 20).r, 0.25f, 0.005f);
    // Inside the clip but above the triangle's slope, which at this height reaches only to column
    // 10.
    EXPECT_EQ(At(20, 95), (Color{0, 0, 0, 1}));
    EXPECT_EQ(At(50, 5), (Color{0, 0, 0, 1}));    // outside the clip
}

// Drawing that is put off to the end of the frame, without what is hidden, looks as if done at once.
TEST(MemoryTargetTest, HiddenPartsDontShow) {
    Camera camera;
    camera.FitScreen({400, 240});
    camera.SetHalfHeight(12);
    drawnFrames++;
    const auto mottled = Texture::Blank(300, 200), framed = Texture::Blank(200, 200);
    // Neighbouring pixels differ, so that a part drawn from a slightly wrong place changes the
    // picture.
    for (int x = 0; x < 300; x++)
        for (int y = 0; y < 200; y++) mottled->SetPixel(x, y, {x / 300.f, y / 200.f, (x ^ y) % 7 / 7.f, 1});
    for (int i = 0; i < 200; i++) framed->SetPixel(i, 0, {0, 0, 0, 0});    // lets the lowest row through
    const Sprite sprite("mottled", mottled, {0, 0, 300, 200}), panel("framed", framed, {0, 0, 200, 200});

    // Finishing after each sprite leaves the target no later one to hide it by. Without that, all
    // sprites wait for Read, which may drop what is covered. The pixels are returned as a copy,
    // because the target ends with the call.
    const auto draw = [&](bool atOnce) {
        MemoryTarget target(400, 240);
        ScreenPainter painter(target, camera);
        const auto show = [&](const Sprite& shown, Rect place, float degrees, Color color = {}) {
            painter.SetFrame(Matrix::From({}, Quaternion::FromAngles({0, 0, degrees}), {1, 1, 1}));
            painter.DrawSprite(shown, place, SpriteDrawing::Simple, color, 0.1f);
            if (atOnce) target.Finish();
        };
        show(sprite, {-19.7f, -11.3f, 37.1f, 22.9f}, 0);
        show(sprite, {-9, -9, 18, 18}, 30, {1, 0.5f, 1, 0.6f});
        show(panel, {-15, -10, 20, 20}, 0);
        show(sprite, {2, -8, 15, 10}, 0, {1, 1, 1, 0.5f});
        show(sprite, {-9, -10, 14, 14}, 0);    // beside each other: together they hide the most
        show(sprite, {5, -10, 12, 14}, 0);
        show(sprite, {-3, -3, 6, 6}, 200, {1, 1, 0, 0.5f});
        return target.Read()->pixels;
    };
    EXPECT_EQ(draw(false), draw(true));
}

// Only what has changed since the last frame is drawn; the picture is the same as if all were.
TEST(MemoryTargetTest, ChangesShowAsInANewPicture) {
    Camera camera;
    camera.FitScreen({400, 240});
    camera.SetHalfHeight(12);
    const auto mottled = Texture::Blank(150, 100);
    // The alpha is 0, 0.5 or 1, so one sprite has clear, half clear and solid pixels side by side.
    for (int x = 0; x < 150; x++)
        for (int y = 0; y < 100; y++) mottled->SetPixel(x, y, {x / 150.f, y / 100.f, 1, (x ^ y) % 3 / 2.f});
    const Sprite sprites[]{{"mottled", mottled, {0, 0, 150, 100}},
                           {"plain", Texture::Blank(150, 150), {0, 0, 150, 150}, {}, {5, 5, 5, 5}}};
    struct Piece {
        // A reference can't be assigned again, so a Piece can't either. That is why the list holds
        // pointers and a changed piece is replaced as a whole.
        const Sprite& sprite;
        Rect place;
        float degrees;
        Color color;
        bool glows, isClipped;
    };
    std::mt19937 random(1);
    // The limit must be above zero. The generator and its seed are fixed, and the entries in the
    // braces below are evaluated from left to right, so each run draws the same pieces.
    const auto below = [&](int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); };
    const auto anyPiece = [&] {
        return std::make_unique<Piece>(Piece{sprites[below(2)],
                                             {below(300) / 10.f - 20, below(200) / 10.f - 12, 3 + below(150) / 10.f, 9},
                                             below(3) ? 0.f : below(360),
                                             {1, below(2) / 2.f, 1, below(2) ? 1 : 0.4f},
                                             below(5) == 0,
                                             below(4) == 0});
    };
    std::vector<std::unique_ptr<Piece>> pieces;
    MemoryTarget kept(400, 240);
    for (int frame = 0; frame < 150; frame++) {
        drawnFrames++;
        // May be the end of the list, which is a fine place to insert but must not be erased or
        // replaced. With no pieces it is always the end.
        const auto any = pieces.begin() + below(static_cast<int>(pieces.size()) + 1);
        switch (below(5)) {
            case 0: {
                // Drawn in a statement of its own, since the order in which a call's arguments are
                // evaluated isn't fixed. The pixel changes within a texture that sprites already
                // use, so the target has to notice more than moved or recoloured pieces.
                const int y = below(100);
                mottled->SetPixel(below(150), y, {1, 0, 0, 1});
                break;
            }
            case 1:
                if (any != pieces.end()) pieces.erase(any);
                break;
            case 2:
                if (any != pieces.end()) *any = anyPiece();
                break;
            // Two of the five numbers come here, so the list tends to grow, up to 20 pieces. A
            // full list leaves the frame as it was, which is worth checking too.
            default:
                if (pieces.size() < 20) pieces.insert(any, anyPiece());
        }
        // A new target has no earlier frame to keep anything from, so it shows what the kept one
        // should look like.
        MemoryTarget anew(400, 240);
        for (MemoryTarget* target : {&kept, &anew}) {
            target->Clear();
            ScreenPainter painter(*target, camera);
            for (const auto& piece : pieces) {
                const Rect clip{-9, -7, 15, 11};
                painter.SetClip(piece->isClipped ? &clip : nullptr);
                painter.SetGlow(piece->glows);
                painter.SetFrame(Matrix::From({}, Quaternion::FromAngles({0, 0, piece->degrees}), {1, 1, 1}));
                painter.DrawSprite(piece->sprite, piece->place, SpriteDrawing::Sliced, piece->color, 0.1f);
            }
            target->Finish();
        }
        // Compared within ASSERT_TRUE so that a failure doesn't print 96,000 pixels, and stops at
        // the first frame that differs.
        ASSERT_TRUE(kept.Read()->pixels == anew.Read()->pixels) << "frame " << frame;
    }
}

}    // namespace
}    // namespace engine
