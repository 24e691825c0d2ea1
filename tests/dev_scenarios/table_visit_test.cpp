#include <algorithm>
#include <map>

#include "dev_scenarios/ScriptedVisitor.h"
#include "engine/device/application.h"
#include "engine/ui/image.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/screens/Messages.h"
#include "shell/ui/UiButton.h"
#include "shell/utils/Util.h"
#include "store/models/PostPurchaseData.h"
#include "table/model/ActiveGameModel.h"
#include "table/screen/BasicGameProfileView.h"
#include "tests/support/client/whole_client_fixture.h"

using namespace dev_scenarios;
using namespace Tessaro;

namespace {

constexpr char Message[] = "BasicPopupView/Popup/Message/Text";
constexpr char No[] = "BasicPopupView/Popup/Buttons/Left", Yes[] = "BasicPopupView/Popup/Buttons/Right";

class TableVisitTest : public tests::WholeClientTest {
protected:
    void Start(const QuickGameOptions& options) {
        WholeClientTest::Start(options);
        game = Get<ActiveGameModel>();
    }

    void Choose(const std::string& entry) {
        if (!Find("SafeArea/Menu")) Press("MenuButton");
        Press("Menu/" + entry);
    }

    void CloseWhatOpened() {
        ScriptedVisitor visitor;
        for (int frame = 0; frame < 15; ++frame) visitor.StepAtTable(), Step(0.1);
    }

    static void ExpectDimmedScreenBelow() {
        EXPECT_TRUE(TheOnly("BasicPopupView/Background").Get<engine::Image>()->IsVisible()) << TextOf(Message);
    }

    // From the bottom one to the right.
    static std::vector<const engine::Node*> Seats() {
        std::vector<const engine::Node*> seats;
        engine::scenes.Find("MainScene")->Visit([&](const engine::Node& node) {
            if (node.Get<BasicGameProfileView>()) seats.push_back(&node);
        });
        std::ranges::sort(seats, {}, [](const engine::Node* seat) {
            const engine::Vec3 place = seat->Position();
            return std::abs(place.x) > 3 ? (place.x > 0 ? 1 : 3) : place.y > 1 ? 2 : 0;
        });
        return seats;
    }
    static std::string Shown(const engine::Node* seat) {
        return Find("Sit", seat) ? "Sit" : Find("Invite", seat) ? "Invite" : TextOf("Player/Name", seat);
    }

    // The server's tables are numbered; it gives a free seat, or with -1 a place to watch from.
    void Enter(int table, int position) {
        ClosePopups();
        Get<IRequestService>()->SendJoinTable(position, table);
        WaitUntil([&] { return IsAt(ContextType::Game); }, 10);
    }
    void WaitForDeal() {
        WaitUntil([&] { return game->IsGameActive; }, 30);
        Wait(1);
    }

    static constexpr int EmptyTable = 1, PartnersTable = 3, FullTable = 4;    // with no, one and four computer players
    std::shared_ptr<ActiveGameModel> game;
};

TEST_F(TableVisitTest, EveryButtonCanBePressedAndTheTableLeftInEveryPhase) {
    QuickGameOptions options;
    options.world.game.computerPlayers = 2;
    options.world.game.gameStartTime = 2;
    options.world.game.deal.dealer = 0;
    Start(options);
    const auto pressAll = [&] {
        Choose("Buy");
        Press("Close", &WaitFor("InGameStoreView"));
        for (const char* entry : {"Settings", "Feedback"}) Choose(entry), CloseWhatOpened();
        Press("ChatButton");
        EXPECT_FALSE(Find("SafeArea/Menu"));
        Press("Quick/Luck");
        EXPECT_EQ(TextOf("Bubble/Pop/Words", Seats()[0]), "Bol şans!");
        for (const char* button : {"Input/Send", "SpectatorsTab", "ChatTab", "ChatView/Close"}) Press(button);
        for (const engine::Node* seat : Seats())
            for (const char* button : {"Player/Plate", "Player/Gift", "Invite"})
                if (Find(button, seat)) Press(button, seat), CloseWhatOpened();
        EXPECT_TRUE(IsAt(ContextType::Game));
    };

    WaitUntil([&] { return IsAt(ContextType::Game) && game->GetPlayers().size() == 3; }, 20);
    EXPECT_EQ(Shown(Seats()[3]), "Invite");
    pressAll();
    Press("Values/Leave");

    Enter(FullTable, 0);    // somebody makes room
    WaitForDeal();
    pressAll();
    Choose("Leave");
    Press(No);
    EXPECT_FALSE(Find("BasicPopupView"));
    engine::input.PressKey(engine::Key::Escape);
    Wait(0.5);
    Press(Yes);

    Enter(FullTable, 0);
    WaitForDeal();
    Choose("Leave");
    EXPECT_TRUE(Find(Message)) << "and the program ends with the question open";
}

// On a slow line the server has dealt, and the tiles are still on their way.
TEST_F(TableVisitTest, NobodyLeavesHisBetUnaskedWhileTheTilesAreOnTheirWay) {
    QuickGameOptions options;
    options.wish = Wish::None;
    Start(options);
    Enter(FullTable, 0);    // the last seat
    const auto* button = WaitFor("Values/Leave").Get<UiButton>();
    Get<IRemoteLayer>()->Pause();
    double secondsOff = 0;
    for (; !Server().GameOf(Guest); Step(FrameTime)) secondsOff += button->IsInteractable() ? 0 : FrameTime;
    EXPECT_NEAR(secondsOff, 1, 0.2) << "it is too late for the panel's button";

    PressKey(engine::Key::Escape);
    EXPECT_TRUE(Find(Message));
    Get<IRemoteLayer>()->Resume();
    WaitForDeal();
    Press(No);
    Choose("Leave");
    Press(No);
    EXPECT_TRUE(Sent(ServerCommands::ReturnToRoom).empty());
    EXPECT_TRUE(game->IsGameActive && IsAt(ContextType::Game));
}

// Whichever panel shows the seconds, and whenever the player comes to see it.
TEST_F(TableVisitTest, EverySecondUntilTheNextDealIsCountedOnce) {
    QuickGameOptions options;
    options.wish = Wish::None;
    Start(options);
    Enter(FullTable, 0);
    struct Case {
        standin::Outcome outcome;
        double reads;    // seconds until the popup after a draw is closed
        const char* countdown;
        std::size_t numbers;    // that the countdown still shows in full
    };
    using enum standin::Outcome;
    for (const auto& [outcome, reads, countdown, numbers] : {Case{Draw, 0.7, "StartGamePopup/Panel/Info", 8},
                                                             {Draw, 2.7, "StartGamePopup/Panel/Info", 6},
                                                             {Loss, 0, "EndGamePopup/Popup/Countdown/Text", 9}}) {
        WaitForDeal();
        Server().DecideGame(Guest, outcome);
        WaitUntil([&] { return !game->IsGameActive; }, 5);
        if (outcome == Draw) WaitFor(Yes), Wait(reads), Press(Yes);
        const std::string first = TextOf(countdown);
        WaitUntil([&] { return TextOf(countdown) != first; }, 2);
        std::map<std::string, double> shown;
        for (; !game->IsGameActive; Step(FrameTime)) shown[TextOf(countdown)] += FrameTime;
        EXPECT_EQ(shown.size(), numbers) << "after " << first;
        for (const auto& [text, duration] : shown) EXPECT_NEAR(duration, 1, 0.1) << text;
    }
}

TEST_F(TableVisitTest, TheDealClosesAllButWhatThePlayerIsBusyWith) {
    QuickGameOptions options;
    options.wish = Wish::None;
    Start(options);
    struct Case {
        const char* view;
        std::function<void()> open;
        bool stays;
    };
    const auto tell = [this] { Messages::ShowOnTop(*Get<IBasicPopupManager>(), "", PopupButtonType::Check); };
    for (const auto& [view, open, stays] :
         {Case{"BasicPopupView", tell, false},
          {"InviteToTablePopup", [] { engine::input.Click(*FindAll("Invite")[0]); }, false},
          {"ProfileView", [this] { Press("Player/Plate", Seats()[0]); }, false},
          {"FeedbackView", [this] { Choose("Feedback"); }, true},
          {"SettingsView", [this] { Choose("Settings"); }, true}}) {
        SCOPED_TRACE(view);
        Enter(EmptyTable, 0);
        open();
        WaitUntil([&] { return game->IsFullTable(); }, 30);
        Wait(4);
        EXPECT_TRUE(Find(view) && !game->IsGameActive) << "the countdown closes nothing";
        WaitForDeal();
        EXPECT_EQ(Find(view) != nullptr, stays);
        if (stays) PressKey(engine::Key::Escape), Wait(0.5);
        Choose("Leave");
        Press(Yes);
        WaitUntilAt(ContextType::Menu);
    }

    Enter(FullTable, 0);
    WaitForDeal();
    Server().DecideGame(Guest, standin::Outcome::Loss);
    WaitFor("EndGamePopup");
    Get<IRemoteLayer>()->Disconnect(false);
    Wait(20);
    Answer("disconnected");    // also after the countdown
}

TEST_F(TableVisitTest, WhoWatchesPartnersSitsDownAndWinsWithTheOneAcross) {
    QuickGameOptions options;
    options.wish = Wish::None;
    options.world.game.timeFactor = 0.5;    // to take a seat before the computer players do
    options.world.game.gameStartTime = 2;
    options.world.game.deal = {
        .hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 51}, .indicator = 60, .dealer = 3};
    Start(options);
    Enter(PartnersTable, -1);
    WaitUntil([&] { return game->GetPlayers().size() == 2; }, 5);
    const std::string first = Shown(Seats()[0]), partner = Shown(Seats()[1]);
    EXPECT_FALSE(Find("TimeBonus"));
    DoublePress("Sit", Seats()[3]);
    EXPECT_EQ(Sent(ServerCommands::SitTable).size(), 1u);
    EXPECT_TRUE(Find("TimeBonus"));
    EXPECT_EQ(Shown(Seats()[0]), "Oyuncu1001");
    EXPECT_EQ(Shown(Seats()[1]), first);
    EXPECT_EQ(Shown(Seats()[2]), partner);

    client->Play(1);
    Wait(1);
    EXPECT_THAT((std::array{TextOf("Pair/First/Name"), TextOf("Pair/Second/Name")}),
                testing::UnorderedElementsAre("Oyuncu1001", partner));
    Press("Popup/Leave");
    WaitUntil([&] { return IsAt(ContextType::Menu); }, 4);
}

TEST_F(TableVisitTest, TheChestOpensAcrossALostConnectionAndItsChipsArrive) {
    constexpr char Time[] = "CollectButton/mainChestRemainingTime";
    QuickGameOptions options;
    options.world.game.gameStartTime = 2;
    options.world.game.bonusPlayed = 300 - 12;
    Start(options);
    WaitUntil([&] { return IsAt(ContextType::Game); }, 10);
    WaitUntil([&] { return TextOf(Time) == "00:10"; }, 10);
    Get<IRemoteLayer>()->ForceReconnect();
    Wait(2);
    EXPECT_EQ(TextOf(Time), "00:10");
    Press(Yes);
    WaitUntil([&] { return TextOf(Time) == "Topla" && IsAt(ContextType::Game); }, 20);

    const std::int64_t chips = game->GetMyTablePlayer()->Chips;
    Press("CollectButton");
    std::vector<int> answers;
    const auto onMessage = client->Client().MessageApplied.Subscribe([&](int command) { answers.push_back(command); });
    WaitUntil([&] { return Find(Message); }, 2);
    Wait(0.3);
    EXPECT_EQ(TextOf(Message), Util::Localized("time_bonus_alert", 100));
    EXPECT_THAT(answers, testing::Contains(1020)) << "the balance is asked for when the chips are there";
    EXPECT_EQ(Get<UserModel>()->Chips, chips + 100);
    EXPECT_EQ(game->GetMyTablePlayer()->Chips, chips + 100);
    EXPECT_EQ(TextOf("Player/Chips", Seats()[0]), Util::NumberToString(chips + 100));
    EXPECT_THAT(TextOf(Time), testing::StartsWith("09:5"));
    Press(Yes);
    Choose("Leave");
    Press(Yes);
    WaitUntil([&] { return IsAt(ContextType::Menu); }, 4);
    EXPECT_FALSE(Find("TimeBonus"));
}

TEST_F(TableVisitTest, ATableThatDoesNotLetGoIsLeftAcrossALostConnection) {
    QuickGameOptions options;
    options.wish = Wish::None;
    options.world.game.computerPlayers = 0;
    Start(options);
    const auto leaveUnanswered = [&] {
        Enter(EmptyTable, 0);
        WaitFor("Values/Leave"), Wait(0.5);
        Get<IRemoteLayer>()->Pause();    // only pings are answered
        Press("Values/Leave");
        Wait(9);
        EXPECT_TRUE(IsAt(ContextType::Game)) << "nothing covers the table";
        EXPECT_FALSE(Find(Message));
    };
    leaveUnanswered();
    Answer("disconnected");
    WaitUntilAt(ContextType::Menu);

    leaveUnanswered();
    Get<IRemoteLayer>()->Disconnect(false);
    Answer("disconnected");
    WaitUntilAt(ContextType::Menu);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("isn't answered"))) << "the next line isn't cut";
}

TEST_F(TableVisitTest, BoughtChipsFindTheOwnSeatThoughTheScreenHasAnotherShapeNow) {
    QuickGameOptions options;
    options.wish = Wish::None;
    options.world.game.computerPlayers = 0;
    Start(options);
    Enter(EmptyTable, 0);
    const auto purchases = Get<PostPurchaseData>();
    for (const auto& [width, height] : {std::pair(960, 720), {1600, 720}}) {
        Resize(width, height);
        Wait(0.1);
        purchases->SetPurchaseType(PostPurchaseData::PurchaseCurrency::Chip);
        purchases->CompletePostPurchase(1000);
        const engine::Vec3 arrival = WaitFor("CoinPurchase/Explosion").Position(), seat = Seats()[0]->Position();
        EXPECT_NEAR(arrival.x, seat.x, 0.01f) << width;
        EXPECT_NEAR(arrival.y, seat.y, 0.01f) << width;
        WaitUntil([] { return !Find("CoinPurchase"); });
    }
}

TEST_F(TableVisitTest, WhoIsSentAwayReadsWhyAndIsWelcomeAtTheNextTable) {
    QuickGameOptions options;
    options.wish = Wish::None;
    options.world.game.timeFactor = 10;
    options.world.game.computerPlayers = 0;
    Start(options);
    Enter(FullTable, 0);
    engine::application.SetPaused(true);    // a minimised window plays on
    for (int seconds = 0; seconds < 160; ++seconds) Step(1);
    engine::application.SetPaused(false);
    Wait(2);
    EXPECT_TRUE(IsAt(ContextType::Menu));
    EXPECT_EQ(TextOf(Message), Util::Localized("kicked_0"));
    ExpectDimmedScreenBelow();
    ASSERT_TRUE(Server().InviteFromSomeTable(Guest));
    WaitFor("InviteFromTablePopup");
    Press(Yes);    // the invitation doesn't cover it
    EXPECT_FALSE(Find("BasicPopupView"));
    Press("InviteFromTablePopup/Popup/Close");

    game->LastWinnerUid = 2;    // won another table's game
    Enter(EmptyTable, 0);
    client->OwnServer()->Send(R"({"command":2002,"error_code":0,"noChips":true})");
    Wait(3);
    Choose("Leave");    // instead of waiting
    WaitUntil([&] { return IsAt(ContextType::Menu); }, 3);
    EXPECT_EQ(TextOf(Message), Util::Localized("kicked_without_winner"));
    Press(No);

    Enter(EmptyTable, 0);
    Choose("Leave");
    WaitUntil([&] { return IsAt(ContextType::Menu); }, 3);
    EXPECT_EQ(TextOf(Message), NotShown);

    Enter(EmptyTable, 0);
    client->OwnServer()->Send(R"({"command":2002,"error_code":0,"noChips":true})");
    Wait(1);
    SignOut();
    WaitFor("Ways/Facebook");
    Press("Ways/Facebook");
    WaitUntilAt(ContextType::Menu);
    Wait(1);
    EXPECT_EQ(TextOf(Message), NotShown) << "somebody else was sent away";
}

TEST_F(TableVisitTest, WhoHasNoChipsIsNotLeftWaitingForATable) {
    QuickGameOptions options;
    options.world.game.chips = 0;
    Start(options);
    WaitUntil([&] { return IsAt(ContextType::Menu); }, 10);
    Wait(0.5);
    EXPECT_EQ(TextOf(Message), Util::Localized("chip_ticket_exchange_error"));
    ExpectDimmedScreenBelow();
}

}    // namespace
