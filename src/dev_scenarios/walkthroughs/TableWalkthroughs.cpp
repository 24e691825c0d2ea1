// The table's screen and the popups around it.
#include "app/contexts/GameContext.h"
#include "dev_scenarios/Gestures.h"
#include "dev_scenarios/Scenarios.h"
#include "dev_scenarios/harness/PlayModeTestBase.h"
#include "dev_scenarios/harness/ViewMembers.h"
#include "dev_scenarios/simulations/TableScenario.h"
#include "lobby/info_bar/InfoBarView.h"
#include "shell/screens/BasicPopupModel.h"
#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"
#include "table/rules/PlayerRack.h"
#include "table/screen/BasicGameProfileView.h"
#include "table/screen/IStartGamePopup.h"

namespace Tessaro::Test::PlayMode::GamePlay {

class JokerTileFlipTest : public Simulation::TableScenario {
public:
    void JokerFlipTest_SimplePass() {
        // Tile 53 is the last of the 14 dealt below, with 0 as the indicator. The IsJoker check
        // further down holds only if this pairing makes 53 the joker, so the two numbers must
        // change together.
        constexpr int okey = 53;
        Test_Create_Table(GamePlayUtils::StartMessage(
            {.Tiles{0, 52, 13, 65, 26, 78, 39, 91, 2, 79, 14, 66, 27, okey}, .Indicator = 0}));
        Wait(1);    // for the deal to end
        const auto rack = std::dynamic_pointer_cast<PlayerRack>(Table().Items().Racks[GameContext::Bottom]);
        // This has to stay tied to the rack's own list, as the later reads must see its current
        // tiles. With a copy taken here, the check after the press would pass whatever had moved.
        const RackList& grid = ExpectPresent(rack, "the own rack").TileListInRack();
        dev_scenarios::DragToRack(Table(), okey, {0, 1});
        Wait(1);
        // Taken before the press, for the comparison after it. The second index is the row: {0, 1}
        // is where the drag ended, {0, 0} the cell above.
        const TilePtr below = grid[{0, 1}], above = grid[{0, 0}];
        Expect(below && below->IsJoker, "the okey begins the lower row");

        dev_scenarios::PressTile(okey);
        Wait(0.5);
        Wait(0.18);
        engine::input.Release();
        WaitFrame();
        Expect(grid[{0, 0}] == above, "a long press moves nothing");
        Wait(1);
    }
};

// Both scenarios log in, feed mock messages to the client and end in ExpectNotice, which compares
// the notice's whole text.
class SpectatorJoinNotificationTest : public Simulation::TableScenario {
public:
    void SpectatorJoinTestPass() {
        InitLogin();
        ReceiveMockGameResponse(
            GamePlayUtils::JoinMessage({.TableId = 408, .Spectators{_other, _user}, .Owner = _other}));
        Wait(2);
        ExpectNotice(Util::Localized("alert_joined_game", _user.Name));
    }

    void OtherSpectatorLeaveTestPass() {
        InitLogin();
        ReceiveMockGameResponse(
            GamePlayUtils::JoinMessage({.TableId = 408, .Players{_user.At(0)}, .Spectators{_other}, .Owner = _user}));
        Wait(5);
        ReceiveMockGameResponse(GamePlayUtils::LeftMessage(_other, _user, 0));
        ExpectNotice(Util::Localized("alert_left_game", _other.Name));
    }

private:
    bool LoadSceneOneTime() const override { return true; }

    // Must be the last step of a scenario, as it leaves the table at its end. Its waits count from
    // the call, so the caller first lets the notice come due: the join scenario waits 2 s, the
    // leave scenario calls at once.
    void ExpectNotice(const std::string& notice) {
        InfoBarView& bar = ExpectPresent(FindView<InfoBarView>(), "the info bar");
        const auto& panel = *dev_scenarios::Linked<engine::Rectangle>(bar, "slideTm");
        WaitFrame();    // at whose end the bar begins to slide
        // The position is compared for equality, so the slide has to be over within this time; a
        // bar still moving fails.
        Wait(0.31);
        Expect(panel.GetNode().IsActiveInScene(), "the notice shows");
        Expect(panel.AnchoredPosition() == bar.RestingPosition(), "it has come to rest");
        Expect(dev_scenarios::Linked<engine::Text>(bar, "text")->GetText() == notice, "it reads: " + notice);
        Wait(2);
        LeaveTable();
    }

    const GamePlayUtils::Player _user{1, "Test U.", 9}, _other{2, "ZuzaraVazuro D.", 6};
};

// Swaps between the start popup and a waiting popup. One start popup serves all three rounds,
// hidden and shown again, while the basic popup is created anew in each.
class TransitionsTest : public IntegrationTestBase {
public:
    void BetweenWaitingUserPopupAndGameStartTest() {
        AcceptTerms();
        const auto popups = Get<IBasicPopupManager>();
        const auto request = Get<IViewGenerator>()->GetViewFromMiddle<IStartGamePopupView>(ViewName::StartGamePopup);
        Wait(2);
        IStartGamePopupView& startPopup = ExpectPresent(WaitForTask(request), "the start popup");
        for (int round = 0; round < 3; ++round) {
            // The new popup is there before the start popup hides; on the way back it is disposed
            // of before the start popup shows.
            popups->CreateBasicPopup(GetGameStartBasicPopupModel(), /*disposeLastPopup=*/true);
            startPopup.Hide();
            Wait(2);
            popups->Dispose();
            startPopup.Show();
            Wait(2);
        }
    }

private:
    bool LoadSceneOneTime() const override { return true; }

    static std::shared_ptr<BasicPopupModel> GetGameStartBasicPopupModel() {
        return BasicPopupModel::Builder()
            .SetMessage(Util::Localized("owner_waiting"))
            .SetLeftButton({PopupButtonType::RedWithText, Util::Localized("playscreen_menu_leave_table"), [] {}})
            .WithBackground()
            .WithForegroundClick()
            .Build();
    }
};

}    // namespace Tessaro::Test::PlayMode::GamePlay

namespace Tessaro::Test::PlayMode::BasicPopupManager {

// Puts up three popups one second apart, then moves the game to its Ending state while they are up
// and gives them a second to react.
class BasicPopupManagerTest : public IntegrationTestBase {
public:
    void CloseOnEndGameTest() {
        AcceptTerms();
        for (const char* word : {"Bir", "İki", "Üç"}) {
            const auto model = BasicPopupModel::Builder().SetMessage(word).SetRightButton({}).Build();
            Get<IBasicPopupManager>()->CreateBasicPopup(model);
            Wait(1);
        }
        Wait(1.5);
        Get<ActiveGameModel>()->SetGameState(ActiveGameModel::State::Ending);
        Wait(1);
    }

private:
    bool LoadSceneOneTime() const override { return true; }
};

}    // namespace Tessaro::Test::PlayMode::BasicPopupManager

namespace Tessaro::Test::PlayMode::BasicGameProfile {

class BasicGameProfileViewTest : public PlayModeTestBase {
public:
    void TestTimerOnLooseFocus() {
        BasicGameProfileView& seat = StartTimer();
        Wait(2);
        engine::clock.SetTimeScale(0);
        // The 2 s before, these 2 s of real time and the 3 s after make 7 s. A timer that followed
        // the scaled clock would have counted about 5, so the bound of 6.9 tells the two apart and
        // leaves 0.1 s of slack.
        WaitRealTime(2);
        engine::clock.SetTimeScale(1);
        Wait(3);
        Expect(6.9f < Duration - seat.RemainingTime(), "the timer has counted the frozen time too");
        WaitFrame();
    }

    void StartStopTimer() {
        BasicGameProfileView& seat = StartTimer();
        Wait(2);
        seat.StopTimer();
        WaitRealTime(2);
        seat.StartTimer();
        Wait(3);
        // About 3 s are expected. Had the first 2 s been kept, the count would be about 5, and
        // with the pause about 7; the upper bound rules out both.
        const float counted = Duration - seat.RemainingTime();
        Expect(2.9f < counted && counted < 5, "the timer has counted from its second start");
    }

private:
    // Longer than the 7 s that a scenario spends after the start, so the timer can't run out
    // before it is read.
    static constexpr float Duration = 10;

    // The user data and the duration are set a frame before the timer starts.
    BasicGameProfileView& StartTimer() {
        auto& seat = CreateViewWorldRoutine<BasicGameProfileView>(ViewName::BasicGameProfileViewBottom);
        Wait(1);
        TablePlayer bot;
        bot.IsBot = true;
        seat.FillUserData(bot);
        seat.SetGift(nullptr);
        seat.SetTimerDuration(Duration);
        WaitFrame();
        seat.StartTimer();
        return seat;
    }
};

}    // namespace Tessaro::Test::PlayMode::BasicGameProfile

// Each scenario method above has its own SCENARIO entry here, grouped by class; a new method needs
// one too.
void dev_scenarios::AddTableWalkthroughs(ScenarioList& list) {
    using namespace Tessaro::Test::PlayMode::GamePlay;
    list.Add<JokerTileFlipTest>("JokerTileFlipTest", {SCENARIO(JokerTileFlipTest, JokerFlipTest_SimplePass)});
    using Spectators = SpectatorJoinNotificationTest;
    list.Add<Spectators>("SpectatorJoinNotificationTest", {SCENARIO(Spectators, SpectatorJoinTestPass),
                                                           SCENARIO(Spectators, OtherSpectatorLeaveTestPass)});
    list.Add<TransitionsTest>("TransitionsTest", {SCENARIO(TransitionsTest, BetweenWaitingUserPopupAndGameStartTest)});
    using Popups = Tessaro::Test::PlayMode::BasicPopupManager::BasicPopupManagerTest;
    list.Add<Popups>("BasicPopupManagerTest", {SCENARIO(Popups, CloseOnEndGameTest)});
    using Seat = Tessaro::Test::PlayMode::BasicGameProfile::BasicGameProfileViewTest;
    list.Add<Seat>("BasicGameProfileViewTest", {SCENARIO(Seat, TestTimerOnLooseFocus), SCENARIO(Seat, StartStopTimer)});
}
