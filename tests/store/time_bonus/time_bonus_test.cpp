#include <gmock/gmock.h>

#include <sstream>

#include "engine/base/console.h"
#include "engine/ui/image.h"
#include "social/models/TournamentLobbyModel.h"
#include "store/models/TimeBonusModel.h"
#include "store/time_bonus/ITimeBonusManager.h"
#include "tests/table/screen/table_screen_fixture.h"

using namespace Tessaro;
using testing::ElementsAre;

namespace {

constexpr char Message[] = "BasicPopupView/Popup/Message/Text";

// The chest of the started client; what the server's answers do to the models is done by hand.
class TimeBonus : public tests::TableScreenTest {
protected:
    TimeBonus() {
        StartAtLogin();
        UseTestContexts();
        game = Get<ActiveGameModel>();
        bonus = Get<TimeBonusModel>();
        manager = Get<ITimeBonusManager>();
    }

    // Steps with commas between them. Only `wait` takes time.
    void Do(const std::string& script) {
        std::istringstream steps(script);
        for (std::string step; std::getline(steps, step, ',');) {
            std::istringstream words(step);
            std::string what;
            int first = 0, second = 0;
            words >> what >> first >> second;
            DoStep(what, first, second);
            for (int i = 0; i < 3; ++i) engine::StepFrame(0);
        }
    }
    void DoStep(const std::string& what, int first, int second) {
        if (what == "join") JoinTable(0, first, second);    // the stage, from 1, and its seconds left
        else if (what == "watch") JoinTable(-1, first, second);
        else if (what == "running") game->IsGameActive = true;    // the game at the next table
        else if (what == "sit") game->MyPosition = first ? -1 : 0, game->SitTable(first);    // error code
        else if (what == "deal") game->BeginGame({});
        else if (what == "end") game->EndGame(0, {}, {});
        else if (what == "leave") game->IsGameActive = false, game->ReturnToRoom(), manager->DestroyView();
        else if (what == "close") game->IsGameActive = false, manager->DestroyView();    // without a return to the room
        else if (what == "cut") remoteLayer->RaiseDisconnected();
        else if (what == "logout") Switch(ContextInitializerType::Login);
        else if (what == "table") CreateChest();    // after a join that says nothing of the bonus
        else if (what == "lobby") Get<TournamentLobbyModel>()->SetIsActive(true);
        else if (what == "tournament") game->GameType = ActiveGameModel::GameMode::Tournament;
        else if (what == "claimed") Credit();
        else if (what == "wait")
            for (int i = 0; i < 2 * first; ++i) engine::StepFrame(0.5);
        else FAIL() << what;
    }
    void JoinTable(int seat, int stage, int seconds) {
        manager->DestroyView();
        game->MyPosition = seat;
        bonus->CurrentStage = stage - 1;
        bonus->IsCompleted = stage == 0;
        if (stage > 0) bonus->PassedTime = bonus->StageTime() - seconds, bonus->CanClaim = seconds == 0;
        CreateChest();
    }
    void CreateChest() {
        game->JoinTable();
        engine::ReportIfFails(manager->CreateTimeBonus(/*context=*/nullptr, {1, 1, 0}, [this] { ++arrivals; }));
    }
    void Credit() {
        bonus->CanClaim = false;
        bonus->PassedTime = 0;
        bonus->IsCompleted = ++bonus->CurrentStage == 6;
        bonus->InvokeOnClaimed(1234);
    }

    static std::string Chest() { return TextOf("SafeArea/CollectButton/mainChestRemainingTime"); }
    static float Fill(const std::string& path) { return Find(path)->Get<engine::Image>()->Fill(); }
    static float Line() { return Fill("SafeArea/CollectButton/mainChestTimeLine"); }
    static std::vector<std::string> Stages() {
        std::vector<std::string> stages;
        for (const char number : std::string("123456")) {
            std::string& shown = stages.emplace_back();
            for (const char* text : {"/Prize", "/Won", "/Time", "/Completed"})
                if (const std::string path = std::string("Stage") + number + text; Find(path))
                    shown += (shown.empty() ? "" : " ") + TextOf(path);
        }
        return stages;
    }

    std::shared_ptr<TimeBonusModel> bonus;
    std::shared_ptr<ITimeBonusManager> manager;
    int arrivals = 0;
    const engine::Subscription onConsoleLine = engine::console.Written.Subscribe(
        [](const engine::ConsoleLine& line) { EXPECT_EQ(line.kind, engine::ConsoleKind::Plain) << line.text; });
};

struct Case {
    const char *name, *script, *chest;
};
void PrintTo(const Case& each, std::ostream* out) { *out << each.name; }

const Case Cases[] = {
    {"WaitsForTheDeal", "join 3 600, wait 5", "10:00"},
    {"ShowsTheLastSecond", "join 3 600, deal, wait 600", "00:00"},
    {"OpensAfterIt", "join 3 600, deal, wait 601", "Topla"},
    {"StaysOpenInTheNextGame", "join 1 2, deal, wait 3, end, deal, wait 5", "Topla"},
    {"IsOpenWhenTheServerSaysSo", "running, join 2 0, deal, wait 5", "Topla"},
    {"CountsAtOnceInARunningGame", "running, join 6 7200, wait 5", "01:59:55"},
    {"PausesBetweenGames", "join 1 300, deal, wait 10, end, wait 20, deal, wait 5", "04:45"},
    {"PausesWithoutAConnection", "join 1 300, deal, wait 10, cut, wait 20", "04:50"},
    {"KeepsItsOwnSecondsForTheNextTable", "join 1 300, deal, wait 10, leave, wait 20, join 1 280, deal, wait 5",
     "04:45"},
    {"PausesWhenItsTableCloses", "join 1 300, deal, wait 10, close, wait 20, join 1 290, deal, wait 5", "04:45"},
    {"IsNotForWhoWatches", "running, watch 1 300, deal, wait 5, sit 5", tests::SceneTest::NotShown},
    {"ComesWithASeat", "watch 1 300, deal, wait 5, end, sit 0, wait 5", "05:00"},
    {"CountsFromTheDealAfterThat", "watch 1 300, sit 0, deal, wait 5", "04:55"},
    {"RestsInTheTournamentLobby", "join 1 300, lobby, deal, wait 5", "05:00"},
    {"RestsInATournamentsGame", "join 1 300, tournament, deal, wait 5", "05:00"},
    {"GoesOnAfterAClaim", "running, join 1 0, claimed, wait 5", "09:55"},
    {"PausesAfterAClaimBetweenGames", "join 1 0, claimed, wait 5, deal, wait 2", "09:58"},
    {"TakesAClaimThatIsAnsweredAfterLeaving", "join 1 0, leave, claimed, wait 5, table, deal, wait 2", "09:58"},
    {"EndsWithTheLastClaim", "running, join 6 0, claimed, deal, wait 5, leave, table", "Bitti"},
    {"EndsWithALastClaimBeforeItsOwnTime", "running, join 6 50, wait 2, claimed, wait 5", "Bitti"},
    {"IsDoneWhenTheServerSaysSo", "join 6 0, leave, running, join 0, wait 5", "Bitti"},
    {"FollowsAClaimWhoseAnswerWasLost", "running, join 1 2, wait 3, cut, join 2 600, wait 5", "09:55"},
    {"FollowsTheServerToAnotherStage", "running, join 1 200, wait 3, cut, join 4 100, wait 5", "01:35"},
    {"FollowsTheServerAfterAGameElsewhere", "running, join 1 280, wait 3, cut, join 1 100, wait 5", "01:35"},
    {"CountsAgainWhenItOpenedTooEarly", "running, join 1 2, wait 3, cut, join 1 9, wait 5", "00:04"},
    {"CountsAgainAfterALogout", "join 1 300, deal, wait 10, leave, logout, join 1 100, deal, wait 5", "01:35"},
    {"HasNoStageBeforeTheFirst", "join 0, leave, logout, table, deal, wait 5", "Bitti"},
    {"HasNoStageBehindTheLast", "join 6 0, claimed, leave, logout, table, deal, wait 5", "Bitti"},
};

class Countdown : public TimeBonus, public testing::WithParamInterface<Case> {};
INSTANTIATE_TEST_SUITE_P(, Countdown, testing::ValuesIn(Cases));

TEST_P(Countdown, Shows) {
    Do(GetParam().script);
    EXPECT_EQ(Chest(), GetParam().chest);
}

TEST_F(TimeBonus, AClosedChestShowsItsStages) {
    Do("join 2 360");
    EXPECT_FLOAT_EQ(Line(), 0.4f);
    Press("CollectButton");
    EXPECT_THAT(Stages(), ElementsAre("Kazandın Tamam", "250 çip 06:00", "Sürpriz 20:00", "Sürpriz 45:00",
                                      "Sürpriz 01:30:00", "Sürpriz 02:00:00"));
    Do("deal, wait 60");
    EXPECT_EQ(Stages()[1], "250 çip 05:00");
    EXPECT_FLOAT_EQ(Line(), 0.5f);
    Do("wait 150");
    EXPECT_FLOAT_EQ(Fill("Stage2/Ring/Timer"), 0.25f);

    Press("CollectButton");
    EXPECT_FALSE(Find("ChestList"));
    Press("CollectButton");
    Click("ChestList/About/Title");
    Wait(0.2);
    EXPECT_TRUE(Find("ChestList"));
    engine::input.Press({640, 360});
    Wait(0.1);
    EXPECT_FALSE(Find("ChestList"));
    EXPECT_THAT(TakeCommands(), testing::IsEmpty());
}

TEST_F(TimeBonus, AnOpenChestIsClaimedAndItsChipsFlyToTheSeat) {
    Do("join 6 0");
    Press("CollectButton");
    Press("CollectButton");    // the first one was refused
    EXPECT_FALSE(Find("ChestList"));
    EXPECT_THAT(TakeCommands(), ElementsAre(ServerCommands::TimeBonusClaim, ServerCommands::TimeBonusClaim));
    EXPECT_THAT(Counted("/time_chest"), testing::SizeIs(2));

    manager->SetParticleTargetPosition({-0.86f, -0.57f, 0});
    Do("claimed, wait 1");
    EXPECT_NEAR(Find("Flight/Chips")->Position().x, -0.86f, 0.001f);
    EXPECT_NEAR(Find("Flight/Chips")->Position().y, -0.57f, 0.001f);
    EXPECT_EQ(arrivals, 0);
    Do("wait 1");
    EXPECT_EQ(arrivals, 1);
    EXPECT_THAT(TextOf(Message), testing::HasSubstr("1.234"));
    Press("Buttons/Right");
    EXPECT_FALSE(Find(Message));

    Press("CollectButton");
    EXPECT_EQ(Line(), 1);
    EXPECT_THAT(Stages(), testing::Each("Kazandın Tamam"));
}

TEST_F(TimeBonus, NothingFollowsWhoLeaves) {
    Do("join 1 0, claimed, wait 1, leave, wait 2");    // while the chips fly
    EXPECT_EQ(arrivals, 0);
    EXPECT_FALSE(Find(Message));

    game->IsGameActive = true;
    JoinTable(0, 3, 100);
    manager->DestroyView();    // while the view loads
    Do("wait 5");
    EXPECT_FALSE(Find("TimeBonus"));
    EXPECT_EQ(bonus->PassedTime, 1100);
}

}    // namespace
