#include <gmock/gmock.h>

#include "shell/logging/FpsLoggerBehaviour.h"
#include "shell/register.h"
#include "tests/engine/ui/ui_fixture.h"
#include "tests/support/fakes/log_lines.h"

namespace Tessaro {
namespace {

using engine::StepFrame;
using FrameRateLog = tests::UiTest;

TEST_F(FrameRateLog, ShowsTheRateNowAndThenAndSumsItUp) {
    RegisterShell(engine::components);
    const engine::Node& root = Load(R"(
        <node><Canvas/><FpsLoggerBehaviour fpsText="Rate"/>
            <node name="Rate"><Text/></node>
            <node name="Other"/>
        </node>)");
    const auto log = fakes::LogLines::Listen();
    FpsLogger logger;
    logger.StartFpsSnapsWithInterval(1);    // nobody measures yet
    logger.SetLogger(root.Get<FpsLoggerBehaviour>());
    const engine::Text& text = *root.Find("Rate")->Get<engine::Text>();
    StepFrame(0.0169);
    EXPECT_EQ(text.GetText(), "59 FPS");
    StepFrame(0.1);
    EXPECT_EQ(text.GetText(), "59 FPS");    // for five seconds

    logger.StartFpsSnapsWithInterval(1);
    EXPECT_EQ(text.GetText(), "10 FPS");
    EXPECT_EQ(root.Child("Rate")->Place(), 1);
    for (const double seconds : {0.02, 0.5, 0.5}) StepFrame(seconds);
    EXPECT_EQ(text.GetText(), "2 FPS");
    logger.LogFpsAverage("lobby");
    Logger::SetLogger(nullptr);
    EXPECT_THAT(log->lines, testing::ElementsAre("Info: Fps info for lobby:\nAverage: 6\nHighest:50\nLowest:2"));
}

}    // namespace
}    // namespace Tessaro
