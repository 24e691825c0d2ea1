#include "ads/game/IRewardedAdService.h"
#include "ads/game/OfferWallOpener.h"
#include "shell/contexts/ITransitionManager.h"
#include "store/models/ProductsData.h"
#include "tests/support/client/whole_client_fixture.h"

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

TEST_F(AdsAfterLogin, AnOffersRewardComesWithTheNextStatusAnswer) {
    StartAtHome();
    Get<ProductsData>()->UpdateProductsPrices({});    // the store's prices may come after the first status
    WaitUntil([this] { return Get<ITapJoyService>()->IsChipOfferActive(); });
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
    Get<ITransitionManager>()->OnTransitionCompleted.Raise(ContextType::Game, ContextType::Menu);
    WaitFor("BasicPopupView");
    Wait(0.5);
    Press("Buttons/Right");
    EXPECT_THAT(credits, testing::ElementsAre(5000));
}

}    // namespace
}    // namespace tests
