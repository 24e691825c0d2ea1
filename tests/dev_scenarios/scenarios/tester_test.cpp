#include "ads/game/IRewardedAdService.h"
#include "dev_scenarios/register.h"
#include "dev_scenarios/tester/GameTester.h"
#include "engine/scene/view_file.h"
#include "tests/support/client/whole_client_fixture.h"

namespace {

using namespace Tessaro;
using Engine::Common::Tester::GameTester;

class TesterWindow : public tests::WholeClientTest {
protected:
    TesterWindow() {
        dev_scenarios::RegisterDeveloperViews(engine::components);
        engine::SetViewFolders({"assets/views", "src/dev_scenarios/views"});
        StartAtLogin();
        GameTester::Create(client->Client().Locator());
    }

    static engine::Node& Part(const std::string& path) { return *engine::scenes.Find("GameTester/" + path); }
    static engine::Node& Row(const std::string& path) { return Part("TesterWindow/Content/Rows/" + path); }

    void Tap(int times) {
        Wait(1);
        for (int i = 0; i < times; ++i) {
            engine::input.Press({4, 360});
            Step(0.02);
            engine::input.Release();
            Step(0.02);
        }
    }
    void Click(const std::string& path) {
        Wait(0.5);
        engine::input.Click(Row(path));
        Wait(0.1);
    }
    void Send(const std::string& row, const std::string& text) {
        Row(row + "/Field").Get<engine::InputField>()->SetText("");
        Click(row + "/Field");
        engine::input.Type(text);
        Click(row + "/Send");
    }
};

TEST_F(TesterWindow, OpensOnTheThirdTapAndWorksOnTheRunningClient) {
    Tap(4);
    ASSERT_TRUE(Part("TesterWindow").IsActive());
    Click("ChangeEnvironment");
    EXPECT_EQ(Part("StartHint/Environment").Get<engine::Text>()->GetText(), "Environment : Dev");
    Tap(3);
    EXPECT_TRUE(Part("Shield").IsActive());
    SignIn();    // by pointer: the shield has gone
    ClosePopups();
    EXPECT_FALSE(Part("StartHint").IsActive());

    Tap(3);
    EXPECT_FALSE(Row("ChangeEnvironment").IsActive());
    Click("AdService");
    EXPECT_FALSE(Get<IRewardedAdService>()->IsServiceEnabled());
    EXPECT_EQ(Row("AdService/Label").Get<engine::Text>()->GetText(), "Enable Ad Service");
    Send("Feedback", "The rack wobbles");
    WaitUntil([&] { return !World().Backend().Requests("feedback").empty(); });
    WaitUntilAt(ContextType::Menu);

    std::vector<std::pair<int, double>> came;
    const auto onMessage = client->Client().MessageCame.Subscribe([&](int command) {
        if (command > 90'000) came.emplace_back(command, engine::clock.Time());
    });
    const double start = engine::clock.Time();
    Send("Scenario", "3000 {\"command\":90001}\n\nsoon {\"command\":90002}");
    EXPECT_FALSE(Part("TesterWindow").IsActive());
    Tap(3);
    Send("SingleResponse", R"({"command":90003})");
    Wait(3);
    ASSERT_EQ(came.size(), 3u);
    EXPECT_EQ(came[0].first, 90'003);
    EXPECT_EQ(came[2].first, 90'002);
    EXPECT_GE(came[1].second, start + 3);
    EXPECT_LT(came[2].second - came[1].second, 0.5);
}

}    // namespace
