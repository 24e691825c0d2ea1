#include "ads/game/IRewardedAdService.h"
#include "ads/game/OfferWallOpener.h"
#include "engine/device/application.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/utils/Util.h"
#include "standin/ads/practice_ad.h"
#include "store/billing/IBillingService.h"
#include "store/models/ProductsData.h"
#include "tests/support/client/whole_client_fixture.h"
#include "web_api/models/SessionModel.h"

namespace tests {
namespace {

using namespace Tessaro;

using AdsAfterLogin = WholeClientTest;

TEST_F(AdsAfterLogin, AVideoIsReadyAndNoAdGreetsThePlayer) {
    StartAtHome();
    Wait(3);
    std::string funnelId;
    EXPECT_TRUE(Get<IRewardedAdService>()->IsRewardedAdAvailable(funnelId));
    EXPECT_FALSE(Find("PracticeAd"));
}

TEST_F(AdsAfterLogin, AVideoClosedEarlyPaysNothingAndTheButtonWorksAgain) {
    StartAtHome();
    Wait(3);
    const std::int64_t chips = World().AccountOf(Guest).chips;
    // Opens a video from the home screen, lets it run for the given seconds and closes it. The
    // last second leaves time for the result to reach the screen and the account.
    const auto watchFor = [this](double seconds) {
        Press("MainView/SafeArea/Video");
        WaitFor("PracticeAd");
        Wait(seconds);
        PressKey(engine::Key::Escape);    // the game below the ad must not get it
        Press("PracticeAd/SafeArea/Close");
        Wait(1);
    };
    watchFor(1);
    EXPECT_EQ(TextOf("Message/Text"), Util::Localized("ads_cancelled_by_user"));
    EXPECT_EQ(World().AccountOf(Guest).chips, chips);
    // The message about the cancelled video has to go before the button below it can be pressed
    // again.
    ClosePopups();

    // Longer than the ad by a second, so this view counts: the account grows by exactly one prize
    // and no message appears.
    watchFor(standin::PracticeAd::Seconds + 1);
    EXPECT_FALSE(Find("Message/Text"));
    EXPECT_EQ(World().AccountOf(Guest).chips, chips + standin::Videos().prize);
}

TEST_F(AdsAfterLogin, AVideoEndsWithTheClientAndTheNextOneShowsAnother) {
    StartAtHome();
    // The second round shows that a client started over an open video can show one itself.
    for (int client = 0; client < 2; ++client) {
        Wait(3);
        Press("MainView/SafeArea/Video");
        WaitFor("PracticeAd");
        Wait(1);
        EXPECT_TRUE(engine::application.IsPaused());
        // The restart comes while the ad is open and the application paused. The pause must not
        // outlive the client, or the new one would stay frozen behind an ad that is gone.
        Restart();
        SignIn();
        ClosePopups();
        EXPECT_FALSE(engine::application.IsPaused()) << "no popup would come to the home screen";
    }
}

TEST_F(AdsAfterLogin, AnInterstitialWaitsUntilThePlayerIsBackFromTheTable) {
    auto world = standin::WorldOptions::Calm();
    world.backend.interstitials = {.everyGames = 1};
    StartAtHome(world);
    const auto session = Get<SessionModel>();
    // The game that starts next is therefore the third, the first one that may bring an ad.
    session->GameCountInSession = 2;    // the first two of a session are free of ads
    PlayNow();
    WaitUntil([&] { return session->GameCountInSession == 3; }, 30);
    // The ad is due by now, but the player still sits at the table, so nothing may cover it.
    Wait(5);
    EXPECT_FALSE(Find("PracticeAd"));

    Press("MenuButton");
    Press("Menu/Leave");
    Press("Buttons/Right");
    // The ad comes on the way out; the menu is awaited after it has been closed.
    WaitFor("PracticeAd");
    Wait(standin::PracticeAd::Seconds + 1);
    Press("PracticeAd/SafeArea/Close");
    WaitUntilAt(ContextType::Menu);
    EXPECT_FALSE(Find("PracticeAd"));

    PlayNow();
    WaitUntil([&] { return session->GameCountInSession == 4; }, 30);
    // The fourth game has earned an ad too, but the player signs out instead of going back to the
    // lobby. The ad must not pass to whoever signs in next.
    SignOut();
    WaitFor("Ways/Facebook");
    Press("Ways/Facebook");
    WaitUntilAt(ContextType::Menu);
    Wait(1);
    EXPECT_FALSE(Find("PracticeAd")) << "the next player hasn't played yet";
}

TEST_F(AdsAfterLogin, AnOffersRewardComesWithTheNextStatusAnswer) {
    StartAtHome();
    Get<ProductsData>()->UpdateProductsPrices({});    // the store's prices may come after the first status
    WaitUntil([this] { return Get<ITapJoyService>()->IsChipOfferActive(); });
    // Collects each credit, so that the check at the end also catches a reward paid twice.
    std::vector<std::int64_t> credits;
    const auto onCredit = Get<PostPurchaseData>()->OnPostPurchase.Subscribe(
        [&](PostPurchaseData::PurchaseCurrency, std::int64_t amount) { credits.push_back(amount); });
    ContextServiceLocator locator(ContextInitializerType::Master, *master);
    OfferWallOpener opener(locator);
    opener.Open({.Placement = PlacementType::ChipsOfferWall});
    WaitFor("PracticeWall");
    Press("Survey/Complete");
    Press("PracticeWall/SafeArea/Close");

    Wait(10);    // between two status requests
    // Stands for the return from a table, upon which the client asks for the status and learns of
    // the reward.
    Get<ITransitionManager>()->OnTransitionCompleted.Raise(ContextType::Game, ContextType::Menu);
    Answer("offerwall_rewarded_pop_up_text", "5.000\u00A0<sprite=\"icons\" index=7>");
    EXPECT_THAT(credits, testing::ElementsAre(5000));
}

TEST_F(AdsAfterLogin, TheOpenStoreKeepsItsOffersWhateverBecomesOfTheNextQuestion) {
    const auto openStore = [this] {
        Press("HudView/SafeArea/Store");
        WaitFor("StoreView");
        Wait(1);
    };
    const auto hasOffers = [] { return Find("OfferWall", Find("StoreView")) != nullptr; };
    const auto questions = [this] { return World().Backend().Requests("tapjoy/status").size(); };
    StartAtHome();
    openStore();
    EXPECT_TRUE(hasOffers());
    Wait(10);    // between two status requests
    // Counted from here so that the last check sees one question for each of the two faults, and
    // no repeats.
    const std::size_t before = questions();
    for (const standin::WebFault& fault : {standin::WebFault::Slow(5), standin::WebFault::Status(503)}) {
        World().Backend().Fail("tapjoy/status", fault);
        Get<IBillingService>()->InitializeInventory();    // the prices come anew every few minutes
        // Shorter than the slow answer's 5 seconds, so the offers are checked while that question
        // is still open; with the second fault they are checked after a refusal.
        Wait(2);
        EXPECT_TRUE(hasOffers());
        Wait(10);
    }
    EXPECT_EQ(questions(), before + 2);

    // What was known about the offers belongs to the player who signed out and must not carry
    // over.
    SignOut();
    GoHome();
    openStore();
    EXPECT_FALSE(hasOffers()) << "nobody has said that it is open for this player";
    TakeErrors();
}

TEST_F(AdsAfterLogin, AnOffersRewardIsInTheBalanceWhenNoAnswerTellsOfIt) {
    StartAtHome();
    // An answer lost once, one lost for as long as the fault lasts, and one that arrives but can't
    // be read. In each case the server has paid, and the client has to find out from the balance.
    const standin::WebFault faults[] = {standin::WebFault::LostAnswer().Times(1),    // the client asks again
                                        standin::WebFault::LostAnswer(), standin::WebFault::WrongTypes()};
    for (const standin::WebFault& fault : faults) {
        World().RewardOffer(Guest, standin::Currency::Chips, 5000);
        World().Backend().Fail("tapjoy/status", fault);
        Wait(10);    // between two status requests
        Get<ITransitionManager>()->OnTransitionCompleted.Raise(ContextType::Game, ContextType::Menu);
        Wait(1);
        // The screen has to agree with the account although no popup announced the reward.
        EXPECT_EQ(TextOf("HudView/SafeArea/Chips/Amount"), Util::NumberToString(World().AccountOf(Guest).chips));
        EXPECT_FALSE(Find("BasicPopupView"));
    }
    // Includes the three rewards of 5,000, each paid once whatever became of the answer.
    EXPECT_EQ(World().AccountOf(Guest).chips, 115'000);
    TakeErrors();
}

}    // namespace
}    // namespace tests
