/*
 * Walks through the lobby of the whole client: starting a game, refused tables and rooms,
 * tournaments, experiments, languages and the back key. A test brings the client to the lobby,
 * then changes the simulated server, raises a model's event or presses a button, and reads the
 * result from texts on the screen, from the counted events or from the request log. What an
 * account or experiment should contain at sign-in is set between StartAtLogin and GoHome, because
 * the client asks for it on the way.
 */
#include "engine/device/application.h"
#include "engine/device/open_address.h"
#include "engine/render/draw_list.h"
#include "lobby/models/RoomModel.h"
#include "lobby/models/SettingsModel.h"
#include "lobby/rooms/QuickPlay.h"
#include "server_link/requests/IRequestService.h"
#include "shell/prefs/IPrefs.h"
#include "shell/screens/BasicPopupModel.h"
#include "shell/screens/ITransitionController.h"
#include "shell/utils/Constants.h"
#include "social/models/TournamentInfoModel.h"
#include "social/models/TournamentLobbyModel.h"
#include "social/tournament/ITournamentTimeManager.h"
#include "store/models/StoreData.h"
#include "table/model/ActiveGameModel.h"
#include "tests/lobby/home/home_fixture.h"
#include "tests/support/fakes/experiments.h"

namespace tests {
namespace {

using testing::ElementsAre, testing::EndsWith, testing::IsEmpty, testing::StartsWith;

TEST_F(HomeTest, PlayNowLeadsToATableWithOneRequest) {
    StartAtHome();
    int roomCounts = 0;
    const auto onRooms = Get<RoomModelList>()->OnRoomsUpdated.Subscribe([&] { ++roomCounts; });
    Wait(20);
    // With one request every ten seconds, 20 seconds hold two updates.
    EXPECT_EQ(roomCounts, 2) << "they are asked for every ten seconds";

    Click("PlayNow");
    // The second click comes before the first has led anywhere, and must not start another game;
    // the single counted click below confirms it.
    Click("PlayNow");
    using Curtain = ITransitionController::State;
    WaitUntil([this] { return Get<ITransitionController>()->GetState() == Curtain::Opening; });
    // The curtain needs time to cover the screen, so the lobby must still be there shortly after
    // it begins to move.
    Wait(0.2);
    EXPECT_TRUE(Find("HudView")) << "it isn't covered yet";
    WaitUntilAt(ContextType::Game);
    EXPECT_THAT(Counted("click"), testing::Contains("click/lobby/play_now_lobby").Times(1));
    EXPECT_THAT(Counted("sit/"), IsEmpty()) << "he chose no table in a room";
    EXPECT_FALSE(Find("MainView") || Find("HudView"));
}

TEST_F(HomeTest, SaysWhyATableIsRefused) {
    struct Case {
        const char *answer, *message, *counted;
    };
    const Case cases[] = {
        {R"({"command":2001,"error_code":1})", "join_table_error_1", "sit/failure/closed"},
        {R"({"command":2001,"error_code":3})", "chip_ticket_exchange_error", "sit/failure/not_enough"},
        {R"({"command":2001,"error_code":4})", "join_table_error_4", "sit/failure/unknown_reason"},
        {R"({"command":2001,"error_code":5})", "join_table_error_5", "sit/failure/game_full"},
        {R"({"command":2001,"error_code":6})", "join_table_error_6", "sit/failure/not_eligible"},
        {R"({"command":2001,"error_code":99})", "join_table_error_99", "sit/failure/table_closed"},
        {R"({"command":2001,"error_code":7})", "dirar_generic_error", "sit/failure/unknown_reason"},
    };
    StartAtHome();
    // The same refusal is sent before a room is set, to show that the message appears either way
    // but is counted only for a choice made in a room.
    Server().Send(cases[0].answer);
    Wait(0.5);
    Press(Right);
    EXPECT_THAT(Counted("sit/"), IsEmpty()) << "he is in no room";

    Get<CurrentRoomModel>()->Name = "Salon";
    // Both the room's name and the source are needed: a refusal is counted as a failed sit when
    // the game's source is the current room.
    Get<ActiveGameModel>()->SetSource("salon");    // the lobby names the room so
    for (const Case& each : cases) {
        SCOPED_TRACE(each.answer);
        Server().Send(each.answer);
        Wait(0.5);
        EXPECT_EQ(TextOf(Message), Localized(each.message));
        EXPECT_NE(TextOf(Message), each.message) << "the text is missing";
        // Counted hands out only what came since it was last asked, so each round finds just its
        // own entry.
        EXPECT_THAT(Counted("sit/"), ElementsAre(each.counted));
        // Some messages have two buttons and some only the right one. The left one is taken where
        // it exists, so that the popup closes without leading on.
        Press(Find(Left) ? Left : Right);
        EXPECT_EQ(TextOf(Message), NotShown);
    }

    Get<ActiveGameModel>()->SetSource("invitation");
    Server().Send(R"({"command":2001,"error_code":3})");
    Wait(0.5);
    Press(Right);
    EXPECT_THAT(Counted("sit/"), IsEmpty()) << "the table wasn't chosen in the room";
    // The source of the game is kept as the reason for the lack of chips, even though nothing is
    // counted for it.
    EXPECT_EQ(Get<StoreData>()->NotEnoughReason, "invitation");
}

TEST_F(HomeTest, ARefusedRoomOpensNothingWithALaterList) {
    StartAtHome();
    const auto room = Get<CurrentRoomModel>();
    Get<RoomModelList>()->GetRooms(MenuItemType::ClassicRooms).front()->Id = 777;    // the server knows no such room
    Press("CreateTable", Home());
    ASSERT_TRUE(IsAt(ContextType::Menu));
    // The refused room is cleared to -1, so nothing of the attempt remains for the list of tables
    // that arrives later.
    ASSERT_EQ(room->Id, -1);
    Answer("room_refused");
    // If the client still waited to create a table, this list would set it off and change the
    // source from "lobby" to "main".
    room->SetTables({});
    EXPECT_EQ(room->Source, "lobby") << "the table creation would have set its own";

    // With a number the server knows the same press succeeds, which shows that the refusal left
    // nothing blocked.
    Get<RoomModelList>()->GetRooms(MenuItemType::ClassicRooms).front()->Id = 1;
    Press("CreateTable", Home());
    EXPECT_EQ(room->Id, 1);
    EXPECT_EQ(room->Source, "main");

    // The first element names its type because the compiler can't deduce it from braces alone; the
    // second may then be plain braces.
    for (const auto& [code, message] : {std::pair(6, "create_table_not_eligible"), {1, "create_table_refused"}}) {
        Server().Send(R"({"command":2000,"error_code":)" + std::to_string(code) + "}");
        Answer(message);
    }
}

TEST_F(HomeTest, TheTournamentCardFollowsTheTournament) {
    StartAtHome();
    const auto info = Get<TournamentInfoModel>();
    const auto time = Get<ITournamentTimeManager>();
    const Node* card = &TheOnly("TournamentCard");
    const auto pressAtOnce = [this] {
        WaitFor(Message);
        // A press right after the message appears must be ignored. The checks after each call of
        // this function still find the message open.
        Press(Right);    // which was meant for the card
    };
    time->OnTournamentTickStarted.Raise();
    pressAtOnce();
    Answer("tournament_opened_text", info->PrizeDiamonds, info->RequiredWinCount);
    info->PrizeDiamonds = 1500;
    // The card reads the prize again at each tick, so the tick has to come after the change to
    // show 1.500.
    time->OnTournamentTick.Raise("25:01:01");
    EXPECT_EQ(TextOf("Line/Text", card), "Kalan süre 25:01:01");
    EXPECT_EQ(TextOf("Prize/Amount", card), "Ödül: 1.500");
    EXPECT_EQ(TextOf("Join/Content/Label", card), "Katıl");

    // One level more than the user has is the closest case that must still be refused.
    info->MinLevel = Get<UserModel>()->Level + 1;
    Press("Join", card);
    EXPECT_FALSE(Get<TournamentLobbyModel>()->IsActive());
    Answer("tournament_level_warning_text", info->MinLevel);

    const auto run = std::make_shared<TournamentUserModel>();
    // The kind of payment selects the closing message: a run paid with diamonds gets the gold text
    // below, while one with the default payment gets the silver text in the next test.
    run->SetPaymentType(PaymentType::Diamond);
    Get<UserModel>()->SetActiveTournamentState(run);
    time->OnTournamentTick.Raise("00:00:01");
    EXPECT_EQ(TextOf("Join/Content/Label", card), "Devam et");
    time->Finish();
    time->OnTournamentTickFinished.Raise();
    EXPECT_EQ(TextOf("Line/Text", card), "Yakında");
    EXPECT_EQ(TextOf("Join/Content/Label", card), "Kapalı");
    EXPECT_FALSE(Find("Prize", card));
    pressAtOnce();
    EXPECT_EQ(TextOf(Message), Localized("tournament_gold_closed_text"));
}

TEST_F(HomeTest, HasOneMessageOfATournamentHoweverManyBeginWhileNobodyLooks) {
    StartAtHome();
    // Nobody answers the first message, so in the second round two would lie on the screen if they
    // were stacked. The message about the end then takes the place of the one about the start.
    for (int tournament = 0; tournament < 2; ++tournament) {
        Server().StartTournament();
        Wait(1);
        ASSERT_EQ(FindAll(Message).size(), 1u);
        EXPECT_THAT(TextOf(Message), StartsWith("Turnuva başladı!"));
    }
    Get<UserModel>()->SetActiveTournamentState(std::make_shared<TournamentUserModel>());
    for (int tournament = 0; tournament < 2; ++tournament) {
        Server().EndTournament();
        Wait(1);
        ASSERT_EQ(FindAll(Message).size(), 1u);
        EXPECT_EQ(TextOf(Message), Localized("tournament_silver_closed_text"));
    }
}

TEST_F(HomeTest, TellsBehindTheCurtainOfATournamentThatEndedMeanwhile) {
    StartAtLogin();
    // The run is added before signing in, so the client gets it with the account and enters the
    // table with a tournament going on.
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.run = {.lives = 2, .wins = 1}; });
    GoHome();
    PlayNow();
    Server().EndTournament();
    Press("MenuButton");
    Press("Menu/Leave");
    WaitFor(Message);
    const Node* curtain = Find("TransitionView");
    // The message exists already, but a touch still meets the curtain. The check of the pointer
    // comes first, as && then skips the dereference when there is no curtain.
    EXPECT_TRUE(curtain && engine::drawList.HitAt({0, 0})->GetNode().IsInside(*curtain));
    WaitUntilAt(ContextType::Menu);
    Answer("tournament_silver_closed_text");
    EXPECT_FALSE(Find(Message));
}

TEST_F(HomeTest, TellsOnceOfARunThatExpired) {
    StartAtLogin();
    World().ChangeAccount(Guest, [](standin::Account& guest) {
        guest.expiredRun = {.currency = standin::Currency::Chips, .lives = 1, .wins = 2};
    });
    SignIn();
    EXPECT_EQ(FindAll(Message).size(), 1u);
    // With 2 wins both the text and the count say 3, one more than the wins.
    EXPECT_EQ(TextOf(Message), Localized("tournament_end_silver_text", 3));
    EXPECT_THAT(Counted("tournament"), ElementsAre("tournament/silver/tournament_end:expired/3/chips:0"));
}

TEST_F(HomeTest, ExperimentsDressItAndAddASisterGame) {
    StartAtLogin();    // no privacy experiment, which mustn't stop the start
    World().Kit().Assign("theme_experiment_tsr", {.variables = {{"themeType", "WinterTheme"}}});
    World().Kit().Assign("cross_promo_experiment", {.variables = {{"IsActive", "true"}, {"GameCode", "Quorin"}}});
    World().Kit().Assign("main_menu_logo_replacement_experiment", {.variables = {{"LogoType", "DoderedIdavezuz"}}});
    GoHome();
    // Each experiment leaves its own trace: the winter theme swaps the garden for a snowman, the
    // promotion adds a card, and the logo's experiment replaces the usual logo.
    EXPECT_TRUE(Find("Snowman") && Find("Hat") && Find("PromoCard/New") && Find("EventLogo"));
    EXPECT_FALSE(Find("Garden") || Find("Logo", Hud()));
    EXPECT_THAT(Counted("view"), testing::Contains(StartsWith("view/cross_card:lobby/")).Times(1));

    std::vector<std::string> opened;
    // Listening to the addresses lets the test count how often the card opens one.
    const auto onAddress = engine::addressOpened.Subscribe([&](const std::string& url) { opened.push_back(url); });
    Press("PromoCard");    // on its picture
    EXPECT_EQ(opened.size(), 1u);
    EXPECT_THAT(Counted("click"), testing::Contains(StartsWith("click/cross_card:lobby/")));
}

TEST_F(HomeTest, RemembersWhatIsShownOnlyNowAndThen) {
    const auto asksForWinners = [&] { return CountInLog(R"("TRN","CHIP","SAFE")"); };
    // The clock moves while the client is ended, so the restarted one finds only the stored
    // preferences and a later time.
    const auto comeBackAfter = [&](double hours) {
        EndClient();
        engine::clock.Advance(hours * 3600);
        Restart();
        GoHome();
    };
    StartAtHome();
    EXPECT_TRUE(Get<IPrefs>()->GetData(Constants::Loyalty::LoyaltyWelcomeKey, false));
    EXPECT_EQ(TextOf("LeaderboardNews/Count"), "1");
    // The log is counted from the beginning, so the number stays at 1 after 11 hours and becomes 2
    // a week later.
    EXPECT_EQ(asksForWinners(), 1);

    comeBackAfter(11);
    EXPECT_FALSE(Find("LeaderboardNews"));
    EXPECT_EQ(asksForWinners(), 1);

    comeBackAfter(7 * 24);
    EXPECT_EQ(asksForWinners(), 2);
    Press("Leaderboard", Home());
    EXPECT_FALSE(Find("LeaderboardNews"));
}

TEST_F(HomeTest, SpeaksAnotherLanguageAtOnce) {
    StartAtHome();
    EXPECT_THAT(TextOf("ClassicCard/Line/Text"), EndsWith(" oyuncu"));
    Get<SettingsModel>()->SetLanguageCode("en");
    // No frame is waited for after the change of language, so texts already on the screen must be
    // replaced within the call. The separator of thousands changes too, from 100.000 to 100,000.
    EXPECT_THAT(TextOf("ClassicCard/Line/Text"), StartsWith("Players: "));
    EXPECT_THAT(TextOf("TournamentCard/Line/Text"), StartsWith("Time left"));
    EXPECT_EQ(TextOf("Level", Hud()), "Level: 10");
    EXPECT_EQ(TextOf("Chips/Amount", Hud()), "100,000");
}

TEST_F(HomeTest, TheBackKeyAsksBeforeQuitting) {
    StartAtHome();
    World().Kit().Assign("fortune_wheel_experiment", {.variables = {{"IsActive", "true"}}});
    // The service restarts after the lobby has been built, so the new button is added late; the
    // back key must still ask just once.
    Get<IOptimizationService>()->RestartService();    // the wheels' button comes when the screen is there already
    Wait(1);
    PressKey(engine::Key::Escape);
    ASSERT_EQ(FindAll(Message).size(), 1u);
    EXPECT_EQ(TextOf(Message), Localized("game_exit"));
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find(Message) || engine::application.IsQuitting()) << "the key means no";
    PressKey(engine::Key::Escape);
    // The left button confirms. The question had to be asked anew, as the key had closed it.
    Press(Left);
    EXPECT_TRUE(engine::application.IsQuitting());
}

TEST_F(HomeTest, QuickPlayAsksForTheExperimentsBets) {
    using Variables = VaroAssignmentResult::VariableMap;
    // Without variables all bets are 0. Otherwise each number is multiplied by ten and the
    // fraction cut off: 2.29 gives 22.9, sent as 22. In the last case the maximum can't be read:
    // it is sent as 0, and so is the 20 after it, while the minimum goes out as 2 without being
    // multiplied.
    const std::pair<Variables, const char*> cases[] = {
        {{}, R"("minBet":0,"maxBet":0,"createBet":0)"},
        {{{"min_percent", "0.5"}, {"max_percent", "30"}, {"create_table_percent", "2.29"}},
         R"("minBet":5,"maxBet":300,"createBet":22)"},
        {{{"min_percent", "2"}, {"max_percent", "x"}, {"create_table_percent", "20"}},
         R"("minBet":2,"maxBet":0,"createBet":0)"},
    };
    StartAtHome();
    for (const auto& [variables, request] : cases) {
        // A new object in each round keeps variables of one case from reaching the next. The three
        // expected requests differ, so each is found once though the log keeps growing.
        fakes::Experiments experiments;
        experiments.variables["quick_play_parameters"] = variables;
        RequestQuickPlay(experiments, *Get<IRequestService>(), "main");
        EXPECT_EQ(CountInLog(request), 1) << request;
    }
}

}    // namespace
}    // namespace tests
