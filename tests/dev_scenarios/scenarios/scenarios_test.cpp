#include "dev_scenarios/Scenarios.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <sstream>

#include "app/startup/Views.h"
#include "core_runtime/results/Preconditions.h"
#include "dev_scenarios/harness/ScenarioRunner.h"
#include "dev_scenarios/simulations/TableScenario.h"
#include "engine/device/program.h"
#include "engine/scene/view_file.h"
#include "server_link/models/UserModel.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/temporary_directory.h"
#include "web_api/login/screen/LoginView.h"

namespace {

using namespace dev_scenarios;
namespace GamePlayUtils = Tessaro::Test::Simulation::GamePlayUtils;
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

// What the harness offers and no scenario uses.
struct Spare : Tessaro::Test::Simulation::TableScenario {
    void EntersWithFacebookAndLeaves() {
        AcceptTerms();
        const auto& login = ExpectPresent(FindView<Tessaro::LoginView>(), "the login screen");
        Expect(GetClickableFromView(login, "Safe/Ways/Facebook"), "the button can be clicked");
        Expect(!GetClickableFromView(login, "Safe/Logo"), "the logo can't");
        FacebookLogin();
        Expect(Get<Tessaro::UserModel>()->IsFacebookUser(), "the account is Facebook's");
        ChangeContext(Tessaro::ContextInitializerType::Login);
        WaitUntil([] { return FindView<Tessaro::LoginView>(); });
    }
    void TiesAndIsLeft() {
        Test_Create_Table(GamePlayUtils::GameStart());
        const auto game = Get<Tessaro::ActiveGameModel>();
        ReceiveMockGameResponse(GamePlayUtils::EndGameResultTie());
        Expect(game->GameState() == Tessaro::ActiveGameModel::State::Ending && game->LastWinnerUid == 0, "nobody won");
        Wait(3);
        ReceiveMockGameResponse(GamePlayUtils::UserLeft());
        Expect(!game->GetPlayerFromUserId(1), "the seat is free");
        Wait(1);
    }
};

TEST(ScenarioHarness, OffersWhatNoScenarioUses) {
    RegisterViews();
    ScenarioList list;
    list.Add<Spare>("Spare", {SCENARIO(Spare, EntersWithFacebookAndLeaves), SCENARIO(Spare, TiesAndIsLeft)});
    ScriptedStage stage({1280, 720}, "");
    std::ostringstream report;
    EXPECT_TRUE(PlayScenarios(list, stage, report)) << report.str();
}

}    // namespace
