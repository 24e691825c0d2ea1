/*
 * Loads a popup from markup whose Animator plays the clips under test, steps frames of chosen
 * lengths and reads back the pose and the names that marks have called. Marks reach Listener
 * through its operation OnMark, and `meanwhile` lets a test act on the animator from inside such a
 * call. Open comes first in a test, as it sets the pointers the rest works with.
 */
#include "engine/motion/animator.h"

#include <gmock/gmock.h>

#include "engine/ui/image.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Listener : public Component {
public:
    void Describe(Fields& fields) override { fields.Operation("OnMark", this, &Listener::OnMark); }
    void OnMark(const std::string& name) {
        // Noted before `meanwhile` runs, so the name is kept whatever that call does.
        heard.push_back(name);
        if (meanwhile) meanwhile(name);
    }
    std::vector<std::string> heard;
    std::function<void(const std::string&)> meanwhile;
};

class AnimatorTest : public tests::UiTest {
protected:
    AnimatorTest() { components.Add<Listener>("Listener"); }
    // A popup with these clips. What moves is "Box", and marks call the popup's listener.
    void Open(const std::string& clips, const std::string& values = "") {
        popup = &Load(R"(<node name="Popup"><Canvas/><Listener/><Animator )" + values + ">" + clips + R"(</Animator>
            <node name="Box"><Rectangle size="10 10"/><Image/></node><node name="Glow" position="1 2"/></node>)");
        animator = popup->Get<Animator>();
        listener = popup->Get<Listener>();
        box = popup->Find("Box");
    }
    float X() const { return box->Get<Rectangle>()->AnchoredPosition().x; }

    Node *popup, *box;
    Animator* animator;
    Listener* listener;
};

TEST_F(AnimatorTest, ShowsEveryKindOfValue) {
    // A key is a time followed by its values: "1 10 20" is the point (10, 20) after one second. At
    // 0.75 the position is (7.5, 15) and the angle -67.5, read back as 292.5. Opacity has its
    // first key at 0.5 and holds that value before it, so it is 0 at first and 0.5 at 0.75.
    Open(R"(<clip>
        <move node="Box" easing="Linear" position="0 0 0, 1 10 20" angle="0 0, 1 -90"
              scale="0 1 1, 1 2 3" opacity="0.5 0, 1 1"/>
        <move node="Glow" position="0 1 1" active="0 false, 0.5 true"/></clip>)");
    const Image& image = *box->Get<Image>();
    const Node& glow = *popup->Find("Glow");
    EXPECT_FALSE(glow.IsActive());    // the first pose shows at once
    EXPECT_EQ(image.Alpha(), 0);
    StepFrame(0.75);
    EXPECT_TRUE(glow.IsActive());
    EXPECT_EQ(glow.LocalPosition(), Vec3(1, 1));
    EXPECT_EQ(box->Get<Rectangle>()->AnchoredPosition(), Vec2(7.5f, 15));
    EXPECT_NEAR(box->LocalAngles().z, 360 - 67.5, 1e-3);
    EXPECT_EQ(box->LocalScale(), Vec3(1.75f, 2.5f, 1));
    EXPECT_EQ(image.Alpha(), 0.5f);
}

TEST_F(AnimatorTest, CallsEachMarkOnce) {
    // The marks stand out of order in the text but are heard by time, also when one frame passes
    // several. A looping clip is back at its start as soon as it ends, so two frames of one second
    // hear "begin" three times.
    struct {
        const char* loops;
        double frame;
        int count;
        std::vector<std::string> heard;
    } cases[]{
        {"false", 0.1, 12, {"begin", "middle", "end"}},
        {"false", 1, 1, {"begin", "middle", "end"}},
        {"true", 0.1, 12, {"begin", "middle", "end", "begin"}},
        {"true", 1, 2, {"begin", "middle", "end", "begin", "middle", "end", "begin"}},
    };
    for (const auto& [loops, frame, count, heard] : cases) {
        Open(std::string("<clip loops='") + loops + R"('><move node="Box" position="0 0 0, 1 10 0"/>
             <mark at="1" call='Popup:OnMark(end)'/>
             <mark at="0" call='Popup:OnMark(begin)'/><mark at="0.5" call='Popup:OnMark(middle)'/></clip>)");
        for (int i = 0; i < count; ++i) StepFrame(frame);
        EXPECT_EQ(listener->heard, heard) << loops << frame;
        popup->DestroyNow();
    }
}

TEST_F(AnimatorTest, TriggersPlayTheirClipFromTheStart) {
    Open(R"(<clip trigger="Open"><move node="Box" easing="Linear" position="0 0 0, 1.4 14 0"/>
                <mark at="1.4" call='Popup:OnMark(open)'/></clip>
            <clip trigger="Close"><move node="Box" easing="Linear" position="0 14 0, 1.4 0 0"/>
                <mark at="1.4" call='Popup:OnMark(closed)'/></clip>)");
    // At this speed the 1.4 seconds of a clip last one second, so a frame of 0.5 leads to 0.7 and
    // x = 7.
    animator->SetSpeed(1.4f);
    EXPECT_FALSE(animator->IsPlaying());
    animator->Fire("Open");
    StepFrame(0.5);
    EXPECT_NEAR(X(), 7, 1e-4);
    animator->Fire("Open");    // restarted
    EXPECT_EQ(X(), 0);
    listener->meanwhile = [&](const std::string& name) {
        if (name == "open") animator->Fire("Close");
    };
    // 0.9 seconds reach 1.26, short of the mark. The next 0.2 pass it, and its call fires Close in
    // mid-frame. X is then exactly 14, the first pose of Close: what is left of the frame isn't
    // spent on the new clip.
    StepFrame(0.9);
    EXPECT_THAT(listener->heard, IsEmpty());
    StepFrame(0.2);
    EXPECT_EQ(X(), 14);
    for (int i = 0; i < 30; ++i) StepFrame(0.1);
    EXPECT_THAT(listener->heard, ElementsAre("open", "closed"));
    EXPECT_EQ(X(), 0);

    popup->SetActive(false);
    animator->Fire("Open");    // plays once it is shown
    StepFrame(5);
    EXPECT_EQ(listener->heard.size(), 2u);
    popup->SetActive(true);
    StepFrame(1);
    EXPECT_THAT(listener->heard, ElementsAre("open", "closed", "open"));
}

TEST_F(AnimatorTest, FlagsChooseTheClip) {
    Open(
        R"(<clip><move node="Box" position="0 1 0"/></clip><clip flag="IsCollected"><move node="Box" position="0 2 0"/></clip>
            <clip flag="IsReadyToCollect" loops="true"><move node="Box" easing="Linear" position="0 3 0, 1 4 0"/></clip>)");
    EXPECT_EQ(X(), 1);
    animator->SetFlag("IsReadyToCollect", true);
    StepFrame(0.5);
    EXPECT_EQ(X(), 3.5f);
    animator->SetFlag("IsReadyToCollect", true);    // nothing new
    EXPECT_EQ(X(), 3.5f);
    // Both flags are set now, and the clip of IsCollected wins.
    animator->SetFlag("IsCollected", true);
    EXPECT_EQ(X(), 2);
    // Clears the flags, so the clip without one plays again.
    animator->Rebind();
    EXPECT_EQ(X(), 1);
    EXPECT_FALSE(animator->Flag("IsCollected"));
}

TEST_F(AnimatorTest, StandsStillWhileDisabledAndBeginsAnewWhenShown) {
    Open(R"(<clip><move node="Box" easing="Linear" position="0 0 0, 1 10 0"/>
                <mark at="0.5" call='Popup:OnMark(half)'/></clip>)",
         "enabled='false'");
    StepFrame(0.2);
    EXPECT_FALSE(animator->IsPlaying());
    animator->Rebind();
    animator->SetEnabled(true);
    StepFrame(0.2);
    animator->SetEnabled(false);
    StepFrame(5);
    EXPECT_EQ(X(), 2);
    // Goes on from 0.2 and not from the start, so 0.4 more lead past the mark to 0.6. The mark
    // disables the animator, yet the pose of that frame, 6, is still shown.
    animator->SetEnabled(true);
    listener->meanwhile = [&](const std::string&) { animator->SetEnabled(false); };
    StepFrame(0.4);
    StepFrame(1);
    EXPECT_EQ(X(), 6);
    // While disabled this leaves the pose alone, until Advance shows the first one.
    animator->Rebind();
    EXPECT_EQ(X(), 6);
    animator->Advance(0);
    EXPECT_EQ(X(), 0);
    animator->SetEnabled(true);
    StepFrame(0.3);
    popup->SetActive(false);
    StepFrame(1);
    EXPECT_EQ(X(), 3);
    // Being shown again starts the clip anew, unlike being enabled again.
    popup->SetActive(true);
    EXPECT_EQ(X(), 0);

    // The copy's marks call its own listener, which hears "half" once although the original's had
    // heard it before.
    Node& copy = *popup->Copy();
    StepFrame(0.1);
    EXPECT_EQ(copy.Find("Box")->Get<Rectangle>()->AnchoredPosition().x, 1);
    StepFrame(1);
    EXPECT_THAT(copy.Get<Listener>()->heard, ElementsAre("half"));
    popup->DestroyNow();
    StepFrame(1);
}

TEST_F(AnimatorTest, NamesWhatIsWrongWithAClip) {
    // In turn: no node, a position with one number missing, no keys, two keys at one time, a word
    // that is no flag, and an operation the listener lacks. Loading itself has to fail, before a
    // frame is played.
    for (const std::string wrong : {"<move position='0 0 0'/>", "<move node='Box' position='0 1'/>",
                                    "<move node='Box' opacity=''/>", "<move node='Box' opacity='0 1, 0 2'/>",
                                    "<move node='Box' active='0 maybe'/>", "<mark at='1' call='Popup:OnNothing'/>"})
        EXPECT_THROW(Open("<clip>" + wrong + "</clip>"), ViewFileError) << wrong;
}

}    // namespace
