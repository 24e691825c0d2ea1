#include "app/startup/Views.h"
#include "engine/base/format.h"
#include "store/campaign_views/AutoCampaignView.h"
#include "store/campaign_views/ChipOfferView.h"
#include "store/screen/InGameStoreUiView.h"
#include "store/screen/StoreView.h"
#include "store/sections/BuyItemSectionView.h"
#include "store/sections/MenuOfferView.h"
#include "store/sections/PartnerSectionView.h"
#include "store/wheel/FortuneWheelButtonView.h"
#include "tests/support/scene_fixture.h"

namespace {

using namespace Tessaro;
using namespace testing;
using enum EStoreSection;

std::shared_ptr<ProductItem> Pack(int amount, int before = 0, const char* discount = "") {
    const auto pack = std::make_shared<ProductItem>();
    pack->ProductId = pack->Interval = std::to_string(amount);
    pack->OldInterval = std::to_string(before);
    pack->DiscountText = discount;
    pack->IsStoreProduct = true;
    return pack;
}

std::shared_ptr<ProductItem> WallEntry() {
    const auto entry = Pack(0);
    entry->IsTapjoyOffer = true;
    return entry;
}

struct StoreListener : IStoreListener, IOfferListener {
    std::vector<std::string> heard;
    void OnBackButtonPressed() override { heard.push_back("back"); }
    void OnClosePressed() override { heard.push_back("close"); }
    void OnPartnerCodeSubmitted(EStoreSection section, const std::string& code) override {
        heard.push_back(engine::EnumName(section) + " " + code);
    }
    void OnBuyItemButtonClicked(const std::shared_ptr<ProductItem>& item) override {
        heard.push_back("buy " + item->ProductId);
    }
    void OnTapJoyButtonClicked(PlacementType placement) override { heard.push_back(engine::EnumName(placement)); }
    void OnStoreTabChanged(EStoreSection section) override { heard.push_back("tab " + engine::EnumName(section)); }
};

class StoreViewsTest : public tests::SceneTest {
protected:
    StoreViewsTest() { RegisterViews(); }

    template <class View> View& Open(const std::string& name) {
        Node& canvas =
            Load(engine::Format(R"(<node name="Screen"><Canvas/><include view="{0}" name="{0}"/></node>)", name));
        return *TheOnly(name, &canvas).Get<View>();
    }
    void Show(IStoreView& view, const std::vector<StoreContentModel>& pages, EStoreSection first = Chips) {
        view.SetListener(std::shared_ptr<IStoreListener>(listener));
        view.Show();
        view.SetProducts(pages);
        view.SetSectionActive(first);
        Wait(0.5);
    }
    void Swipe(float by) {
        engine::input.Drag({960, 600}, {960 + by, 600});
        Wait(1);
    }
    std::vector<std::string> TakeHeard() { return std::exchange(listener->heard, {}); }

    const std::shared_ptr<StoreListener> listener = std::make_shared<StoreListener>();
};

TEST_F(StoreViewsTest, FillsTheGridFromItsEnd) {
    auto& view = Open<StoreView>("StoreView");
    Show(view, {{Chips, {Pack(10, 0, "30"), Pack(20, 15, "0"), WallEntry(), Pack(30, 25, "12.5")}, 20}});
    EXPECT_FALSE(Find("Pack6"));
    EXPECT_EQ(TextOf("Pack7/Heading/Line/Amount"), "10");
    EXPECT_FALSE(Find("Pack7/Discount")) << "no campaign";
    EXPECT_EQ(TextOf("Pack8/Before/Amount"), "15");
    EXPECT_FALSE(Find("Pack8/Discount"));
    EXPECT_EQ(TextOf("Pack9/Discount/Percent"), "%12");
    for (const char* cell : {"Pack7", "Pack8", "Pack9", "OfferWall"}) Press(cell);
    EXPECT_THAT(TakeHeard(), ElementsAre("tab Chips", "buy 20", "buy 30", "ChipsOfferWall"));
    Show(view, {{Chips, {Pack(10), Pack(20), Pack(30)}}});
    EXPECT_FALSE(Find("Pack9/Before") || Find("Pack9/Discount")) << "the campaign is over";
    TakeHeard();

    StoreContentModel tooMany{Diamonds, {WallEntry()}};
    for (int amount = 1; amount <= 11; ++amount) tooMany.Products.push_back(Pack(amount));
    view.Hide();
    Show(view, {tooMany}, Diamonds);
    for (const char* cell : {"Pack1", "Pack9", "OfferWall"}) Press(cell);
    EXPECT_THAT(TakeHeard(), ElementsAre("tab Diamonds", "buy 3", "buy 11", "DiamondOfferWall"));
}

TEST_F(StoreViewsTest, TabsAndSwipesTurnThePages) {
    auto& view = Open<StoreView>("StoreView");
    const std::vector<StoreContentModel> pages{{Chips, {Pack(1)}}, {Diamonds, {Pack(2)}}, {VidozOve, {}}};
    Show(view, pages, Diamonds);
    EXPECT_EQ(TextOf("Pack9/Heading/Line/Amount"), "2");
    Press("Tabs/Diamonds");
    EXPECT_THAT(TakeHeard(), ElementsAre("tab Diamonds")) << "it was in view";

    Swipe(-100);
    EXPECT_TRUE(Find("Tabs/Vidozove/Selection"));
    Swipe(-100);    // there is no further page
    Press("VidozoveForm/Panel/Send");
    TypeInto("VidozoveForm/Panel/Code", "KEYIF");
    Press("VidozoveForm/Panel/Send");
    Press("VidozoveForm/Panel/Send");
    EXPECT_THAT(TakeHeard(), ElementsAre("tab VidozOve", "VidozOve KEYIF"));

    Resize(1440, 1080);
    Wait(0.5);
    EXPECT_FALSE(Find("Packages"));
    Press("Tabs/Chips");
    EXPECT_EQ(TextOf("Pack9/Heading/Line/Amount"), "1");
    EXPECT_THAT(TakeHeard(), ElementsAre("tab Chips"));

    view.Hide();
    Show(view, pages, Dodov);
    EXPECT_TRUE(Find("Tabs/Chips/Selection")) << "that partner has no page";
}

TEST_F(StoreViewsTest, ThePanelAtTheTableListsTheLargestChipsFirstAndSlidesOut) {
    Resize(2400, 1080, {90, 0, 90, 0});
    auto& view = Open<InGameStoreUiView>("InGameStoreView");
    StoreContentModel chips{Chips, {}, 1000};
    for (int amount = 1; amount <= 8; ++amount) chips.Products.push_back(Pack(amount));
    chips.Products.push_back(WallEntry());
    Show(view, {{Diamonds, {Pack(99)}}, chips});
    Show(view, {chips});
    Press("Pack1");
    Press("Pack6");
    EXPECT_THAT(TakeHeard(), ElementsAre("buy 8", "buy 3"));
    chips.Products.push_back(Pack(9));
    view.SetProducts({chips});
    Press("Pack1");
    EXPECT_THAT(TakeHeard(), IsEmpty()) << "it was another package until now";

    const auto& panel = *TheOnly("Panel").Get<engine::Rectangle>();
    view.Hide();
    Click("Pack1");
    EXPECT_TRUE(Find("Panel"));
    Wait(0.5);
    EXPECT_FALSE(Find("Panel"));
    EXPECT_THAT(TakeHeard(), IsEmpty());
    EXPECT_NEAR(panel.WorldArea().x, engine::Rectangle::Of(view.GetNode()).WorldArea().Right(), 0.02);
}

TEST_F(StoreViewsTest, TheSuperWheelsCountdownKeepsTimeWithLateFramesAndWhileThePhoneSleeps) {
    Open<FortuneWheelButtonView>("FortuneWheelButton").ShowSuperWheelButton(600);
    for (double passed = 0; passed < 100; passed += 0.07) Step(0.07);
    EXPECT_EQ(TextOf("Super/Plate/Text"), "08:21") << "the first number shows for two seconds";
    Step(60);
    EXPECT_EQ(TextOf("Super/Plate/Text"), "07:21");
    Step(442);
    EXPECT_FALSE(Find("Super"));
}

TEST_F(StoreViewsTest, OnlyADiscountThatCanBeToldHasAnOldPrice) {
    auto& three = Open<ChipOfferView>("ChipOffer");
    auto& one = Open<AutoCampaignView>("AutoCampaign");
    for (const auto& [discount, isTold] : {std::pair("", false),
                                           {"0", false},
                                           {"0.4", false},
                                           {"60", true},
                                           {"99", true},
                                           {"100", false},
                                           {"200", false}}) {
        const auto pack = Pack(500, 0, discount);
        three.SetProducts({pack, pack, pack});
        one.SetProducts({pack});
        for (const char* part : {"Card1/Before", "Card3/Before", "Deal/OldPrice", "Deal/Discount"})
            EXPECT_EQ(Find(part) != nullptr, isTold) << discount << " " << part;
    }
}

TEST_F(StoreViewsTest, CountdownsOfDaysCountTheirHours) {
    constexpr std::int64_t day = 86'400;
    auto& wheel = Open<FortuneWheelButtonView>("FortuneWheelButton");
    auto& offer = Open<ChipOfferView>("ChipOffer");
    for (const auto& [seconds, text] :
         {std::pair(7 * day - 1, "167:59:59"), {day + 60, "24:01:00"}, {3725L, "01:02:05"}}) {
        wheel.ShowSuperWheelButton(seconds);
        offer.SetRemainingTime(seconds);
        Step(0);
        EXPECT_EQ(TextOf("Super/Plate/Text"), text);
        EXPECT_EQ(TextOf("Hours/Digits") + ":" + TextOf("Minutes/Digits") + ":" + TextOf("Seconds/Digits"), text);
    }
}

TEST_F(StoreViewsTest, ASectionFillsAsManyButtonsAsItHasProducts) {
    auto& section = Open<BuyItemSectionView>("BuyItemSection");
    section.OnBuyItemButtonClick = [this](const auto& item) { listener->OnBuyItemButtonClicked(item); };
    section.SetProducts({Pack(1), Pack(2), Pack(3), Pack(4), Pack(50, 25)}, 0, ProductType::Diamond);
    EXPECT_EQ(TextOf("Pack5/Heading/CampaignAmount"), NotShown) << "the old amount is struck through first";
    Wait(1.1);
    EXPECT_EQ(TextOf("Pack5/Heading/CampaignAmount"), R"(50<space=5><sprite="icons" index=8>)");

    section.SetProducts({Pack(10), Pack(20), Pack(30, 15)}, 20, ProductType::Chip);
    EXPECT_EQ(TextOf("Pack3/Heading/Amount"), "15");
    EXPECT_EQ(TextOf("Pack3/Heading/CampaignAmount"), "30");
    for (const char* pack : {"Pack1", "Pack2", "Pack4"}) Press(pack);
    section.DisableInteraction();
    Press("Pack2");
    EXPECT_THAT(TakeHeard(), ElementsAre("buy 20", "buy 4"));
}

TEST_F(StoreViewsTest, APartnerSectionSendsWhatWasTypedOnce) {
    Open<PartnerSectionView>("PartnerSection").OnCodeSubmitted =
        [this](EStoreSection section, const std::string& code) { listener->OnPartnerCodeSubmitted(section, code); };
    TypeInto("Code", "OKEY2026");
    Press("Send");
    Press("Send");
    EXPECT_THAT(TakeHeard(), ElementsAre("Dodov OKEY2026"));
}

TEST_F(StoreViewsTest, AnOffersBadgeFitsItsDigits) {
    auto& view = Open<MenuOfferView>("MenuOfferView");
    view.SetListener(std::shared_ptr<IOfferListener>(listener));
    const std::pair<const char*, const char*> cases[] = {
        {"5", "<size=25>%5</size>"}, {"35", "<size=25>%35</size>"}, {"100", "<size=16>%100</size>"}, {"0.5", NotShown}};
    for (const auto& [discount, badge] : cases) {
        view.SetProduct(Pack(500, 0, discount));
        EXPECT_THAT(TextOf("Discount/Percent"), StartsWith(badge));
    }
    Press("Offer");
    Press("Close");
    EXPECT_THAT(TakeHeard(), ElementsAre("buy 500", "close"));
}

}    // namespace
