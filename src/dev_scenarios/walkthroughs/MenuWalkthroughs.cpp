// The screens and popups around the home screen.

#include "dev_scenarios/Scenarios.h"
#include "dev_scenarios/harness/IntegrationTestBase.h"
#include "dev_scenarios/harness/PlayModeTestBase.h"
#include "dev_scenarios/harness/ViewMembers.h"
#include "engine/assets/deployment.h"
#include "engine/base/format.h"
#include "engine/motion/animator.h"
#include "engine/scene/view_file.h"
#include "lobby/LobbyScreens.h"
#include "lobby/feedback/RateUsView.h"
#include "lobby/home/views/MainView.h"
#include "lobby/home/views/TournamentRoomCard.h"
#include "lobby/models/Announcements.h"
#include "server_link/responses/SocialResponses.h"
#include "shell/logging/Logger.h"
#include "shell/ui/RemoteSpriteImage.h"
#include "shell/utils/Constants.h"
#include "social/leaderboards/Top100LeaderboardWinnersView.h"
#include "standin/world.h"
#include "store/StoreScreens.h"
#include "store/models/ProductsData.h"
#include "store/sections/OfferButton.h"
#include "table/screen/BasicGameProfileView.h"

namespace Tessaro::Test::PlayMode {
namespace {

// `title` is the amount as shown to a Turkish player, `amount` the same number in plain digits;
// the prices are text because they go into JSON as strings.
struct SamplePackage {
    const char *id, *title, *amount, *dollars, *lira;
    int percentBefore;    // the amount before the campaign, in percent of `amount`
};

// The order counts: Test_BuyItemButton_Text pairs entry i with product i to find its
// percentBefore. All percentages are below 100, so the earlier amount is the smaller one.
constexpr SamplePackage SamplePackages[] = {{"tessaro_0001", "20.000 Çip", "20000", "0.99", "2.99", 50},
                                            {"tessaro_0002", "225.000 Çip", "225000", "0.99", "16.99", 60},
                                            {"tessaro_0003", "675.000 Çip", "675000", "1.99", "34.99", 70},
                                            {"tessaro_0004", "1.500.000 Çip", "1500000", "4.99", "84.99", 90},
                                            {"tessaro_0005", "5.000.000 Çip", "5000000", "8.99", "149.99", 95},
                                            {"tessaro_0006", "25.000.000 Çip", "25000000", "14.99", "249.99", 96},
                                            {"tessaro_0007", "100.000.000 Çip", "100000000", "26.99", "449.99", 98}};

// The products pass through the JSON reader instead of being built field by field, so the
// scenarios cover the reading as well. Doubled braces in the pattern stand for single ones in the
// text.
ProductsData::Products DefaultProducts() {    // read as the backend writes them
    std::string records;
    for (const SamplePackage& package : SamplePackages)
        records +=
            engine::Format(R"({0}{{"title": "{1}", "description": "{1}", "interval": "{2}", "old_interval": "0",)"
                           R"( "campaign": "DEFAULT", "prices": {{"USD": "{3}", "TRY": "{4}"}}, "id": "{5}",)"
                           R"( "discount": ""}})",
                           records.empty() ? "  " : ",\r\n  ", package.title, package.amount, package.dollars,
                           package.lira, package.id);
    return engine::ReadJson<ProductsData::Products>("[\r\n" + records + "\r\n]");
}

}    // namespace

namespace RateUs {

// Checks the view from outside through its linked members, found by the names "activeStars" and
// "rateButton"; renaming either in the view breaks these scenarios.
class RateUsViewTest : public PlayModeTestBase {
public:
    void RateUsView_InitializationPass() {
        RateUsView& view = CreateViewRoutine<RateUsView>(ViewName::RateUs);
        ExpectStars(view, 0);
        Expect(!CanRate(view), "no rating can be sent");
    }

    void RateUsView_ChangingStarCountPass() {
        RateUsView& view = CreateViewRoutine<RateUsView>(ViewName::RateUs);
        ExpectStars(view, 0);
        // The counts go down as well as up, so stars must be emptied as well as filled. The last
        // one isn't zero, which is why the rating can be sent afterwards.
        for (const int count : {5, 3, 2, 4}) {
            view.OnClickedStar(count);
            ExpectStars(view, count);
            Wait(1);
        }
        Expect(CanRate(view), "the rating can be sent");
    }

private:
    static void ExpectStars(RateUsView& view, int count) {
        const std::vector<engine::Node*> stars = dev_scenarios::LinkedNodes(view, "activeStars");
        Expect(stars.size() == 5, "there are five stars");
        // A count of 3 wants indexes 0 to 2 active and 3 and 4 inactive; a count of 0 wants none
        // active.
        for (int i = 0; i < std::ssize(stars); ++i)
            Expect(stars[i]->IsActive() == (i < count), "the first " + std::to_string(count) + " are filled");
    }
    static bool CanRate(RateUsView& view) {
        return dev_scenarios::Linked<UiButton>(view, "rateButton")->IsInteractable();
    }
};

}    // namespace RateUs

namespace Top100 {

// Fills the view with three made-up boards that go through the same reading and model as a server
// answer. What it looks like is judged by a person, who leaves with Escape.
class Top100WinnerViewTest : public PlayModeTestBase {
public:
    void OpenTest() {
        Open();
        Wait(3);
    }

    void FillTest() {
        // All ids on the boards are negative, so "1" is on none of them and this shows the view
        // for a user without a place.
        Fill("1");
        WaitForKey(engine::Key::Escape);
    }

    void OrderTest() {
        // This id is on all three boards, at rank 1, 10 and 25, so the own row is seen at the top,
        // in between and at the bottom.
        Fill(std::to_string(OwnId));
        Wait(1);
        WaitForKey(engine::Key::Escape);
    }

private:
    static constexpr int OwnId = -547764, Rows = 25;

    // Makes 25 rows with the user at `ownRank`. The other ids depend on board and rank, as in
    // -1001 for rank 1 of the board with ownRank 10, so they differ between boards and never equal
    // OwnId. Scores fall by 100 a rank, from 2500 to 100, so the order by score agrees with the
    // ranks.
    static std::string Board(int ownRank) {
        constexpr const char* names[] = {"Ayşe K.", "Rıfat B.", "Çiğdem T.", "Mehmet Y.", "Zeynep A.", "Oğuz D."};
        std::string rows;
        for (int rank = 1; rank <= Rows; ++rank)
            rows += engine::Format(R"({0}{{"uid":{1},"name":"{2}","score":{3},"rank":{4}}})", rank > 1 ? "," : "",
                                   rank == ownRank ? OwnId : -100 * ownRank - rank,
                                   rank == ownRank ? "Test U." : names[(rank + ownRank) % std::size(names)],
                                   100 * (Rows + 1 - rank), rank);
        return "[" + rows + "]";
    }
    static std::string Command1050() {
        // The two braces at the end close the leaderboards and then the answer itself.
        return R"({"command":1050,"command_name":"CLIENT_WEEKLY_LEADERBOARD","error_code":0,"leaderboards":{"TRN":)" +
               Board(1) + R"(,"CHIP":)" + Board(10) + R"(,"SAFE":)" + Board(Rows) + "}}";
    }

    Top100LeaderboardWinnersView& Open() {
        return CreateViewRoutine<Top100LeaderboardWinnersView>(ViewName::Top100WinnersView);
    }
    void Fill(const std::string& ownUserId) {
        const auto boards = engine::ReadJson<WeeklyLeaderboardResponse>(Command1050()).Leaderboards;
        // Each board is taken with value(), so all three have to be in the text.
        PreviousTop100Model week;
        week.UpdateValues(boards.Tournament.value(), boards.Chip.value(), boards.Safe.value(), 0);
        Open().Fill(week, ownUserId);
    }
};

}    // namespace Top100

namespace MainMenu {

// Checks that a tournament card starts and stops its animators when the menu item behind it
// changes.
class MainMenuCardsTest : public PlayModeTestBase {
public:
    void Tes_TournamentCard_ActiveToInactiveAnimation() { Switch(/*isActiveAtFirst=*/true, "1 Hour Left"); }
    void Tes_TournamentCard_InactiveToActiveAnimation() { Switch(/*isActiveAtFirst=*/false, ""); }

private:
    void SetupCards() {
        _mainView = &CreateViewRoutine<MainView>(ViewName::MainView);
        auto& strip = *dev_scenarios::Linked<RoomsScrollView>(*_mainView, "roomsScrollView");
        // Makes the strip of rooms fully opaque, whatever opacity the view starts with, so that
        // the card can be seen.
        dev_scenarios::Linked<engine::Group>(strip, "canvasGroup")->SetOpacity(1);
    }

    void Switch(bool isActiveAtFirst, const std::string& middleContent) {
        SetupCards();
        auto& card = ExpectPresent(_mainView->GetNode().GetInChildren<TournamentRoomCard>(), "the tournament's card");
        const auto item = std::make_shared<TournamentMenuItem>();
        item->MiddleContent = middleContent;
        // The first state is set before the card gets the item, so that Initialize already finds
        // it.
        item->IsActive.SetValue(isActiveAtFirst);
        card.SetMenuItem(item);
        card.Initialize();
        // No wait comes before this: the card has to take over the first state within Initialize.
        ExpectMoving(card, isActiveAtFirst);
        Wait(2);
        // Only the item is changed and no method of the card is called, so the card must follow
        // the value by itself.
        item->IsActive.SetValue(!isActiveAtFirst);
        Wait(2);
        ExpectMoving(card, !isActiveAtFirst);
    }

    static void ExpectMoving(const TournamentRoomCard& card, bool isMoving) {
        const auto animators = card.GetNode().GetAllInChildren<engine::Animator>();
        // Without this a card that has no animators would pass, since the loop below would check
        // nothing.
        Expect(!animators.empty(), "the card has animators");
        for (const engine::Animator* animator : animators)
            Expect(animator->IsEnabled() == isMoving, isMoving ? "they all run" : "they all stand still");
    }

    // Kept in a member because SetupCards creates the view and Switch searches it afterwards.
    engine::Ref<MainView> _mainView;
};

}    // namespace MainMenu

namespace OfferButton {

// Inside this namespace the bare name OfferButton means the namespace, so the button's class is
// written Tessaro::OfferButton throughout.
class BuyItemButtonTest : public PlayModeTestBase {
public:
    void Test_BuyItemButton_Text() {
        const ProductsData::Products products = DefaultProducts();
        const auto buttons = engine::LoadView("BuyItemTestPanel", &ViewGenerator->MainCanvas())
                                 ->GetAllInChildren<Tessaro::OfferButton>();
        // These two checks guard the indexes used below: SamplePackages[i] needs as many products
        // as samples, and buttons[2 * i + 1] needs 14 buttons for 7 products.
        Expect(products.size() == std::size(SamplePackages), "all products are read");
        Expect(buttons.size() >= 2 * products.size(), "there are two buttons for each");
        // All are hidden first, so buttons beyond the needed ones stay out of the picture and the
        // others appear as they are filled.
        for (Tessaro::OfferButton* button : buttons) button->GetNode().SetActive(false);
        WaitFrame();

        for (std::size_t i = 0; i < products.size(); ++i) {
            // Buttons go in pairs: the even one shows the plain product, the odd one next to it
            // the same product with an earlier amount.
            Show(*buttons[2 * i], *products[i]);
            // A copy, so the product in the list keeps its old interval of "0".
            ProductItem cheaper = *products[i];
            // Multiplied before dividing, as whole numbers would otherwise give 60 / 100 = 0. For
            // 225000 at 60 percent it yields 135000. The largest product, 100000000 * 98, exceeds
            // 32 bits, so AmountAsLong must return a wider type.
            cheaper.OldInterval = std::to_string(cheaper.AmountAsLong() * SamplePackages[i].percentBefore / 100);
            Logger::Info("{0} : {1}", cheaper.Interval, cheaper.OldInterval);
            Show(*buttons[2 * i + 1], cheaper);
        }
        WaitForKey(engine::Key::Space);
    }

private:
    // The button gets its own copy of the product, so it doesn't depend on the caller's object,
    // which may be a local one.
    void Show(Tessaro::OfferButton& button, const ProductItem& product) {
        button.GetNode().SetActive(true);
        button.Fill(std::make_shared<ProductItem>(product));
        WaitFrame();
    }
};

}    // namespace OfferButton

namespace RemoteImage {

// The stand-in world sends the picture half a second after it was asked for it.
class RemoteImageTest : public PlayModeTestBase {
public:
    // Slowness is set up through Fail like a fault, for all pictures. Without it the picture could
    // arrive before FillAnimTest has ended its view.
    RemoteImageTest() { _world.Pictures().Fail("*", standin::WebFault::Slow(0.5)); }

    void FillAnimTest() {    // the view ends while its picture loads
        AskForPicture(1);
        EndView();
    }
    void CacheTest() {
        // The same address is set a hundred times, one frame apart, across the time the picture
        // loads; EndView then expects a single request for all of it.
        AskForPicture(100);
        const auto& shown = ExpectPresent(_image->GetNode().Get<engine::SpriteRenderer>(), "the picture's place");
        // Compares the textures themselves, so the image must show the cached one and not a copy
        // of its own.
        WaitUntil([&] { return shown.GetSprite()->GetTexture() == _cache->GetCachedTexture(_url); });
        EndView();
    }

private:
    // The base class is given this object's world, whose pictures are the ones slowed down and
    // whose requests are counted.
    standin::World* World() override { return &_world; }

    void AskForPicture(int times) {
        WaitFrame();
        // The cache is set up a frame before the view, so it is there when the image first asks.
        _cache = engine::Node::Make("Cache")->Add<ImageCacheLoader>();
        WaitFrame();
        _seat = &CreateViewWorldRoutine<BasicGameProfileView>(ViewName::BasicGameProfileViewBottom).GetNode();
        _image = _seat->GetInChildren<RemoteSpriteImage>();
        // Activates the image and all its ancestors up to the root, since a node under an inactive
        // parent stays inactive itself.
        for (engine::Node* node = &ExpectPresent(_image, "the picture").GetNode(); node; node = node->Parent())
            node->SetActive(true);
        // Forgets what the view asked for while it was set up, so that EndView counts only
        // requests for this picture.
        _world.Pictures().ForgetRequests();
        for (int i = 0; i < times; ++i) {
            _image->SetImageUrl(_url);
            WaitFrame();
        }
        WaitUntil([this] { return !_world.Pictures().Requests().empty(); });
    }

    void EndView() {
        _cache->GetTextureForUrl(_url, {}, {});    // the picture must arrive although its view ends
        // Comes after the cache was asked directly, so a request that doesn't depend on the view
        // is still open when the view goes.
        _seat->Destroy();
        WaitUntil([this] { return _cache->GetCachedTexture(_url) != nullptr; });
        // A long wait, so that a late second fetch would still be seen in the count below.
        Wait(10);
        Expect(_world.Pictures().Requests().size() == 1, "the picture was fetched once");
    }

    // Must stay declared before _url, whose initializer asks it for the address; members are
    // initialized in the order of declaration.
    standin::World _world{standin::WorldOptions::Calm()};
    const std::string _url =
        _world.Pictures().Address() + "/7/picture?access_token=" + engine::DeploymentValue("FacebookAppToken");
    engine::Ref<ImageCacheLoader> _cache;
    engine::Ref<engine::Node> _seat;
    engine::Ref<RemoteSpriteImage> _image;
};

}    // namespace RemoteImage

namespace AutoDisplay {

// Opens the store and the welcome together and closes them in either order, to show that closing
// one leaves the other open.
class AutoDisplayServiceTest : public IntegrationTestBase {
public:
    void OpenWelcomePopupTest() {
        OpenBoth();
        Wait(2);
        Expect(CurrentContext()->IsOpen<Welcome>(), "the welcome is open");
        CloseWelcome();
        Expect(CurrentContext()->IsOpen<IStoreController>(), "the store has stayed");
        WaitForKey(engine::Key::Space);
    }

    void ThreePopupTest() {
        OpenBoth();
        // The store goes first here, the reverse of the scenario above.
        CurrentContext()->Close<IStoreController>();
        Wait(2);
        Expect(CurrentContext()->IsOpen<Welcome>(), "the welcome has stayed");
        CloseWelcome();
        Expect(!CurrentContext()->IsOpen<IStoreController>(), "the store is closed");
        WaitForKey(engine::Key::Space);
    }

private:
    using Welcome = IWelcomeToNewVersionController;

    bool LoadSceneOneTime() const override { return true; }

    // Plays the part of the payment platform: each product gets a purchasable item with the same
    // id and with the product's own price, so the store has prices without a real shop.
    void StockStore() {
        const ProductsData::Products products = DefaultProducts();
        ProductsData::StoreItems priced;
        for (const auto& product : products) {
            product->IsStoreProduct = true;
            // Refers to the object behind the shared pointer, so it stays valid when the vector
            // grows.
            auto& item =
                *priced.emplace_back(std::make_shared<Vantor::Payments::IAP::PurchasableItem>(product->ProductId));
            item.PriceAmount = product->PriceAmount();
            item.DisplayPrice = product->Price();
        }
        // The products go in before the prices, which are an update to products already held.
        Get<ProductsData>()->SetChips(products);
        Get<ProductsData>()->UpdateProductsPrices(priced);
    }

    // The order matters: the login comes first, then the store's goods and the announcement, so
    // that both controllers find their data when they open.
    void OpenBoth() {
        MockLogin();
        StockStore();
        const auto welcome = std::make_shared<WelcomeAnnouncementModel>();
        welcome->Type = Constants::Announcement::WelcomeToNewVersion;
        welcome->Messages = {{"tr", "Yeni sürüme hoş geldin!"}, {"en", "Welcome to the new version!"}};
        welcome->RewardAmount = 10'000;
        // Replaces the whole list of announcements, so the welcome is the only one.
        Get<Announcements>()->Fill({welcome});

        CurrentContext()->Open<IStoreController>();
        CurrentContext()->Open<Welcome>();
        Wait(3);
    }

    // Shared by both scenarios. The waits leave time for the popup to settle before it is closed
    // and to disappear before it is checked.
    void CloseWelcome() {
        Wait(2);
        Get<Announcements>()->Fill({});    // or the home screen would offer it again
        CurrentContext()->Close<Welcome>();
        Wait(2);
        Expect(!CurrentContext()->IsOpen<Welcome>(), "the welcome is closed");
    }
};

}    // namespace AutoDisplay
}    // namespace Tessaro::Test::PlayMode

// Both bases meet here: AutoDisplayServiceTest builds on IntegrationTestBase and logs in, the
// others build on PlayModeTestBase and create their views directly.
void dev_scenarios::AddMenuWalkthroughs(ScenarioList& list) {
    namespace PlayMode = Tessaro::Test::PlayMode;
    using Popups = PlayMode::AutoDisplay::AutoDisplayServiceTest;
    list.Add<Popups>("AutoDisplayServiceTest",
                     {SCENARIO(Popups, OpenWelcomePopupTest), SCENARIO(Popups, ThreePopupTest)});
    using Stars = PlayMode::RateUs::RateUsViewTest;
    list.Add<Stars>("RateUsViewTest", {SCENARIO(Stars, RateUsView_InitializationPass),
                                       SCENARIO(Stars, RateUsView_ChangingStarCountPass)});
    using Winners = PlayMode::Top100::Top100WinnerViewTest;
    list.Add<Winners>("Top100WinnerViewTest",
                      {SCENARIO(Winners, OpenTest), SCENARIO(Winners, FillTest), SCENARIO(Winners, OrderTest)});
    using Cards = PlayMode::MainMenu::MainMenuCardsTest;
    list.Add<Cards>("MainMenuCardsTest", {SCENARIO(Cards, Tes_TournamentCard_ActiveToInactiveAnimation),
                                          SCENARIO(Cards, Tes_TournamentCard_InactiveToActiveAnimation)});
    using Offers = PlayMode::OfferButton::BuyItemButtonTest;
    list.Add<Offers>("BuyItemButtonTest", {SCENARIO(Offers, Test_BuyItemButton_Text)});
    using Pictures = PlayMode::RemoteImage::RemoteImageTest;
    list.Add<Pictures>("RemoteImageTest", {SCENARIO(Pictures, FillAnimTest), SCENARIO(Pictures, CacheTest)});
}
