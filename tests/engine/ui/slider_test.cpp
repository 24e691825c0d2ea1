/*
 * Drives a slider by simulated touches and by direct calls, and compares its value, the knob's
 * place, the fill's share and the events. Queued input takes effect while frames are stepped, so
 * checks after touches follow run().
 */
#include "engine/ui/slider.h"

#include "tests/engine/ui/ui_fixture.h"

using namespace engine;

namespace {

class SliderTest : public tests::UiTest {};

TEST_F(SliderTest, MovesUnderTheFingerAndByCode) {
    Node& root = Load(R"(
        <node><Canvas/>
            <node name="Bet"><Rectangle size="200 20"/><Image/><Slider maximum="1000" value="3000" fill="Fill" knob="Knob"/>
                <node name="Fill"><Rectangle fill="Both"/><Image/></node>
                <node name="Knob"><Rectangle size="40 40"/><Image/></node>
            </node>
        </node>)");
    Slider& slider = *root.Find("Bet")->Get<Slider>();
    Image& fill = *root.Find("Bet/Fill")->Get<Image>();
    std::string events;
    const Subscription onChanged =
        slider.onChanged.Add([&](float value) { events += std::to_string(std::lround(value)) + " "; });
    const auto run = [] {
        do StepFrame(0.02);
        while (!input.IsIdle());
    };
    run();
    // The 3000 is cut to the maximum, so the knob's middle sits at the track's right end, 100, and
    // its corner at 80.
    EXPECT_EQ(slider.Value(), 1000);
    EXPECT_EQ(Placed(root, "Bet/Knob"), (Rect{80, -20, 40, 40}));

    input.Click("Fill");    // the middle of the track
    run();
    EXPECT_EQ(fill.Fill(), 0.5f);
    // One interface unit is one and a half pixels here. The knob is taken beside its middle, and doesn't jump.
    const Vec2 beside = camera.ToScreen({}) + Vec2{15, 0};
    input.Press(beside);
    input.Wait();
    input.MoveTo(beside + Vec2{30, 0});
    input.Wait();
    input.MoveTo(beside - Vec2{3000, 0});
    input.Release();
    run();
    // Thirty pixels are 20 of the track's 200 units, which makes 600 of 500. Pressing alone raises
    // nothing.
    EXPECT_EQ(events, "500 600 0 ");

    events.clear();
    slider.SetValueQuietly(700);
    slider.SetValue(700);
    slider.SetRange(100, 600);
    slider.SetValue(-5);
    // The quiet 700 and the equal SetValue raise nothing; the new range then cuts 700 to 600, and
    // -5 to 100.
    EXPECT_EQ(events, "600 100 ");
    EXPECT_EQ(fill.Fill(), 0);
}

}    // namespace
