#include "engine/device/application.h"

#include <gtest/gtest.h>

#include "engine/scene/scenes.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "tests/support/temporary_directory.h"

using namespace engine;

namespace {

std::vector<std::string> heard;

struct Listener : Component {
    void OnFocus(bool focus) override { heard.push_back(focus ? "hook focus" : "hook no focus"); }
    void OnPause(bool pause) override { heard.push_back(pause ? "hook pause" : "hook return"); }
    void OnQuit() override { heard.push_back("hook quit"); }
};

TEST(Application, TellsComponentsThenListenersOfEachChangeOnce) {
    const tests::TemporaryDirectory directory;
    files::SetDataDirectory(directory.Path());
    heard.clear();
    Application application;
    const Subscription subscriptions[] = {
        application.FocusChanged.Subscribe([](bool focus) { heard.push_back(focus ? "focus" : "no focus"); }),
        application.PauseChanged.Subscribe([](bool) { throw std::runtime_error("one listener's failure"); }),
        application.PauseChanged.Subscribe([](bool pause) { heard.push_back(pause ? "pause" : "return"); }),
        application.Quitting.Subscribe([] { preferences.SetInt("last words", 1); })};
    scenes.Register("Listening", [] { Node::Make("Listener")->Add<Listener>(); });
    scenes.Load("Listening");

    application.SetFocus(true);    // it has it already
    application.SetFocus(false);
    for (const bool paused : {true, true, false}) application.SetPaused(paused);
    application.End();
    application.End();
    EXPECT_EQ(heard, (std::vector<std::string>{"hook no focus", "no focus", "hook pause", "pause", "hook return",
                                               "return", "hook quit"}));
    preferences.Reload();
    EXPECT_EQ(preferences.GetInt("last words"), 1);

    scenes.Clear();
    files::SetDataDirectory("");
    preferences.Reload();
}

}    // namespace
