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
    void OnFocus(bool focus) override { heard.push_back(focus ? "focus" : "no focus"); }
    void OnPause(bool pause) override { heard.push_back(pause ? "pause" : "return"); }
    void OnQuit() override {
        heard.push_back("quit");
        preferences.SetInt("last words", 1);
    }
};

TEST(Application, TellsComponentsOfEachChangeOnce) {
    const tests::TemporaryDirectory directory;
    files::SetDataDirectory(directory.Path());
    heard.clear();
    Application application;
    scenes.Register("Listening", [] { Node::Make("Listener")->Add<Listener>(); });
    scenes.Load("Listening");

    application.SetFocus(true);    // it has it already
    application.SetFocus(false);
    for (const bool paused : {true, true, false}) application.SetPaused(paused);
    application.End();
    application.End();
    EXPECT_EQ(heard, (std::vector<std::string>{"no focus", "pause", "return", "quit"}));
    preferences.Reload();
    EXPECT_EQ(preferences.GetInt("last words"), 1);

    scenes.Clear();
    files::SetDataDirectory("");
    preferences.Reload();
}

}    // namespace
