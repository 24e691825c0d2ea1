#include <set>

#include "engine/device/bridge.h"
#include "engine/ui/list_view.h"
#include "engine/ui/text.h"
#include "server_link/messaging/ServerCommands.h"
#include "store/models/PostPurchaseData.h"
#include "table/model/ActiveGameModel.h"
#include "tests/social/tournament/tournament_fixture.h"

namespace tests {
namespace {

using namespace Tessaro;
using testing::IsEmpty;

// A computer has neither the plug-in of a store nor the ads SDK. Each frame is searched for the words of buttons that
// lead to them.
class DeviceWithoutStoreTest : public TournamentTest {
protected:
    void StartWithoutThem() {    // whatever the backend offers
        auto world = standin::WorldOptions::Calm();
        world.backend.hasDailyBonus = true;
        world.backend.wheels.freeSpinsPerDay = 0;
        world.backend.campaigns = {.chipOffer = true, .subPackage = true};
        StartAtLogin(world);
        for (const char* plugin : {"GooglePlayBillingBridge", "VantorMobileAds"})
            engine::RegisterNative(plugin, nullptr);
        Restart();
        World().Kit().Assign("fortune_wheel_experiment", {.variables = {{"IsActive", "true"}}});
        Get<IPrefs>()->SetData(Constants::PrefKeyIsUserRated, true);
        for (const char* key : {"hud_store", "table_menu_buy", "loyalty_buy_chips", "buy_now", "daily_bonus_watch",
                                "loyalty_welcome_title", "watch_ad_popup_button"}) {
            EXPECT_NE(Util::Localized(key), key) << "there is no such text";
            _words.insert(Util::Localized(key));
        }
        SignIn();
        WaitFor("DailyBonusNewView");
        Wait(1);
        Press("NoAdFooter/Claim");
        ClosePopups();
    }
    void Step(double seconds) override {
        TournamentTest::Step(seconds);
        for (const auto& node : engine::scenes.TopNodes()) Search(*node);
    }
    ~DeviceWithoutStoreTest() override {
        EXPECT_THAT(_found, IsEmpty());
        EXPECT_THAT(Counted("/offer/"), IsEmpty());
    }

private:
    void Search(const Node& node) {
        if (!node.IsActive()) return;
        if (const auto* text = node.Get<engine::Text>(); text && _words.contains(text->GetText()))
            _found.insert(text->GetText());
        for (const auto& child : node.Children()) Search(*child);
    }

    std::set<std::string> _words, _found;
};

TEST_F(DeviceWithoutStoreTest, LeadsToNeitherStoreNorVideos) {
    StartWithoutThem();
    EXPECT_TRUE(Find("LeftButtons/Invite"));
    EXPECT_FALSE(Find("Chips/More") || Find("Diamonds/More") || Find("SafeArea/Video") || Find("SafeArea/Campaign"));
    const std::string screens = OpenScreens();
    for (const char* balance : {"HudView/SafeArea/Chips", "HudView/SafeArea/Diamonds"}) Click(balance);
    Wait(1);
    EXPECT_EQ(OpenScreens(), screens);
    Press("LeftButtons/Club");
    EXPECT_TRUE(Find("LoyaltyMainView/SafeArea/Stage/Hint"));
    PressKey(engine::Key::Escape);

    PlayNow();
    const auto game = Get<ActiveGameModel>();
    game->MyPosition = -1;    // he watches, and asks for a seat
    game->SitTable(Constants::Error::NotEnoughChips);
    Answer("shortage_chips");
    Press("MenuButton");
    Press("Menu/Leave");
    WaitUntilAt(ContextType::Menu);
    ClosePopups();
    OpenLobby();
    Press("Silver/Join");
    SitDown();
    Press("MenuButton");
    EXPECT_TRUE(Find("Menu/Leave"));
}

TEST_F(DeviceWithoutStoreTest, TellsThatChipsOrDiamondsAreShort) {
    const auto read = [this](const char* message) {
        Answer(message);
        EXPECT_FALSE(Find("BasicPopupView")) << message;
    };
    StartWithoutThem();
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.chips = 300, guest.diamonds = 4; });
    LoseLineAndReconnect(ContextType::Menu);
    Press("CreateTable");
    read("shortage_chips");
    Server().Send(R"({"command":2001,"error_code":3})");
    read("shortage_chips");
    Press("FortuneWheelButton/SafeArea/Super");
    Wait(2);    // he looks at it
    const auto& wheels = *TheOnly("Stage/Wheels").Get<engine::ListView>();
    Press("Middle", wheels.Row(wheels.MiddleItem()));
    read("shortage_diamonds");
    PressKey(engine::Key::Escape);

    Press("ClassicCard/Join");
    WaitFor("LobbySeat/Sit");
    WaitUntilAt(ContextType::Menu);
    Press("Sit", FindAll("LobbySeat/Sit").front()->Parent());
    read("shortage_chips");
    PressKey(engine::Key::Escape);
    WaitUntil([] { return !Find("LobbyView"); });
    WaitUntilAt(ContextType::Menu);

    OpenLobby();
    Press("Gold/Join");
    read("shortage_diamonds");
    Press("Silver/Join");
    read("shortage_chips");
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.run = standin::TournamentRun{.lives = 0}; });
    LoseLineAndReconnect(ContextType::Menu);
    OpenOffers();
    Press("Single/Buy");
    read("shortage_chips");
    Get<PostPurchaseData>()->OnPostPurchase.Raise(PostPurchaseData::PurchaseCurrency::Chip, 25'000);
    EXPECT_THAT(Sent(ServerCommands::TournamentOfferUserReaction), IsEmpty()) << "he has chosen none";
}

}    // namespace
}    // namespace tests
