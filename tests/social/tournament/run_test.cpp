#include "engine/render/sprite_renderer.h"
#include "engine/texts/texts.h"
#include "engine/ui/image.h"
#include "server_link/requests/IRequestService.h"
#include "social/loyalty/LoyaltyInfoController.h"
#include "table/model/ActiveGameModel.h"
#include "table/views/TileView.h"
#include "tests/social/tournament/tournament_fixture.h"

namespace Tessaro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;
using TournamentRun = tests::TournamentTest;

std::ptrdiff_t TilesOnRack() {
    const engine::Rect rack = TournamentRun::TheOnly("TournamentRack").Get<engine::SpriteRenderer>()->Bounds();
    return std::ranges::count_if(
        TournamentRun::TheOnly("GameLayout").GetAllInChildren<TileView>(),
        [&](const TileView* tile) { return tile->IsActive() && rack.Contains(tile->GetNode().Position().XY()); });
}

TEST_F(TournamentRun, IsJoinedPaidForOnceAndClimbedAStep) {
    StartWith([](standin::Account&) {});
    OpenLobby();
    EXPECT_EQ(TextOf("Gold/PrizeRoom/Prize/Amount"), "Ödül: 100");
    Press("BottomBar/Rules");
    EXPECT_EQ(TextOf("Rule5/Text"), "2 kez kaybetsen de devam edebilirsin.");
    EXPECT_EQ(TextOf("Rule7/Text"), "Süre dolmadan oyunlarını tamamla.");
    PressKey(engine::Key::Escape);
    Counted("tournament");

    PressTwice("Silver/Join");
    EXPECT_EQ(Sent(ServerCommands::TournamentJoin).size(), 1u);
    WaitFor("TournamentLobbyView/Run");
    Wait(1);
    EXPECT_EQ(MarkedStep("TournamentLobbyView"), "1");
    Server().DecideGame(Guest, Outcome::Win);
    SitDown();
    EXPECT_FALSE(Find("ChatButton"));
    Get<IPrefs>()->SetData(Constants::PrefKeyIsUserRated, false);
    EXPECT_EQ(WaitFor("TournamentRack/Glow").Get<engine::SpriteRenderer>()->GetSprite()->Name(),
              "tournament/rack_glow_won");
    Wait(1);
    EXPECT_EQ(TilesOnRack(), 14);    // the winning hand
    EXPECT_EQ(TextOf("Panel/Banner/Text"), "Kazandın!");
    EXPECT_EQ(TextOf("Card/Name"), Get<UserModel>()->Username);
    EXPECT_EQ(TextOf("Winner/Caption"), "Toplam çipin");
    PressKey(engine::Key::Escape);    // the game is won: leaving asks nothing and loses nothing
    BackInLobby();

    WaitFor("TournamentWinView");
    Wait(6);
    EXPECT_EQ(MarkedStep("TournamentWinView"), "2");
    Press("SafeArea/Ok");
    EXPECT_FALSE(Find("RateUs")) << "it is for the home screen";
    EXPECT_EQ(TextOf("Stage/Play/Label"), "2. oyunu oyna");
    engine::texts.SetLanguage("en");
    EXPECT_EQ(TextOf("Stage/Play/Label"), "Play game 2");
    engine::texts.SetLanguage("tr");
    EXPECT_THAT(
        Counted("tournament"),
        ElementsAre("tournament/silver/join_click", "tournament/silver/join_success", "tournament/silver/play/1/0",
                    "tournament/silver/game_start/1/0", "game_start/event/tournament/play/silver",
                    "tournament/silver/game_end/1/win:0", "game_end/event/tournament/win/silver"));

    PressKey(engine::Key::Escape);
    WaitUntil([] { return !Find("TournamentLobbyView"); });
    WaitUntilAt(ContextType::Menu);
    OpenLobby();
    EXPECT_EQ(MarkedStep("TournamentLobbyView"), "2");
    EXPECT_EQ(World().Ledger("tournament-fee").size(), 1u);
}

TEST_F(TournamentRun, EndsWithThePrizeWhichALostLineDoesNotTake) {
    StartInRun({.currency = Currency::Diamonds, .lives = 2, .wins = 4});
    CurrentRun()->Prize = 900;    // today's tournament has another one
    Play(Outcome::Win);
    WaitFor("Popup/Claim");
    EXPECT_EQ(TextOf("Popup/Prize/Room/Amounts/GoldAmount"), "900");
    EXPECT_FALSE(Find("Popup/Prize/Room/Amounts/SilverAmount") || Find("TournamentWinView"));
    EXPECT_EQ(MarkedStep("TournamentLobbyView"), "5");
    EXPECT_THAT(Counted("tournament"),
                IsSupersetOf({"tournament/gold/game_end/5/win:1", "tournament/gold/tournament_end/5/chips:900"}));

    LoseLineAndReconnect(ContextType::Menu);
    OpenLobby();
    WaitFor("Popup/Claim");
    Server().EndTournament();
    LoseLineAndReconnect(ContextType::Menu);
    Wait(1);
    EXPECT_FALSE(Find("BasicPopupView")) << "for this player it isn't over";
    EXPECT_EQ(TextOf("TournamentCard/Join/Content/Label"), "Ödülü al");
    OpenLobby();
    WaitFor("Popup/Claim");
    EXPECT_EQ(TextOf("Popup/Prize/Room/Amounts/GoldAmount"), "900");
    const std::int64_t before = Get<UserModel>()->Diamonds;
    Click("Popup/Claim");
    WaitFor("TournamentLobbyView/Selection");
    EXPECT_FALSE(Find("TournamentFinalPrizeView"));
    EXPECT_EQ(Get<UserModel>()->Diamonds, before + 100);
    EXPECT_EQ(CurrentRun(), nullptr);
    PressKey(engine::Key::Escape);
    WaitUntil([] { return !Find("TournamentLobbyView"); });
    EXPECT_EQ(TextOf("TournamentCard/Join/Content/Label"), "Kapalı");
}

TEST_F(TournamentRun, OffersHeartsWhenItIsTheirTurnAndForAMinuteFromThenOn) {
    StartInRun({.lives = 1});
    Play(Outcome::Loss);
    Server().SetFullPot(3600);
    WaitFor("FullPotPopup");
    Wait(70);
    EXPECT_FALSE(Find("TournamentOfferView"));
    Press("FullPotPopup/Popup/Close");
    WaitFor("TournamentOfferView");
    Server().SetFullPot(3600);
    Wait(55);
    EXPECT_FALSE(Find("FullPotPopup"));
    Press("Single/Buy");
    WaitFor("FullPotPopup");
    EXPECT_EQ(CurrentRun()->RemainingLifeCount, 1);
}

TEST_F(TournamentRun, KeepsTheOffersOfHeartsUntilTheyAreSeen) {
    StartInRun({.lives = 1});
    Play(Outcome::Loss);
    OpenScreen<LoyaltyInfoController>();    // as the news of a new tier does
    WaitFor("TournamentOfferView");
    Wait(70);
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("LoyaltyInfoView"));
    Wait(55);
    EXPECT_TRUE(Find("TournamentOfferView"));
    Wait(10);
    EXPECT_FALSE(Find("TournamentOfferView"));
}

TEST_F(TournamentRun, GoesOnWithBoughtLivesAndEndsWhenAnOfferRunsOut) {
    StartInRun({.currency = Currency::Chips, .lives = 1, .wins = 2});
    Get<IPrefs>()->SetData(Constants::PrefKeyIsUserRated, false);
    Play(Outcome::Loss);
    WaitFor("TournamentLoseView");
    EXPECT_EQ(FindAll("Heart", Find("TournamentLoseView")).size(), 1u);
    WaitFor("TournamentOfferView");
    DoublePress("Single/Buy");
    EXPECT_THAT(Sent(ServerCommands::TournamentOfferUserReaction), testing::IsEmpty()) << "it was meant for the lobby";
    Wait(2);
    EXPECT_FALSE(Find("RateUs")) << "it would cover the offers";
    EXPECT_EQ(TextOf("Multiple/Lives"), "2 can");
    EXPECT_EQ(TheOnly("Multiple/Picture").Get<engine::Image>()->GetSprite()->Name(), "tournament/offer_hearts_2");
    PressTwice("Single/Buy");
    EXPECT_EQ(Sent(ServerCommands::TournamentOfferUserReaction).size(), 1u);
    WaitUntil([] { return !Find("TournamentOfferView"); });
    EXPECT_EQ(CurrentRun()->RemainingLifeCount, 1);

    SitDown();
    WaitUntil([&] { return Get<ActiveGameModel>()->GameState() == ActiveGameModel::State::Playing; });
    PressKey(engine::Key::Escape);
    Answer("tournament_leave_table_text");
    BackInLobby();
    WaitFor("TournamentOfferView");
    EXPECT_THAT(Counted("tournament"),
                IsSupersetOf({"tournament/silver/game_end/3/lose:3", "tournament/silver/retry/3/accept:1",
                              "tournament/silver/game_end/3/leave:3"}));

    // The countdown ends with the line, and gives up nothing.
    Wait(45);
    LoseLineAndReconnect(ContextType::Menu, 20);
    OpenOffers();
    Wait(55);
    ASSERT_TRUE(Find("TournamentOfferView"));
    Answer("tournament_lose_popup_text");
    EXPECT_THAT(Counted("tournament"), Contains("tournament/silver/tournament_end/3/chips:0").Times(1));
    EXPECT_EQ(Sent(ServerCommands::TournamentOfferUserReaction).size(), 2u);
    EXPECT_TRUE(Find("TournamentLobbyView/Selection"));
    EXPECT_FALSE(World().AccountOf(Guest).run);
}

TEST_F(TournamentRun, SurvivesALostLineAndADrawAndLeavesANormalTableNormal) {
    StartInRun({.currency = Currency::Diamonds, .lives = 2, .wins = 1});
    FindOpponents();
    LoseLineAndReconnect(ContextType::Game);
    EXPECT_TRUE(Find("TournamentGameView")) << "before the deal";
    WaitUntil([&] { return Get<ActiveGameModel>()->GameState() == ActiveGameModel::State::Playing; });
    LoseLineAndReconnect(ContextType::Game);
    EXPECT_EQ(TheOnly("TournamentGameBase/Surface").Get<engine::Image>()->GetSprite()->Name(),
              "tournament/surface_gold");
    EXPECT_EQ(MarkedStep("TournamentGameView"), "2");
    EXPECT_EQ(TilesOnRack(), std::ssize(Server().GameOf(Guest)->Hand(0)));
    Server().DecideGame(Guest, Outcome::Draw);
    WaitFor("BasicPopupView");
    Click("BasicPopupView/Popup/Buttons/Right");    // which was meant for a tile
    Answer("tournament_draw_text");
    BackInLobby();
    Wait(1);
    EXPECT_FALSE(Find("TournamentLoseView") || Find("TournamentWinView"));
    EXPECT_EQ(CurrentRun()->RemainingLifeCount, 2);
    EXPECT_THAT(Counted("tournament"),
                IsSupersetOf({"tournament/gold/game_end/2/draw:1", "game_end/event/tournament/draw/gold"}));

    Server().Do(standin::Fault::Silence);    // he gets home all the same
    Press("Controls/Back");
    Server().Do(standin::Fault::None);
    WaitUntil([] { return !Find("TournamentLobbyView"); });
    WaitUntilAt(ContextType::Menu);
    ClosePopups();
    PlayNow();
    EXPECT_TRUE(Find("BasicGameView") && Find("Rack"));
    EXPECT_FALSE(Find("TournamentGameView"));
}

TEST_F(TournamentRun, MakesNoTournamentOfANormalTableThatIsJoinedFromItsLobby) {
    StartInRun({.lives = 3});
    Get<IRequestService>()->SendCreateTable(1000, /*isDouble=*/false);
    WaitUntilAt(ContextType::Game);
    EXPECT_TRUE(Find("BasicGameView"));
    Server().DecideGame(Guest, Outcome::Win);
    WaitFor("EndGamePopup", 60);
    Get<IRequestService>()->SendReturnToRoom();
    BackInLobby();
    Wait(1);
    EXPECT_FALSE(Find("TournamentWinView"));    // no step of the run was won
}

TEST_F(TournamentRun, IsOverWhenTheTournamentEndsDuringALostGame) {
    StartInRun({.currency = Currency::Chips, .lives = 3});
    SitDown();
    WaitUntil([&] { return Get<ActiveGameModel>()->GameState() == ActiveGameModel::State::Playing; });
    Server().EndTournament();
    Server().DecideGame(Guest, Outcome::Loss);
    WaitFor("TournamentEndGameView");
    Press("Panel/Leave");    // which was meant for a tile
    EXPECT_EQ(TextOf("Winner/Caption"), TextOf("Card/Name") + " · toplam çipi");
    Press("Panel/Leave");
    WaitFor("TournamentLoseView");
    WaitUntil([] { return !Find("TournamentLobbyView"); });
    EXPECT_EQ(CurrentRun(), nullptr);
    EXPECT_THAT(Counted("tournament"), Contains("tournament/silver/tournament_end/1/chips:0"));
}

TEST_F(TournamentRun, PlaysTheGameWhoseOpponentsWereFoundInTime) {
    StartInRun({.currency = Currency::Chips, .lives = 3, .wins = 4});
    FindOpponents();
    Server().EndTournament();
    WaitUntil([&] {
        EXPECT_FALSE(Find("BasicPopupView"));
        return IsAt(ContextType::Game);
    });
    EXPECT_TRUE(Find("TournamentGameView"));
    Server().DecideGame(Guest, Outcome::Win);
    WaitFor("TournamentEndGameView");
    Wait(1);
    Press("Panel/Leave");
    BackInLobby();
    WaitFor("Popup/Claim");
}

TEST_F(TournamentRun, EndsForWhoComesBackAfterTheNextTournamentHasBegun) {
    StartWith([](standin::Account& guest) { guest.chips = 500'000; });
    const auto joinAnew = [this] {
        OpenLobby();
        Press("Silver/Join");
        WaitFor("TournamentLobbyView/Run");
        Wait(0.5);
    };
    const auto stayAway = [this] {
        Server().EndTournament();
        Wait(1);
        Server().StartTournament();
        Wait(1);
    };
    const auto readThatItIsOver = [this](int step) {
        WaitUntilAt(ContextType::Menu);
        Answer("tournament_end_silver_text", step);
        EXPECT_FALSE(Find("TournamentLobbyView"));
        ClosePopups();
    };
    for (const Outcome outcome : {Outcome::Win, Outcome::Loss}) {
        joinAnew();
        Server().DecideGame(Guest, outcome);
        SitDown();
        WaitFor("TournamentEndGameView");
        stayAway();
        Press("Panel/Leave");
        readThatItIsOver(outcome == Outcome::Win ? 2 : 1);
    }
    joinAnew();
    SitDown();
    Server().EndTournament();
    LoseLineAndReconnect(ContextType::Game);
    Server().DecideGame(Guest, Outcome::Loss);
    WaitFor("TournamentEndGameView");
    Server().StartTournament();
    Wait(1);
    Press("Panel/Leave");
    readThatItIsOver(1);
    joinAnew();
    Get<IRequestService>()->SendCreateTable(1000, /*isDouble=*/false);
    WaitUntilAt(ContextType::Game);
    stayAway();
    Get<IRequestService>()->SendReturnToRoom();
    readThatItIsOver(1);
    joinAnew();
}

TEST_F(TournamentRun, LosesNothingBeforeTheDeal) {
    StartInRun({.currency = Currency::Chips, .lives = 3, .wins = 1});
    SitDown();
    PressKey(engine::Key::Escape);
    Press("BasicPopupView/Popup/Buttons/Right");
    EXPECT_FALSE(Server().GameOf(Guest));
    BackInLobby();
    Wait(1);
    EXPECT_FALSE(Find("TournamentLoseView"));
    EXPECT_EQ(CurrentRun()->RemainingLifeCount, 3);
    EXPECT_THAT(Counted("leave"), ElementsAre("click/tournament_silver:0:0/leave_table/before_game"));
}

TEST_F(TournamentRun, ExpiresWhenTheNextTournamentBeginsDuringAWonGame) {
    StartInRun({.currency = Currency::Chips, .lives = 3, .wins = 2});
    SitDown();
    WaitUntil([&] { return Get<ActiveGameModel>()->GameState() == ActiveGameModel::State::Playing; });
    Server().EndTournament();
    Server().StartTournament();
    Server().DecideGame(Guest, Outcome::Win);
    WaitFor("TournamentEndGameView");
    Wait(1);
    Press("Panel/Leave");
    WaitUntilAt(ContextType::Menu);
    Answer("tournament_end_silver_text", 4);
    EXPECT_FALSE(Find("TournamentLobbyView")) << "home tells of it";
    ClosePopups();
    OpenLobby();
    EXPECT_TRUE(Find("TournamentLobbyView/Selection"));
}

TEST_F(TournamentRun, ExpiresWithItsLastLifeWhenTheTournamentEndsDuringADraw) {
    StartInRun({.currency = Currency::Chips, .lives = 1, .wins = 2});
    SitDown();
    WaitUntil([&] { return Get<ActiveGameModel>()->GameState() == ActiveGameModel::State::Playing; });
    Server().EndTournament();
    Server().DecideGame(Guest, Outcome::Draw);
    Answer("tournament_draw_text");
    WaitUntilAt(ContextType::Menu);
    Answer("tournament_end_silver_text", 3);
    EXPECT_EQ(CurrentRun(), nullptr);
}

TEST_F(TournamentRun, IsNotGoneOnWithInTheNextTournament) {
    StartWith([](standin::Account& guest) { guest.run = standin::TournamentRun{.lives = 3, .wins = 2}; });
    PlayNow();
    Server().EndTournament();
    Server().StartTournament();
    Press("MenuButton");
    Press("Menu/Leave");
    WaitUntilAt(ContextType::Menu);
    ClosePopups();
    EXPECT_EQ(TextOf("TournamentCard/Join/Content/Label"), "Katıl");
    OpenLobby();
    EXPECT_TRUE(Find("TournamentLobbyView/Selection"));
    EXPECT_TRUE(World().Ledger("tournament-fee").empty());
}

// What the player presses, and what is there afterwards.
struct Promise {
    const char* name;
    standin::TournamentRun run;
    const char* button;
    int request;
    const char* entry;    // in the server's ledger
};
const Promise Promises[] = {
    {"Prize",
     {.currency = standin::Currency::Diamonds, .lives = 2, .wins = 5, .isWon = true},
     "Popup/Claim",
     ServerCommands::TournamentClaimPrize,
     "tournament-prize"},
    {"Heart",
     {.currency = standin::Currency::Diamonds, .wins = 2},
     "Single/Buy",
     ServerCommands::TournamentOfferUserReaction,
     "tournament-lives"},
};
enum class Mishap { AnswerLost, ServerDown, StartedAgain };

class TournamentMishap : public tests::TournamentTest, public testing::WithParamInterface<std::tuple<Promise, Mishap>> {
protected:
    void Take(const Promise& promise) {
        const std::size_t before = Sent(promise.request).size();
        WaitFor(promise.button);
        Wait(0.5);
        Click(promise.button);
        WaitUntil([&] { return Sent(promise.request).size() > before; });
        Wait(FrameTime);
    }
};

TEST_P(TournamentMishap, ChargesAndPaysOnceAndLeavesWhatWasPromised) {
    const auto& [promise, mishap] = GetParam();
    StartWith([&](standin::Account& guest) {
        guest.diamonds = 500;
        guest.run = promise.run;
    });
    OpenLobby();
    if (mishap == Mishap::ServerDown) {
        WaitFor(promise.button);
        Wait(0.5);
        Get<IRemoteLayer>()->Disconnect(false);
        Click(promise.button);
        LoseLineAndReconnect(ContextType::Menu, 60);
    } else {
        Server().Do(standin::Fault::Silence);
        Take(promise);
        if (mishap == Mishap::AnswerLost) {
            LoseLineAndReconnect(ContextType::Menu);
        } else {
            Server().Do(standin::Fault::None);
            Restart();
            GoHome();
        }
    }
    OpenLobby();
    if (World().Ledger(promise.entry).empty()) Take(promise);    // the request was lost
    Wait(1);

    EXPECT_EQ(World().Ledger(promise.entry).size(), 1u);
    EXPECT_TRUE(World().Ledger("tournament-fee").empty());
    EXPECT_EQ(Get<UserModel>()->Diamonds, World().AccountOf(Guest).diamonds);
    if (promise.run.isWon) EXPECT_TRUE(Find("TournamentLobbyView/Selection") && !Find("TournamentFinalPrizeView"));
    else SitDown();
}

std::string NameOf(const testing::TestParamInfo<TournamentMishap::ParamType>& row) {
    constexpr const char* mishaps[] = {"AnswerLost", "ServerDown", "StartedAgain"};
    const auto& [promise, mishap] = row.param;
    return std::string(promise.name) + "_" + mishaps[static_cast<int>(mishap)];
}
INSTANTIATE_TEST_SUITE_P(Money, TournamentMishap,
                         testing::Combine(testing::ValuesIn(Promises),
                                          testing::Values(Mishap::AnswerLost, Mishap::ServerDown,
                                                          Mishap::StartedAgain)),
                         NameOf);

TEST_F(TournamentRun, CostsALifeWhenThePlayerIsSentAwayForNotPlaying) {
    StartInRun({.currency = Currency::Diamonds, .lives = 3});
    SitDown();
    IgnoreErrors();    // the server hasn't really sent him away, and tells him of the game
    Server().Send(R"({"command":2002,"error_code":0,"autoKick":true})");
    Wait(4);
    EXPECT_TRUE(IsAt(ContextType::Game));
    WaitFor("TournamentLoseView");
    EXPECT_THAT(Counted("tournament"), Contains("game_end/event/tournament/not_active/Gold"));
}

TEST_F(TournamentRun, ShowsTheHeartThatIsLostAndIsNotRatedAfterIt) {
    StartInRun({.lives = 3});
    Get<IPrefs>()->SetData(Constants::PrefKeyIsUserRated, false);
    Play(Outcome::Loss);
    const Node& loss = WaitFor("TournamentLoseView");
    EXPECT_EQ(FindAll("Heart", &loss).size(), 3u);
    EXPECT_EQ(FindAll("Heart/Falling", &loss).size(), 1u);
    WaitUntil([] { return !Find("TournamentLoseView"); });
    Wait(1);
    EXPECT_FALSE(Find("RateUs"));
}

}    // namespace
}    // namespace Tessaro
