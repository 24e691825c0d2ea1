#pragma once
#include <gmock/gmock.h>

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/clock.h"
#include "engine/device/screen.h"
#include "engine/frame.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "tests/support/temporary_directory.h"

namespace engine {

void PrintTo(Vec2 vector, std::ostream* out);
void PrintTo(Vec3 vector, std::ostream* out);
void PrintTo(const Rect& rect, std::ostream* out);

}    // namespace engine

namespace tests {

// An empty scene on a screen of 1920 x 1080 without a window, a clock that only the test moves, chance that is the
// same in every run, a profile of its own, and a person with one finger. A path is a node's name or the end of its
// path, "Buttons/Right"; only nodes that are shown count, and with `top` only those inside that one. What can't be done
// throws, which ends the test: the failure names the test's line and the screens that were open.
class SceneTest : public testing::Test {
public:
    using Node = engine::Node;

    // Time.
    static constexpr double FrameTime = 0.05;
    virtual void Step(double seconds);    // one frame
    void Wait(double seconds);            // exactly so long, frame by frame
    void WaitUntil(const std::function<bool()>& isSo, double atMostSeconds = 30, const std::string& forWhat = "");
    Node& WaitFor(std::string_view path, double atMostSeconds = 30);

    // What is on the screen.
    static Node* Find(std::string_view path, const Node* top = nullptr);    // the first one, or null
    static std::vector<Node*> FindAll(std::string_view path, const Node* top = nullptr);
    static Node& TheOnly(std::string_view path, const Node* top = nullptr);
    static std::string TextOf(std::string_view path, const Node* top = nullptr);    // NotShown when there is none
    static constexpr char NotShown[] = "(not shown)";
    static std::string OpenScreens();             // their views, "MainView, SettingsView"
    void TakePicture(const std::string& file);    // PNG

    // The person. After each of these half a second passes, in which popups open and close.
    void Press(std::string_view path, const Node* top = nullptr);    // fails the test when something covers it
    // The second press comes in the frame that hears of the first. PressTwice does so too, and presses again after
    // 0.45 s: late enough for a button that gives time to look. No server answers before the last press, and each hits
    // what lies there by then.
    void DoublePress(std::string_view path, const Node* top = nullptr) { DoublePress(TheOnly(path, top), 0); }
    void PressTwice(std::string_view path, const Node* top = nullptr) { PressTwice(TheOnly(path, top)); }
    void PressTwice(const Node& button) { DoublePress(button, 0.45); }
    void TypeInto(std::string_view path, std::string_view text);
    void PressKey(engine::Key key);    // Escape is the back key

    // No time passes, and whatever lies on top there gets the click.
    void Click(std::string_view path);
    void Resize(int width, int height, engine::Screen::Margins margins = {});

    // Views of the test's own. They go before the game's.
    void WriteView(const std::string& name, const std::string& text);
    Node& Load(const std::string& text, Node* parent = nullptr);

protected:
    SceneTest();
    ~SceneTest() override;
    [[noreturn]] static void GiveUp(const std::string& reason);
    virtual std::shared_ptr<void> Silence() { return nullptr; }    // while it is held, nobody answers

    const TemporaryDirectory folder;    // for the test's files

private:
    void FinishInput();    // in frames of no time, until the finger is done
    void DoublePress(const Node& button, double untilNextPress);

    const TemporaryDirectory _views, _profile;
};

}    // namespace tests
