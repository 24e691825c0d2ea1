#include "standin/ads/offer_wall.h"

#include "ads/game/OfferWallOpener.h"
#include "ads/game/dummies/DummyPeloraService.h"
#include "ads/game/dummies/DummyTapJoyService.h"
#include "engine/base/text.h"
#include "shell/contexts/ITransitionManager.h"
#include "standin/kit_backend/kit_backend.h"
#include "store/models/ProductsData.h"
#include "tests/ads/game/ads_fixture.h"
#include "tests/support/fakes/experiments.h"
#include "tests/support/fakes/remote_layer.h"
#include "tests/support/wait.h"
#include "web_api/http/IWebService.h"
#include "web_api/kit/IVantorService.h"

namespace tests {
namespace {

using standin::OfferWallScript;
using testing::Contains, testing::ElementsAre, testing::IsEmpty;

class OfferWalls : public GameAdsTest {
protected:
    OfferWalls() {
        // Both fakes go in before the restart, and the locator, the service and the opener are
        // fetched or built after it, so that they belong to the restarted game. The wall and the
        // fakes exist by then, because member initializers run before this body.
        Replace<IOptimizationService>(experiments);
        Replace<IRemoteLayer>(remoteLayer);
        Restart();
        locator = std::make_shared<ContextServiceLocator>(ContextInitializerType::Master, *master);
        service = Get<ITapJoyService>();
        opener.emplace(*locator);
        Get<ProductsData>()->IsMobileProductsReady = true;
        SignInToKit(42);
    }

    // Each player gets a session of their own and a third argument that differs too: 42 passes
    // 1042, 43 passes 1043.
    void SignInToKit(std::int64_t kesh) { Get<IVantorService>()->Login(kesh, kit.OpenSession(kesh), 1000 + kesh); }
    void Open(PlacementType placement = PlacementType::ChipsOfferWall) {
        opener->Open({.Placement = placement,
                      .OnNotShown = [this] { answers.push_back("not shown"); },
                      .OnDismissed = [this] { answers.push_back("dismissed"); }});
        Wait(0.5);
    }
    // Steps the game by 0 while the backend answers, so that waiting here uses up none of the
    // seconds a test counts with Wait.
    void Await(const std::function<bool()>& isSo, const std::string& what) {    // by an answer of the backend
        if (!tests::WaitUntil(isSo, [this] { Step(0); })) GiveUp("waited in vain for " + what);
    }
    // Chips come first, then diamonds, so an ElementsAre on the result checks the order as well.
    Lines Products() const {
        Lines ids;
        for (const auto& list : {Get<ProductsData>()->Chips(), Get<ProductsData>()->Diamonds})
            for (const auto& product : list) ids.push_back(product->ProductId);
        return ids;
    }

    standin::WebServer& backend = World().Backend();
    standin::KitBackend& kit = World().Kit();
    // Optional so that a test can take the SDK away with reset().
    std::optional<standin::OfferWall> wall{std::in_place};
    const std::shared_ptr<fakes::Experiments> experiments = std::make_shared<fakes::Experiments>();
    const std::shared_ptr<fakes::RemoteLayer> remoteLayer = std::make_shared<fakes::RemoteLayer>();
    std::shared_ptr<IServiceLocator> locator;
    std::shared_ptr<ITapJoyService> service;
    // Optional because it needs the locator, which exists only after the restart. It is declared
    // after the locator and is therefore destroyed before it.
    std::optional<OfferWallOpener> opener;
    Lines answers;
};

TEST_F(OfferWalls, TheMenuAsksForTheStatusAtMostEveryTenSeconds) {
    const auto answerWith = [this](const std::string& status) {
        // The status is captured by value, because the route goes on answering after this lambda's
        // argument is gone.
        backend.Route("GET", "tapjoy/status", [status](const standin::WebRequest&) {
            return standin::WebAnswer::Text(200, R"({"status":)" + status + R"(,"reward":{"chip":0,"ticket":0}})");
        });
    };
    const auto questions = [this] { return backend.Requests("tapjoy/status").size(); };
    const auto enterMenu = [this] {
        Get<IWebService>()->SetWebToken("token");    // as a login does
        Get<ITransitionManager>()->OnTransitionCompleted.Raise(ContextType::Game, ContextType::Menu);
    };
    answerWith(R"({"chip":1,"ticket":0})");
    enterMenu();
    Await([this] { return service->IsChipOfferActive(); }, "the offer of chips");
    answerWith(R"({"chip":0,"ticket":0})");
    // The first question was at 0 s. A visit at 5 s asks nothing, so the offer stays although the
    // backend has withdrawn it. The visit at 11 s is past the ten seconds and asks again.
    Wait(5);
    enterMenu();
    EXPECT_TRUE(service->IsChipOfferActive());
    Wait(6);
    enterMenu();
    // The old offer stays in the shop until the new answer arrives, so the shop doesn't flicker
    // with each question.
    EXPECT_THAT(Products(), ElementsAre("TAPJOY_CHIP_OFFER")) << "while the request is on its way";
    Await([this] { return Products().empty(); }, "the end of the offer");
    service->SetOpenStatus(/*isChipOpen=*/true, /*isDiamondOpen=*/false);
    EXPECT_THAT(Products(), ElementsAre("TAPJOY_CHIP_OFFER"));
    // A new catalogue arrives without the offer in it, so the service has to put its product in
    // again, and just once.
    Get<ProductsData>()->SetChips({});
    Get<ProductsData>()->UpdateProductsPrices({});
    EXPECT_THAT(Products(), ElementsAre("TAPJOY_CHIP_OFFER")) << "in a new catalogue";
    EXPECT_EQ(questions(), 2u);
    EXPECT_FALSE(Find("BasicPopupView"));

    // The last question now lies an hour ahead. Elapsed time of minus one hour is less than ten
    // seconds, so comparing that alone would silence the menu for over an hour.
    engine::clock.SetUtcNow(engine::clock.UtcNow() - engine::TimeSpan::FromHours(1));
    enterMenu();
    Await([&] { return questions() == 3; }, "the question after the clock was set back");
}

TEST_F(OfferWalls, AnOfferIsEarnedByWhoeverIsSignedInNow) {
    Lines earned;
    const auto onEarned = wall->Earned.Subscribe([&](const standin::OfferWall::Reward& reward) {
        earned.push_back(engine::Format("{0}: {1} {2}", reward.userId, reward.chips, reward.diamonds));
    });
    service->SetOpenStatus(/*isChipOpen=*/true, /*isDiamondOpen=*/true);
    Open();
    // The overlay that covers the game while the wall loads must be gone once the wall is there.
    EXPECT_FALSE(IsCovered());
    Press("Puzzle/Complete");
    EXPECT_EQ(TextOf("Puzzle/Done"), "Tamamlandı");
    Press("PracticeWall/SafeArea/Close");

    // Same wall and same service as before, so the second reward goes to 43 only if the user id is
    // handed over anew and isn't kept from the first opening.
    SignInToKit(43);
    Open(PlacementType::DiamondOfferWall);
    Press("Puzzle/Complete");
    Press("PracticeWall/SafeArea/Close");
    EXPECT_THAT(earned, ElementsAre("42: 20000 0", "43: 0 20"));
    EXPECT_THAT(answers, ElementsAre("dismissed", "dismissed"));
    EXPECT_THAT(Counted("tapjoy_open"),
                ElementsAre("offer_wall/tapjoy_open//:chip_shop", "offer_wall/tapjoy_open//:gem_shop"));
}

TEST_F(OfferWalls, AWallThatDoesNotComeLeavesNoOverlayAndCanBeTriedAgain) {
    using enum OfferWallScript::Connection;
    service->SetOpenStatus(/*isChipOpen=*/true, /*isDiamondOpen=*/false);
    const struct {
        const char* name;
        OfferWallScript script;
        bool waitsForTimeout;
    } cases[] = {
        {"connection fails", {.connection = Fails}, false},
        {"never connects", {.connection = NeverAnswers}, true},
        {"refuses the id", {.refusesUserId = true}, true},
        {"no content", {.hasContent = false}, true},
    };
    // The cases share one opener and one service, so each also shows that the failure before it
    // left nothing behind that blocks the next try.
    for (const auto& each : cases) {
        wall->script = each.script;
        Open();
        // Open() has waited half a second. A failed connection has been reported by then and the
        // overlay is gone, while in the other cases only the timeout removes it.
        EXPECT_EQ(IsCovered(), each.waitsForTimeout) << each.name;
        Wait(OfferWallOpener::TimeoutSeconds);
        EXPECT_FALSE(IsCovered()) << each.name;
        EXPECT_FALSE(Find("PracticeWall")) << each.name;
    }
    EXPECT_THAT(TakeErrors(), Contains(testing::HasSubstr("Can not set user id to Tapjoy.")));
    wall->script = {};
    // This content belongs to a request that has timed out, so it must be dropped. Only a new
    // Open() may bring up the wall.
    wall->SendLateContent();
    Wait(0.5);
    EXPECT_FALSE(Find("PracticeWall")) << "the player may be at a table by now";
    Open();
    EXPECT_TRUE(Find("PracticeWall"));
}

TEST_F(OfferWalls, AWallThatCannotBeShownSaysWhy) {
    // Goes past the opener to see the status itself. The answers are joined right after the call
    // without a Wait, so these refusals have to arrive before ShowContent returns.
    const auto show = [this] {
        answers.clear();
        service->ShowContent(
            PlacementType::ChipsOfferWall, [this](bool, int status) { answers.push_back(std::to_string(status)); },
            [this] { answers.push_back("dismissed"); });
        return engine::Join(answers, " ");
    };
    Open();
    EXPECT_THAT(answers, ElementsAre("not shown", "dismissed"));
    EXPECT_FALSE(IsCovered());
    // Without an open offer the status is 402, and with one but before Connect() it is 404. Both
    // are followed by a dismissal.
    EXPECT_EQ(show(), "402 dismissed");
    service->SetOpenStatus(/*isChipOpen=*/true, /*isDiamondOpen=*/false);
    EXPECT_EQ(show(), "404 dismissed");
    service->Connect();
    Wait(0.2);
    wall->Disconnect();
    // A lost connection gives 401 and no dismissal, so a caller must not leave its tidying up to
    // the second callback alone.
    EXPECT_EQ(show(), "401");
}

TEST_F(OfferWalls, RewardsAreCreditedOneAfterAnother) {
    using enum PostPurchaseData::PurchaseCurrency;
    // It holds one currency at a time, so chips and diamonds take turns: None until the popup is
    // answered, then Chip, and Diamond only after the chips' InvokePostPurchaseEnd.
    const auto credit = Get<PostPurchaseData>();
    service->AddRewards(5000, 3);
    EXPECT_EQ(credit->PurchaseType(), None);
    Answer("offerwall_rewarded_pop_up_text",
           "5.000\u00A0<sprite=\"icons\" index=7> & 3\u00A0<sprite=\"icons\" index=8>");
    EXPECT_EQ(credit->PurchaseType(), Chip);
    credit->InvokePostPurchaseEnd();
    EXPECT_EQ(credit->PurchaseType(), Diamond);
    credit->InvokePostPurchaseEnd();
    EXPECT_EQ(remoteLayer->commands.size(), 2u);
    EXPECT_THAT(Counted("complete"),
                ElementsAre("offer_wall/complete/chip:5000/:chip_shop", "offer_wall/complete/diamond:3/:gem_shop"));
}

TEST_F(OfferWalls, ChipsThatTheBalanceHasAlreadyAreShownAllTheSame) {
    backend.Route("GET", "tapjoy/status", [](const standin::WebRequest&) {
        return standin::WebAnswer::Text(200, R"({"status":{"chip":1,"ticket":0},"reward":{"chip":5000,"ticket":3}})");
    });
    Get<IWebService>()->SetWebToken("token");
    const auto credit = Get<PostPurchaseData>();
    std::vector<std::int64_t> shown;
    const auto onCredit = credit->OnPostPurchase.Subscribe([&](auto, std::int64_t chips) { shown.push_back(chips); });
    Get<ITransitionManager>()->OnTransitionCompleted.Raise(ContextType::Game, ContextType::Menu);
    Await([] { return Find("BasicPopupView"); }, "the popup about the reward");
    Wait(0.5);
    // The balance rises by the same 5000 while the popup is open. The chips are still shown as
    // earned, but no command is sent that would add them a second time.
    Get<UserModel>()->Chips += 5000;    // the home screen had asked for the balance
    Press("Buttons/Right");
    EXPECT_THAT(shown, ElementsAre(5000));
    EXPECT_THAT(remoteLayer->commands, IsEmpty());

    // Signing in before the chips are finished makes the diamonds' own command needless, so the
    // list stays empty.
    Get<UserModel>()->AuthSuccess();
    credit->InvokePostPurchaseEnd();
    EXPECT_THAT(remoteLayer->commands, IsEmpty()) << "a sign-in brings the diamonds too";
}

TEST_F(OfferWalls, ThePromotionTakesOnlyAWholeAssignmentAndNeedsTheSdk) {
    // Only the first pair is valid. The others fail on an unknown name, a number in place of a
    // name and a fraction. Since "Chip" is a good name with a bad multiplier, a result that stays
    // at Diamond and 3 proves that neither half is taken alone.
    for (const auto& [currency, multiplier] : {std::pair("Diamond", "3"), {"Gold", "4"}, {"7", "4"}, {"Chip", "1.5"}}) {
        experiments->variables["tapjoy_promo_multipliers_kovela"] = {{"currency_type", currency},
                                                                     {"multiplier", multiplier}};
        experiments->OnAssignmentsReady.Raise();
        EXPECT_EQ(service->PromoCurrencyType(), TapjoyPromoCurrencyType::Diamond) << currency;
        EXPECT_EQ(service->Multiplier(), 3) << currency;
    }
    experiments->variables.clear();
    Get<UserModel>()->AuthSuccess();
    EXPECT_EQ(service->Multiplier(), 0) << "whoever signs in next isn't in it";
    // With no SDK an open status must not put offers into the shop that nobody could open.
    wall.reset();
    service->SetOpenStatus(/*isChipOpen=*/true, /*isDiamondOpen=*/true);
    EXPECT_EQ(service->Multiplier(), 0);
    EXPECT_THAT(Products(), IsEmpty());
}

TEST_F(GameAdsTest, TheDummiesOfferNothingAndLeaveNobodyWaiting) {
    DummyPeloraService ads;
    std::string funnelId = "old";
    EXPECT_FALSE(ads.IsRewardedAdAvailable(funnelId));
    EXPECT_EQ(funnelId, "");
    ads.ShowRewardedAd(RewardedVideoPlace::MainView, /*listener=*/nullptr);
    EXPECT_THAT(Log(), testing::HasSubstr("[DummyPeloraService]::SendRewardedAdRequest:"));

    DummyTapJoyService wall;
    Lines answers;
    wall.ShowContent(
        PlacementType::ChipsOfferWall, [&](bool, int status) { answers.push_back(std::to_string(status)); },
        [&] { answers.push_back("dismissed"); });
    // Null callbacks are allowed and add nothing to the answers of the call before.
    wall.ShowContent(PlacementType::ChipsOfferWall, /*onContentShown=*/nullptr, /*onContentDismissed=*/nullptr);
    // The status 0 is there after 1.2 s and the dismissal only after 1.7 s, so the two arrive one
    // after the other as with a real wall.
    Wait(1.2);
    EXPECT_THAT(answers, ElementsAre("0"));
    Wait(0.5);
    EXPECT_THAT(answers, ElementsAre("0", "dismissed"));
}

}    // namespace
}    // namespace tests
