#include "analytics/game/ILocalTrackingService.h"
#include "engine/device/device.h"
#include "engine/input/input.h"
#include "engine/ui/text.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/models/UserModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/screens/ILoadingController.h"
#include "shell/ui/UiButton.h"
#include "shell/utils/Util.h"
#include "social/models/LoyaltyModels.h"
#include "store/billing/IBillingService.h"
#include "store/models/StoreData.h"
#include "store/partners/IPartnerService.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/client/money_fixture.h"

namespace tests {
namespace {

using namespace Tessaro;
using namespace testing;
using standin::WebFault;

class StoreTest : public MoneyTest {};

TEST_F(StoreTest, ChipsBoughtAtHomeFlyInAndAreCounted) {
    StartAtHome();
    const auto user = Get<UserModel>();
    const std::int64_t before = user->Chips;
    const std::string genusWithChips = user->GenusByAddingChip(400'000);
    OpenStore("SafeArea/Chips/More");
    EXPECT_EQ(TextOf("Pack4/Buy/Price"), "₺149,99");
    Press("SmallPacks/Pack4");
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("Sheet/Buy"));
    ASSERT_TRUE(Find("StoreView")) << "the back key was for the sheet alone";
    Press("SmallPacks/Pack4");
    Pay();
    WaitFor("CoinPurchase");
    EXPECT_FALSE(Find("StoreView") || Find("LoyaltyMainView"));
    EXPECT_EQ(user->Chips, before);
    Wait(5);

    EXPECT_EQ(TextOf("SafeArea/Chips/Amount"), Util::NumberToString(before + 400'000));
    EXPECT_EQ(Get<ProductsData>()->LastSoldChipInStore->ProductId, "chips_4");
    EXPECT_THAT(Counted("click"), Contains("click/lobby/chip_button/chips_4"));
    EXPECT_THAT(Counted("purchase"), ElementsAre("purchase/lobby//chip_button/chips_4=400000"));
    EXPECT_EQ(CountInLog("F:chips_4, G:" + genusWithChips + ", A:149.99:TRY:"), 1);
    EXPECT_EQ(Get<StoreData>()->Source, "shop");
    ExpectAllSettled();
}

TEST_F(StoreTest, TheClubTellsOfAPurchaseThatWasMadeThereThoughItsChipsComeBeforeTheBackendsAnswer) {
    StartAtHome();
    Press("LeftButtons/Club");
    Press("Hint/Buy");
    World().Backend().Fail(VerificationPath, WebFault::Slow(1));
    Press("SmallPacks/Pack2");
    Pay();
    WaitFor("Earned");
    EXPECT_THAT(TextOf("Earned/Text"), StartsWith("60.000 çip aldın"));
    ExpectAllSettled();
}

TEST_F(StoreTest, ACardThatAPurchaseRaisesShowsItsChips) {
    StartAtHome();
    OpenStore("SafeArea/Chips/More");
    Press("SmallPacks/Pack7");
    Pay();
    const engine::Node& news = WaitFor("LoyaltyLevelUpView");
    Wait(5);
    Get<LoyaltyUserModel>()->Update(LoyaltyType::Vip, 0, 5000, {}, {}, {});    // of a later purchase
    EXPECT_EQ(TextOf("Amount", &news), "$4,60 M");
    EXPECT_EQ(TextOf("Message", &news), "Tebrikler, artık Elite üyesin!");
}

TEST_F(StoreTest, DiamondsBoughtFromTheClubLeadHome) {
    StartAtHome();
    Press("LeftButtons/Club");
    Press("Hint/Buy");
    Press("Tabs/Diamonds");
    Press("SmallPacks/Pack2");
    Pay();
    Wait(1);
    EXPECT_EQ(Get<ILocalTrackingService>()->GetActivePath(9), "lobby");    // so popups may open there
}

TEST_F(StoreTest, APurchaseIsCountedThoughItsChipsComeBeforeTheBackendsAnswer) {
    StartAtHome();
    const std::string genusWithChips = Get<UserModel>()->GenusByAddingChip(400'000);
    World().Backend().Fail(VerificationPath, WebFault::Slow(1));
    OpenStore("SafeArea/Chips/More");
    Press("SmallPacks/Pack4");
    Pay();
    Wait(6);
    EXPECT_THAT(Counted("purchase"), ElementsAre("purchase/lobby//chip_button/chips_4=400000"));
    EXPECT_EQ(CountInLog("F:chips_4, G:" + genusWithChips + ", A:149.99:TRY:"), 1);
    ExpectAllSettled();
}

TEST_F(StoreTest, NotEnoughLeadsToThePackagesThatSufficeAndBack) {
    StartAtHome();
    const auto store = Get<StoreData>();
    store->SetMinimumAmountForFilter(100);
    OpenStore("SafeArea/Diamonds/More");
    store->Source = "not_enough";
    store->NotEnoughReason = "tournament_diamond_retry";
    Press("SmallPacks/Pack2");
    EXPECT_FALSE(Find("Sheet/Buy")) << "50 diamonds are too few";
    Press("SmallPacks/Pack3");
    Pay();
    Wait(1);
    EXPECT_THAT(Counted("purchase"), ElementsAre("purchase/lobby/tournament_diamond_retry/not_enough/diamonds_3=120"));

    OpenStore("SafeArea/Diamonds/More");
    EXPECT_TRUE(TheOnly("Pack2").Get<UiButton>()->IsInteractable());
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("StoreView"));
    Get<IJSMessageReceiver>()->MessageReceive.Raise("openBuyCoins");
    Wait(0.5);
    EXPECT_EQ(TextOf("Pack1/Heading/Line/Amount"), "25.000");
    Press("StoreView/Bar/Back");
    EXPECT_FALSE(Find("StoreView"));
}

TEST_F(StoreTest, StaysClosedUntilThereIsSomethingToSellAndLeavesOddProductsOut) {
    StartAtHome();
    const auto products = Get<ProductsData>();
    const ProductsData::Products chips = products->Chips();
    products->IsMobileProductsReady = false;
    Click("HudView/SafeArea/Store");
    Click("HudView/SafeArea/Store");
    Wait(0.5);
    Answer("buy_chips_failure_no_backend_access");
    products->IsMobileProductsReady = true;
    products->SetChips({});
    Press("HudView/SafeArea/Diamonds/More");
    Answer("dirar_generic_error");
    EXPECT_EQ(Get<StoreData>()->StoreSection(), EStoreSection::Chips) << "the next visit isn't for diamonds";

    chips[0]->Interval = "many";
    chips[1]->PurchasableItem.reset();
    chips[1]->Prices->TRY = "cheap";
    chips[2]->IsStoreProduct = false;    // as those of a campaign
    products->SetChips({chips.begin(), chips.begin() + 5});
    World().Backend().Fail("npe/mobile_products.php", WebFault::Slow(5));
    OpenStore();
    EXPECT_FALSE(Find("Pack7"));
    EXPECT_EQ(TextOf("Pack8/Heading/Line/Amount"), "400.000");
    EXPECT_EQ(TextOf("Pack9/Heading/Line/Amount"), "900.000");
}

TEST_F(StoreTest, PricesComeThoughTheStoreWasAwayAtTheSignIn) {
    StartAtLogin();
    PhoneStore().SetProduct({"chips_4", "", 179'990'000});
    PhoneStore().SetConnected(false);
    GoHome();
    Wait(20);
    const int tries = PhoneStore().Count("startServiceConnection");
    Press("HudView/SafeArea/Store");
    EXPECT_GT(PhoneStore().Count("startServiceConnection"), tries) << "a press doesn't wait for the next try";
    Answer("buy_chips_failure_no_backend_access");
    PhoneStore().SetConnected(true);
    WaitUntil([&] { return Get<ProductsData>()->Find("chips_4").Item->Price() == "₺179,99"; }, 1);
    OpenStore();
}

TEST_F(StoreTest, TheNextCatalogueKeepsThePhonesPricesAndTheOpenStoreFollowsThem) {
    StartAtHome();
    SignOut();
    PhoneStore().SetConnected(false);
    SignInAgain();
    ClosePopups();
    OpenStore("SafeArea/Diamonds/More");
    EXPECT_THAT(TextOf("Pack3/Buy/Price"), StartsWith("₺"));

    const auto colour = [] { return TheOnly("Pack3/Buy").Get<engine::Image>()->GetColor(); };
    const engine::Color plain = colour();
    engine::input.MoveTo("Pack3");
    Step(0);
    const engine::Color highlighted = colour();
    EXPECT_NE(highlighted, plain);

    Counted("click");
    PhoneStore().SetProduct({"diamonds_3", "", 179'990'000});
    PhoneStore().SetConnected(true);
    Get<IBillingService>()->InitializeInventory();
    WaitUntil([] { return TextOf("Pack3/Buy/Price") == "₺179,99"; });
    EXPECT_EQ(TextOf("Pack3/Heading/Line/Amount"), "120") << "the page has changed";
    EXPECT_EQ(colour(), highlighted) << "the mouse is still on it";
    WaitFor("Packages/OfferWall");
    EXPECT_THAT(Counted("click"), IsEmpty()) << "a visit is counted once";
}

TEST_F(StoreTest, OnceTheBuyerHasGoneNoSheetOpensAndNothingSpeaks) {
    constexpr double longestWait = 16;    // for the fraud check, and for the phone's store
    StartAtLogin();
    World().ChangeBackend([](standin::BackendOptions& backend) { backend.wheels.freeSpinsPerDay = 0; });
    World().Kit().Assign("fortune_wheel_experiment", {.variables = {{"IsActive", "true"}, {"PriceType", "inapp"}}});
    PhoneStore().SetConnected(false);
    World().Backend().Fail("fraud_check.php", WebFault::Hanging().Times(1));
    SignIn();
    for (const bool isStoreBack : {false, true}) {
        ClosePopups();
        Press("FortuneWheelButton/SafeArea/Super");
        WaitFor("Super0");
        Press("Super0/Page/SuperWheel/Middle");
        Wait(1);
        SignOut();
        PhoneStore().SetConnected(isStoreBack);
        Wait(longestWait);
        EXPECT_THAT(Messages(), IsEmpty());
        EXPECT_EQ(PhoneStore().Count("purchase"), 0);
        SignInAgain();
    }
    TakeErrors();    // of the fraud check
}

TEST_F(StoreTest, TheNextPlayerInheritsNeitherAPurchaseNorThePackages) {
    StartAtHome();
    OpenStore();
    World().Backend().Fail("fraud_check.php", WebFault::Slow(8).Times(1));
    Press("SmallPacks/Pack2");
    SignOut();
    World().Backend().Fail("npe/mobile_products.php", WebFault::Status(503));
    SignInAsAnother();
    ClosePopups();
    Wait(10);
    EXPECT_EQ(PhoneStore().Count("purchase"), 0);

    OpenStore();
    EXPECT_TRUE(Find("Packages/OfferWall")) << "its entry alone opens the store";
    EXPECT_FALSE(Find("SmallPacks/Pack2"));
    World().Backend().Mend();
    WaitFor("SmallPacks/Pack2", 31);
    TakeErrors();
}

TEST_F(StoreTest, EachPurchaseKeepsItsProductWhateverIsPressedMeanwhile) {
    SitDownToPlay();
    OpenStoreAtTable();
    World().Backend().Fail("fraud_check.php", WebFault::Slow(8).Times(1));
    Press("Packs/Pack6");
    Get<ITransitionManager>()->Switch(ContextInitializerType::Menu);
    WaitUntilAt(ContextType::Menu);
    ClosePopups();
    OpenStore();
    Press("SmallPacks/Pack2");
    for (const char* title : {"400.000 Çip", "60.000 Çip"}) {
        WaitFor("Sheet/Buy");
        EXPECT_EQ(TextOf("Product/Title"), title);
        Pay();
    }
    Wait(5);
    EXPECT_THAT(Charges(), SizeIs(2));
    ExpectAllSettled();
}

TEST_F(StoreTest, CouponsAreAnsweredInTheGamesLanguageAndNotInTheComputers) {
    engine::device.Locale.Set("de-DE");
    auto world = standin::WorldOptions::Calm();
    world.backend.partnerCodes = {{"Dodov", {{"OKEY2026", 20'000}}}};
    StartAtHome(world);
    const auto expectAnswer = [this](const char* answer) {
        OpenStore();
        Press("Tabs/Dodov");
        TypeInto("DodovForm/Panel/Code", "OKEY9999");
        Press("DodovForm/Panel/Send");
        Answer(answer);
    };
    expectAnswer("Bu kod geçerli değil.");
    Get<SettingsModel>()->SetLanguageCode("en");
    SignOut();
    SignInAgain();
    ClosePopups();
    expectAnswer("This code isn't valid.");
}

// Tabs lie under the finger by then.
TEST_F(StoreTest, ADoublePressOnABalanceLeadsToItsPackages) {
    auto world = standin::WorldOptions::Calm();
    world.backend.partnerCodes = {{"Dodov", {{"OKEY2026", 20'000}}}, {"Vidozove", {{"OKEY2027", 20'000}}}};
    StartAtHome(world);
    for (const std::string balance : {"Chips", "Diamonds"})
        for (const double pause : {0.05, 0.1, 0.2, 0.35}) {
            Click("SafeArea/" + balance + "/More");
            Wait(pause);
            engine::input.Press(engine::input.Position()), Step(0), engine::input.Release(), Wait(1);
            EXPECT_TRUE(Find("Tabs/" + balance + "/Selection")) << balance << ", after " << pause << " s";
            PressKey(engine::Key::Escape);
        }
}

TEST_F(StoreTest, AnAnswerWithoutPackagesTakesNoneAway) {
    StartAtHome();
    const std::size_t packages = Get<ProductsData>()->Chips().size();
    World().Backend().Fail("npe/mobile_products.php", WebFault::Body(R"({"status":false,"error":"busy"})"));
    OpenStore();
    Wait(2);
    EXPECT_EQ(Get<ProductsData>()->Chips().size(), packages);
    TakeErrors();
}

struct CatalogueFault {
    const char* name;
    WebFault fault;
    bool lastsUntilMended;
};

class CatalogueFaultTest : public StoreTest, public WithParamInterface<CatalogueFault> {};

TEST_P(CatalogueFaultTest, TheStoreOpensAsSoonAsTheBackendHasToldWhatIsInIt) {
    constexpr const char *products = "npe/mobile_products.php", *partners = "get_partner_event_data.php";
    const auto pressInVain = [this] {
        Press("HudView/SafeArea/Store");
        Answer("buy_chips_failure_no_backend_access");
    };
    auto world = standin::WorldOptions::Calm();
    world.backend.partnerCodes = {{"Dodov", {{"OKEY2026", 20'000}}}};
    StartAtLogin(world);
    for (const char* path : {products, partners}) World().Backend().Fail(path, GetParam().fault);
    GoHome();
    pressInVain();
    Wait(60);
    World().Backend().Mend();
    if (GetParam().lastsUntilMended) pressInVain();    // which asks at once
    World().Backend().ForgetRequests();
    OpenStore();
    EXPECT_TRUE(Find("Tabs/Dodov"));
    Wait(60);
    EXPECT_THAT(World().Backend().Requests(products), SizeIs(1)) << "as each time that it opens";
    EXPECT_THAT(World().Backend().Requests(partners), IsEmpty());
    TakeErrors();
}

INSTANTIATE_TEST_SUITE_P(Money, CatalogueFaultTest,
                         Values(CatalogueFault{"DownForAMinute", WebFault::Status(503), true},
                                CatalogueFault{"NotThere", WebFault::Status(404), true},
                                CatalogueFault{"LateAnswer", WebFault::Slow(8), false}),
                         [](const auto& row) { return std::string(row.param.name); });

TEST_F(StoreTest, PagesThatTheBackendDoesntHaveAreRarelyAskedFor) {
    constexpr const char* pages[] = {"npe/mobile_products.php", "get_partner_event_data.php", "loyalty/service.php",
                                     "admob_ads.php"};
    StartAtLogin();
    for (const char* page : pages) World().Backend().Fail(page, WebFault::Status(page == pages[0] ? 410 : 404));
    GoHome();
    World().Backend().ForgetRequests();
    for (int minute = 0; minute < 20; ++minute)
        for (int i = 0; i < 12; ++i) Step(5);
    for (const char* page : pages) EXPECT_THAT(World().Backend().Requests(page), SizeIs(AllOf(Ge(1), Le(4)))) << page;
    World().Backend().Mend();
    WaitUntil([this] { return Get<ProductsData>()->Filled(); }, 600);
    TakeErrors();
}

TEST_F(StoreTest, ACatalogueWithoutPackagesIsAskedForAgainByAPressAlone) {
    auto world = standin::WorldOptions::Calm();
    world.backend.hasChipWall = false;
    StartAtLogin(world);
    World().Backend().Fail("npe/mobile_products.php", WebFault::Body("{}"));
    GoHome();
    World().Backend().Mend();
    World().Backend().ForgetRequests();
    Wait(60);
    EXPECT_THAT(World().Backend().Requests("npe/mobile_products.php"), IsEmpty());
    Press("HudView/SafeArea/Store");
    Answer("dirar_generic_error");
    OpenStore();
}

// The weekend's double chips begin and end.
TEST_F(StoreTest, ShowsAndSellsWhatThereIsNow) {
    constexpr char catalogue[] = "npe/mobile_products.php", pack[] = "SmallPacks/Pack2",
                   amount[] = "Pack2/Heading/Line/Amount";
    const auto setDoubleChips = [this](bool areDouble) {
        World().ChangeBackend([&](standin::BackendOptions& backend) { backend.campaigns.subPackage = areDouble; });
    };
    StartAtHome();
    setDoubleChips(true);
    World().Backend().Fail(catalogue, WebFault::Slow(2));
    OpenStore();
    EXPECT_EQ(TextOf(amount), "60.000");
    WaitUntil([&] { return TextOf(amount) == "120.000"; });
    Press(pack);
    EXPECT_FALSE(Find("Sheet/Buy")) << "it came under the finger";

    World().Backend().Mend();
    setDoubleChips(false);
    Press(pack);
    Answer("store_package_changed");
    EXPECT_EQ(TextOf(amount), "60.000");
    EXPECT_EQ(PhoneStore().Count("purchase"), 0);
    Press(pack);
    Pay();
    Wait(5);
    EXPECT_THAT(Charges(), SizeIs(1));
    ExpectAllSettled();
}

class WithdrawnPackageTest : public StoreTest, public WithParamInterface<int> {};

TEST_P(WithdrawnPackageTest, IsntPaid) {
    const Seller& seller = AllSellers()[GetParam()];
    Reach(seller);
    World().ChangeBackend([&](standin::BackendOptions& backend) {
        std::erase_if(backend.products, [&](const auto& product) { return product.id == seller.productId; });
    });
    Press(seller.buyButton);
    Answer("store_package_changed");
    EXPECT_EQ(PhoneStore().Count("purchase"), 0);
    EXPECT_TRUE(Find(seller.buyButton)) << "there are others";
    ExpectAllSettled();
}

INSTANTIATE_TEST_SUITE_P(Money, WithdrawnPackageTest, Range(0, 3),    // those that sell the store's packages
                         [](const auto& row) { return std::string(AllSellers()[row.param].name); });

TEST_F(StoreTest, ACouponGivesChipsOnce) {
    auto world = standin::WorldOptions::Calm();
    world.backend.partnerCodes = {{"Dodov", {{"OKEY2026", 20'000}, {"OKEY2027", 30'000}}}};
    StartAtHome(world);
    const std::int64_t before = Get<UserModel>()->Chips;
    const auto send = [this](const char* code) {
        TypeInto("DodovForm/Panel/Code", code);
        Press("DodovForm/Panel/Send");
    };
    OpenStore();
    EXPECT_FALSE(Find("Tabs/Vidozove"));
    Press("Tabs/Dodov");
    World().Backend().ForgetRequests();
    send("123456789");
    EXPECT_THAT(World().Backend().Requests(), IsEmpty());
    Answer("partner_not_acceptable_code");
    send(" okey2026 ");
    EXPECT_EQ(World().Backend().Requests().at(0).Value("ticket"), "okey2026");
    EXPECT_FALSE(Find("StoreView"));
    Wait(5);
    EXPECT_EQ(Get<UserModel>()->Chips, before + 20'000);
    EXPECT_THAT(Counted("dodov"), ElementsAre("dodov/coupon_code"));

    OpenStore();
    Press("Tabs/Dodov");
    send("OKEY2026");
    Answer("Bu kod daha önce kullanılmış.");
    ExpectAllSettled();

    for (const auto& [fault, message] : {std::pair(WebFault::Status(400), "partner_not_acceptable_code"),
                                         {WebFault::Status(503), "partner_code_without_answer"},
                                         {WebFault::LostAnswer(), "partner_code_without_answer"}}) {
        World().Backend().Fail("partner/Dodov", fault);
        send("OKEY2027");
        Answer(message);
    }
    EXPECT_EQ(TextOf("HudView/SafeArea/Chips/Amount"), Util::NumberToString(before + 50'000));
    ExpectAllSettled();
    TakeErrors();

    World().Backend().Fail("partner/Dodov", WebFault::Slow(5));
    send("OKEY2027");
    SignOut();
    const auto onAnswer = Get<IPartnerService>()->OnPartnerCodeFailed.Subscribe(
        [](auto&&...) { ADD_FAILURE() << "the next player may have opened the store"; });
    Wait(8);
}

TEST_F(StoreTest, TheOfferWallOpensFromItsStripAndLeavesNoOverlay) {
    auto world = standin::WorldOptions::Calm();
    world.backend.hasChipWall = true;
    world.backend.hasDiamondWall = false;
    StartAtHome(world);
    OpenStore();
    client->OfferWall().script.hasContent = false;
    Press("Packages/OfferWall");
    EXPECT_TRUE(Get<ILoadingController>()->IsActive());
    WaitUntilAt(ContextType::Menu);

    client->OfferWall().script.hasContent = true;
    Press("Packages/OfferWall");
    WaitFor("PracticeWall");
    Press("PracticeWall/SafeArea/Close");
    Press("Tabs/Diamonds");
    EXPECT_FALSE(Find("Packages/OfferWall"));
    ExpectAllSettled();
}

TEST_F(StoreTest, ChipsWhoseCoinsStillFlyCountAtTheTable) {
    StartAtHome();
    OpenStore();
    Press("Pack3/Buy");
    Pay();
    PlayNow();
    Wait(1);
    ExpectAllSettled();
}

TEST_F(StoreTest, ChipsAreBoughtAtTheTable) {
    SitDownToPlay();
    OpenStoreAtTable();
    Get<StoreData>()->Source = "not_enough";    // as the popup about too few chips has it
    OpenStoreAtTable();                         // the menu can be reached beside the panel
    EXPECT_EQ(Get<StoreData>()->Source, "not_enough");
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("InGameStoreView"));

    OpenStoreAtTable();
    PressTwice("Packs/Pack6");
    Pay();
    WaitFor("CoinPurchase");
    EXPECT_EQ(TextOf("CoinPurchase/Amount"), "+400.000");
    Wait(4);
    EXPECT_FALSE(Find("InGameStoreView"));
    EXPECT_THAT(Charges(), SizeIs(1));
    EXPECT_THAT(Counted("purchase"),
                ElementsAre("purchase/table/" + Get<ActiveGameModel>()->Source() + "/shop/chips_4=400000"));
    ExpectAllSettled();
}

TEST_F(StoreTest, ChipsBoughtBetweenTwoGamesStayOnTheSeatWhileMoreAreVerified) {
    SitDownToPlay();
    PhoneStore().Script(standin::GooglePlay::Outcome::Pending);
    OpenStoreAtTable();
    Press("Packs/Pack5");
    PressKey(engine::Key::Escape);
    Server().DecideGame(Guest, standin::Outcome::Loss);
    WaitUntil([this] { return !Get<ActiveGameModel>()->IsGameActive; });
    OpenStoreAtTable();
    Press("Packs/Pack6");
    Pay();
    WaitFor("CoinPurchase");
    Wait(4);
    World().Backend().Fail(VerificationPath, WebFault::Hanging());
    PhoneStore().Approve("chips_5");
    WaitUntil([this] { return Get<ActiveGameModel>()->IsGameActive; });
    Wait(1);
    EXPECT_NE(Get<PostPurchaseData>()->PurchaseType(), PostPurchaseData::PurchaseCurrency::None);
    std::vector<std::string> balances;
    for (const Node* seat : FindAll("Seat/Player")) balances.push_back(TextOf("Chips", seat));
    EXPECT_THAT(balances, Contains(Util::ChipFormat(World().AccountOf(Guest).chips)));
}

TEST_F(StoreTest, ChipsBoughtAtATournamentsTableCountAtOnce) {
    StartAtLogin();
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.run = standin::TournamentRun{.lives = 3}; });
    GoHome();
    Press("TournamentCard/Join");
    WaitFor("TournamentLobbyView");
    WaitUntilAt(ContextType::Menu);
    Wait(0.5);    // he looks
    Press("Stage/Play");
    WaitUntilAt(ContextType::Game);
    OpenStoreAtTable();
    Press("Packs/Pack6");
    Pay();
    Wait(2);
    EXPECT_THAT(Charges(), SizeIs(1));
    ExpectAllSettled();
}

TEST_F(StoreTest, ASpectatorBuysTwiceAndEachCreditEnds) {
    dev_scenarios::QuickGameOptions options;
    options.wish = dev_scenarios::Wish::Watch;
    Start(options);
    WaitUntilAt(ContextType::Game);
    Wait(2);
    int ends = 0;
    const auto onEnd = Get<PostPurchaseData>()->OnPostPurchaseCompleted.Subscribe([&] { ++ends; });
    for (int purchases = 1; purchases <= 2; ++purchases) {
        OpenStoreAtTable();
        Press("Packs/Pack5");
        Pay();
        Wait(1);
        Answer("spectator_purchase_alert", "900.000", Util::Localized("chip_key"));
        EXPECT_EQ(ends, purchases);
        ExpectAllSettled();
    }
}

}    // namespace
}    // namespace tests
