#include "dev_scenarios/Scenarios.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <sstream>

#include "core_runtime/results/Preconditions.h"
#include "dev_scenarios/harness/ScenarioRunner.h"
#include "engine/device/program.h"
#include "engine/scene/view_file.h"
#include "tests/support/temporary_directory.h"

namespace {

using namespace dev_scenarios;
using testing::EndsWith, testing::HasSubstr;

std::string DeveloperProgram() { return std::filesystem::canonical("/proc/self/exe").parent_path() / "okey_dev"; }

std::vector<std::string> ClassNames() {
    std::vector<std::string> names;
    for (const ScenarioList all = AllScenarios(); const ScenarioClass& each : all.Classes()) names.push_back(each.name);
    return names;
}

using Scenarios = testing::TestWithParam<std::string>;

TEST_P(Scenarios, PassWithoutADeveloper) {
    std::ostringstream report;
    EXPECT_TRUE(PlayScenariosApart(AllScenarios().Called(GetParam()), DeveloperProgram(), {}, report)) << report.str();
}

INSTANTIATE_TEST_SUITE_P(All, Scenarios, testing::ValuesIn(ClassNames()), [](const auto& each) { return each.param; });

struct Mixed : Scenario {
    void Passes() { WaitForKey(engine::Key::Escape); }
    void ExpectsInVain() { Expect(false, "pigs fly"); }
    void NeverEnds() {
        WaitUntil([] { return false; });
    }
    void LacksAView() { engine::LoadView("NoSuchView"); }
    void BreaksAPrecondition() {
        Vantor::Core::ErrorHandling::Preconditions::NotNullOrEmpty(std::string(), "{0} is missing", "the name");
    }
    void ThrowsElsewhere() {
        engine::mainThread.Post([] { throw std::runtime_error("thrown in a frame"); });
        WaitFrame();
    }
};

ScenarioList MixedList() {
    ScenarioList list;
    list.Add<Mixed>("Mixed",
                    {SCENARIO(Mixed, ExpectsInVain), SCENARIO(Mixed, NeverEnds), SCENARIO(Mixed, LacksAView),
                     SCENARIO(Mixed, ThrowsElsewhere), SCENARIO(Mixed, BreaksAPrecondition), SCENARIO(Mixed, Passes)});
    return list;
}

TEST(ScenarioRunner, TellsEachKindOfFailureAndGoesOn) {
    ScriptedStage stage({320, 180}, "");
    std::ostringstream report;
    EXPECT_FALSE(PlayScenarios(MixedList(), stage, report));
    for (const char* line : {"expected that pigs fly\n", "FAILED Mixed.NeverEnds: its time is up\n", "NoSuchView",
                             "thrown in a frame", "the name is missing", "passed Mixed.Passes\n"})
        EXPECT_THAT(report.str(), HasSubstr(line));
    EXPECT_THAT(report.str(), EndsWith("1 passed, 5 failed\n"));
}

TEST(ScenarioRunner, CountsWhatAProcessNeverReportsAsFailed) {
    std::ostringstream report;
    EXPECT_FALSE(PlayScenariosApart(MixedList(), DeveloperProgram(), {}, report));    // which doesn't know them
    EXPECT_THAT(report.str(), HasSubstr("TimeBonusTest.FillAnimTest\n"));             // and lists those it does
    EXPECT_THAT(report.str(), EndsWith("0 passed, 6 failed\n"));
}

TEST(ScenarioRunner, LeavesAPictureAtEachWait) {
    const tests::TemporaryDirectory folder;
    const auto result = engine::RunProgram(DeveloperProgram(), {"--scenario", "OutsideTouchTest", "--unattended",
                                                                "--size", "320x180", "--screenshots", folder.Path()});
    EXPECT_EQ(result.exitCode, 0) << result.output << result.errors;
    EXPECT_TRUE(std::filesystem::exists(folder / "UIComplementButtonTest.OutsideTouchTest.04.png"));
}

}    // namespace
