/*
 * Lets QuickGame lead the whole client from the sign-in through a game, then compares the model,
 * the server's accounts or the written state with what the fixed deal must bring. The tests with a
 * QuickGame use the server it owns, while InAnotherWorld keeps a world of its own and moves its
 * time. Where one test runs several clients, it ends each before the next starts. Tests that must
 * see the first messages, or set a fault before them, switch the automatic sign-in off and call
 * SignIn themselves.
 */
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/contexts/ITransitionManager.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/client/whole_client_fixture.h"

using namespace dev_scenarios;

namespace {

using QuickGameTest = tests::WholeClientTest;

// Each hand wins in the first turn: one as it is dealt, the other with the drawn tile, and the indicator's twin as
// last.
TEST_F(QuickGameTest, AGameIsWonWithNothingButAFinger) {
    // Ids count 13 to a colour: 0 to 3, 17 to 19 and 30 to 32 are runs, and 12, 25, 38 and 51 are
    // one number in four colours. Twins are 52 apart, so 8 is the twin of indicator 60. The second
    // hand has it in place of 51, draws 51 and ends with 8.
    const standin::DealWishes deals[]{
        {.hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 51}, .indicator = 60, .dealer = 0},
        {.hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 8}, .indicator = 60, .draws = {51}, .dealer = 3}};
    for (const standin::DealWishes& deal : deals) {
        SCOPED_TRACE(*deal.dealer);
        QuickGameOptions options;
        options.world.game.deal = deal;
        QuickGame game(options);
        EXPECT_EQ(game.Play(1).size(), 1u);
        const auto table = game.Get<Tessaro::ActiveGameModel>();
        EXPECT_EQ(std::to_string(table->LastWinnerUid), game.Get<Tessaro::UserModel>()->UserId);
        // Stack 0 is the player's own. It is empty because the win came before any discard.
        EXPECT_THAT(table->StackTileIds.at(0), testing::IsEmpty());
        EndClient();
    }
}

TEST_F(QuickGameTest, WritesTheTableAfterEachMessage) {
    QuickGameOptions options;
    // Another player deals and begins, so the hand is still as dealt in the first lines.
    options.world.game.deal = {.hand = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13}, .indicator = 60, .dealer = 1};
    options.stateFile = folder / "states";
    // The subscription below must be there before the first message comes, or commands and lines
    // wouldn't match.
    options.signsIn = false;
    QuickGame game(options);
    std::vector<int> commands;
    const auto onMessage = game.Client().MessageCame.Subscribe([&](int command) {
        if (command != Tessaro::ServerCommands::Ping) commands.push_back(command);
    });
    game.SignIn();
    const auto passUntil = [&](int command) {
        // Gives up after 100 steps of a quarter second, 25 seconds of game time.
        for (int i = 0; i < 100 && !std::ranges::count(commands, command); ++i) game.Step(0.25);
    };
    passUntil(Tessaro::ServerCommands::ThrowTile);
    game.Get<Tessaro::IRequestService>()->SendReturnToRoom();    // its answer ends a context
    game.Step(0.25);

    std::ifstream file(options.stateFile);
    std::vector<std::string> lines;
    for (std::string line; std::getline(file, line);) lines.push_back(line);
    ASSERT_EQ(commands.back(), Tessaro::ServerCommands::ReturnToRoom);
    ASSERT_EQ(lines.size(), commands.size());
    // There is one line per command, so a command's index is also its line's. The first occurrence
    // counts, and at() throws if the command never came.
    const auto after = [&](int command) { return lines.at(std::ranges::find(commands, command) - commands.begin()); };
    // Of the 106 tiles, 15 + 3 * 14 = 57 are dealt and one is the indicator, which leaves a pile
    // of 48.
    EXPECT_EQ(after(Tessaro::ServerCommands::GameStart),
              R"({"hand":[0,1,2,3,4,5,6,7,8,9,10,11,12,13],"stacks":[[],[],[],[]],"pile":48,"turn":1,"remaining":33.0,)"
              R"("may_draw":false,"may_discard":false})");
    EXPECT_THAT(after(Tessaro::ServerCommands::ThrowTile), testing::HasSubstr(R"("turn":2,"remaining":30.0,)"));
}

// As with --deployment: the world is another program's.
class InAnotherWorld : public tests::WholeClientTest {
protected:
    // The world has to be deployed before the client starts, as the client brings none.
    InAnotherWorld() {
        world.Deploy();
        QuickGameOptions options;
        options.hasOwnWorld = options.signsIn = false;
        options.wish = Wish::None;
        Start(options);
    }
    // The body runs before the members are destroyed, so the client ends while its world still
    // exists.
    ~InAnotherWorld() override { EndClient(); }
    void Step(double seconds) override { world.Step(seconds); }

    standin::World world{standin::WorldOptions::Calm()};
};

TEST_F(InAnotherWorld, AFacebookPlayerHasHisNameAndIsPaidForOffers) {
    constexpr std::int64_t ada = 200001;
    client->Facebook().account = {ada, "Ada", "Yıldız"};
    // The views in the order they must come up, each with the button that leads on. A view out of
    // turn stops the test at its WaitFor.
    const std::pair<const char*, const char*> way[] = {
        {"LegalView", "Popup/Action"},      {"LoginView", "Ways/Facebook"}, {"LoyaltyWelcomeView", "Close"},
        {"Top100WinnersView", "Close"},     {"HudView", "SafeArea/Store"},  {"StoreView", "Packages/OfferWall"},
        {"PracticeWall", "Survey/Complete"}};
    for (const auto& [view, button] : way) {
        WaitFor(view);
        Wait(1);
        Press(button, Find(view));
    }
    EXPECT_EQ(world.AccountOf(ada).name, "Ada Yıldız");
    EXPECT_EQ(world.AccountOf(ada).offerWallChips, 5000);
}

TEST_F(QuickGameTest, GivesUpSoonAndSaysWhy) {
    using standin::Fault;
    // Gives back the text of the error, or "" if the game went through. The game is gone before
    // EndClient, as it lives inside the try.
    const auto failure = [](const QuickGameOptions& options, Fault atFirst, bool isCut = false) {
        std::string why;
        try {
            QuickGame game(options);
            game.OwnServer()->Do(atFirst);
            game.SignIn();
            game.Play(1, [&] {
                if (!isCut || !game.Client().Table()) return;
                // New lines are refused before the present one is closed; the other way round the
                // client could slip back in.
                game.OwnServer()->Do(Fault::RefuseLines);
                game.OwnServer()->Do(Fault::Close);
            });
        } catch (const std::runtime_error& error) { why = error.what(); }
        EndClient();
        return why;
    };
    QuickGameOptions usual;
    usual.signsIn = false;
    QuickGameOptions poor = usual;
    // Too few chips for a seat, so the sign-in works and the search for a table fails.
    poor.world.game.chips = 5;
    EXPECT_EQ(failure(usual, Fault::RefuseLines), "the login failed: the game server can't be reached");
    EXPECT_EQ(failure(usual, Fault::RefuseSignIn), "the login failed: the game server refuses the sign-in");
    EXPECT_EQ(failure(poor, Fault::None), "no table is to be had");
    EXPECT_EQ(failure(usual, Fault::None, /*isCut=*/true), "the login failed: the game server can't be reached");
    EXPECT_LT(engine::clock.UnscaledTime(), 90);
}

// The old context lives until the frame ends.
TEST_F(QuickGameTest, EndsInTheFrameOfAContextSwitch) {
    StartAtHome();
    // No frame follows, so the client is taken down while the old context is still there.
    Get<Tessaro::ITransitionManager>()->Switch(Tessaro::ContextInitializerType::Login);
}

}    // namespace
