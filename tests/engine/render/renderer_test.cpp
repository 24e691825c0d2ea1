/*
 * Checks sprite renderers and particle effects as components of one node, and the copying of the
 * screen into a texture. Time moves only where a test updates the scenes, draws a frame or steps
 * to the frame's end. Scenes and surface are global, so the fixture clears both after each test.
 */
#include <gtest/gtest.h>

#include "engine/render/particle_effect.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/surface.h"
#include "engine/scene/fields.h"
#include "engine/scene/scenes.h"

namespace engine {
namespace {

class Renderers : public testing::Test {
protected:
    ~Renderers() override {
        scenes.Clear();
        CloseSurface();
    }
    Node& node = *Node::Make("node").Get();
};

// Sets a component's fields as a view file does.
class Setter : public Fields {
public:
    Setter(Component& component, std::map<std::string, std::string> values) : _values(std::move(values)) {
        // Describe calls back into Plain for the fields, so the values must be stored by then.
        component.Describe(*this);
    }

protected:
    void Plain(const char* name, const PlainField& field, Need) override {
        // A field without a value keeps its default, and a value whose name fits no field is
        // passed over silently.
        if (const auto value = _values.find(name); value != _values.end()) field.read(value->second, field.field);
    }

private:
    std::map<std::string, std::string> _values;
};

TEST_F(Renderers, TellTheirBoundsInTheWorld) {
    auto* renderer = node.Add<SpriteRenderer>();
    renderer->SetSprite(Sprite::Whole(Texture::Blank(288, 144), {0, 0}));
    node.SetLocalPosition({1, 2});
    node.SetLocalScale({2, 1, 0});
    node.SetLocalAngles({0, 0, 90});
    // The sprite measures 2 x 1 units, and 4 x 1 when scaled. A quarter turn about its lower left
    // corner puts it at x from -1 to 0 and y from 0 to 4, and the node's position adds (1, 2).
    const Rect turned = renderer->Bounds();
    EXPECT_NEAR(turned.x, 0, 1e-5);
    EXPECT_NEAR(turned.y, 2, 1e-5);
    EXPECT_NEAR(turned.width, 1, 1e-5);
    EXPECT_NEAR(turned.height, 4, 1e-5);
    // Has no effect on a simple sprite, which keeps its own size until it is sliced.
    renderer->SetSize({7, 5});
    EXPECT_EQ(renderer->Size(), Vec2(2, 1));
    renderer->SetDrawing(SpriteDrawing::Sliced);
    EXPECT_EQ(renderer->Size(), Vec2(7, 5));
}

TEST_F(Renderers, RunParticlesFromTheDelayToTheEndOfTheirLives) {
    auto* effect = node.Add<ParticleEffect>();
    Setter(*effect,
           {{"sprites", "ui/star_full"}, {"burst", "5"}, {"startDelay", "1"}, {"duration", "2"}, {"life", "0.5 0.5"}});
    EXPECT_EQ(effect->Duration(), 2);
    // The steps reach 0.9, 1.1, 1.7 and 3.7 seconds. The burst comes at 1 and its particles are
    // gone at 1.5, while the effect plays on until delay and duration end at 3.
    const auto step = [](float seconds) { scenes.Update(seconds); };
    effect->Play();
    step(0.9f);
    EXPECT_FALSE(effect->HasParticles());
    step(0.2f);
    EXPECT_TRUE(effect->HasParticles());
    step(0.6f);
    EXPECT_FALSE(effect->HasParticles());
    EXPECT_TRUE(effect->IsPlaying());
    step(2);
    EXPECT_FALSE(effect->IsPlaying());

    effect->SetStartDelay(0);
    effect->Play();
    // Without a delay the burst is there at once, before any update.
    EXPECT_TRUE(effect->HasParticles());
    node.SetActive(false);
    EXPECT_FALSE(effect->HasParticles());
    EXPECT_FALSE(effect->IsPlaying());
}

TEST_F(Renderers, AreCapturedAtTheEndOfTheFrame) {
    node.SetLocalScale({100, 100, 1});
    auto* renderer = node.Add<SpriteRenderer>();
    renderer->SetSprite(Sprite::Whole(Texture::Blank(10, 10)));
    renderer->SetColor({1, 0, 0, 1});
    const auto picture = Texture::Blank(2, 2);
    renderer->StartRoutine(CaptureScreen(picture));
    scenes.StepEndOfFrame();
    EXPECT_EQ(picture->Width(), 2);    // there is no picture to copy yet

    OpenPicture(64, 36);
    // The routine waits for the end of the frame, so drawing alone leaves the texture at its old
    // size.
    renderer->StartRoutine(CaptureScreen(picture));
    DrawFrame();
    EXPECT_EQ(picture->Width(), 2);
    scenes.StepEndOfFrame();
    EXPECT_EQ(picture->Width(), 64);
    EXPECT_EQ(picture->Pixel(30, 30), (Color{1, 0, 0, 1}));
}

}    // namespace
}    // namespace engine
