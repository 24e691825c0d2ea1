#include "analytics/game/DummyMarketingServices.h"
#include "engine/base/clock.h"
#include "engine/base/web_text.h"
#include "engine/device/application.h"
#include "engine/device/device.h"
#include "engine/device/open_address.h"
#include "lobby/LobbyScreens.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "store/models/PromotionModels.h"
#include "tests/support/client/whole_client_fixture.h"

using namespace Tessaro;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

class LinkTest : public tests::WholeClientTest {
protected:
    ~LinkTest() override { engine::application.launchAddress.clear(); }

    static constexpr char Gift[] = "orlith-tessaro://gift_by_link?eventId=practice&token=practice-token";
    static constexpr char GiftWithoutToken[] = "orlith-tessaro://gift_by_link?eventId=practice";
    static std::string Push(int code) { return "orlith-tessaro://notificationKey?code=" + std::to_string(code); }

    std::size_t Gifts() const { return World().Ledger("gift-link").size(); }
    int PushClicks() const { return CountInLog("Counter:MobileNotif"); }
};

TEST_F(LinkTest, LinksWaitForTheSignInAndRunOneAfterTheOther) {
    engine::application.launchAddress = Gift;
    StartAtLogin();
    for (const std::string& url : {Push(1), std::string("file:///etc/passwd"), std::string(GiftWithoutToken), Push(2)})
        engine::application.OpenDeepLink(url);
    Wait(2);
    EXPECT_EQ(Gifts() + PushClicks(), 0);
    EXPECT_THAT(Log(), HasSubstr("[DeepLinkFactory]::[Unknown]: file:///etc/passwd"));

    SignIn();
    WaitUntil([this] { return PushClicks() > 0; });
    EXPECT_EQ(Gifts(), 1u);
    Wait(2);
    EXPECT_EQ(PushClicks(), 1) << "the link behind the one that failed waits";

    engine::application.OpenDeepLink("orlith-tessaro://invitation_by_link?deep_link_sub1=1");    // ends without outcome
    EXPECT_EQ(PushClicks(), 2);
    Wait(2);
    engine::application.OpenDeepLink(Gift);
    engine::application.OpenDeepLink(Push(3));
    EXPECT_EQ(PushClicks(), 3) << "though the gift's request is under way";
    Wait(2);
    EXPECT_THAT(Log(), Not(HasSubstr("practice-token")));

    engine::application.OpenDeepLink("orlith-tessaro://gift_by_link?partner=dodov&code=OKEY2026");
    EXPECT_THAT(Log(), HasSubstr("[DeepLinkFactory]::[Dodov]: "));
    Wait(2);
    EXPECT_THAT(Log(), Not(HasSubstr("OKEY2026")));
}

TEST_F(LinkTest, AGiftIsToldOfAtTheTableThatIsJustBeingEntered) {
    StartAtHome();
    client->PlayNow();
    WaitUntil([this] { return Get<ITransitionManager>()->IsSwitching(); });
    engine::application.OpenDeepLink(Gift);
    WaitUntilAt(ContextType::Game);
    WaitFor("BasicPopupView");
    Wait(1);
    EXPECT_THAT(TextOf("Message/Text"), HasSubstr("10.000"));
}

TEST_F(LinkTest, AGiftIsNotToldToWhoeverSignsInMeanwhile) {
    StartAtHome();
    World().Backend().Fail("gift/chip/collect", standin::WebFault::Slow(9));
    engine::application.OpenDeepLink(Gift);
    SignOut();
    WaitFor("Ways/Facebook");
    Press("Ways/Facebook");
    WaitUntilAt(ContextType::Menu);
    const std::string answer = "<<< HTTP[200]: " + World().Backend().Address() + "/gift/chip/collect";
    const auto isAnswered = [&] { return CountInLog(answer) > 0; };
    EXPECT_FALSE(isAnswered());
    WaitUntil(isAnswered);
    Wait(1);
    EXPECT_FALSE(Find("BasicPopupView"));
}

TEST_F(LinkTest, SharesAndCopiesThePlayersLink) {
    auto world = standin::WorldOptions::Calm();
    world.backend.videos.perDay = 0;    // else the home screen offers a video in place of the invitation
    StartAtHome(world);
    std::string shared;
    const auto onShared = engine::addressOpened.Subscribe([&](const std::string& address) { shared = address; });
    Press("LeftButtons/Invite");
    const std::string link = TextOf("Field/Address");
    EXPECT_THAT(link, StartsWith("https://"));
    Press("LinkArea/Copy");
    EXPECT_EQ(engine::device.Clipboard(), link);
    EXPECT_EQ(TextOf("LinkArea/Copy/Content/Label"), "Kopyalandı");
    Press("Contents/Share");
    EXPECT_FALSE(Find("SharePopUp"));
    EXPECT_THAT(shared, testing::AllOf(StartsWith("mailto:?body=Okeye%20"), HasSubstr("%20https%3A%2F%2F")));
}

TEST_F(LinkTest, WhoHasNoLinkInvitesToTheGamesPageAndIsPromisedNoChips) {
    Replace<IAppsFlyerTrackService>(std::make_shared<DummyMarketingService>());
    StartAtHome();
    std::string shared;
    const auto onShared = engine::addressOpened.Subscribe([&](const std::string& address) { shared = address; });
    Press("LeftButtons/Friends");
    EXPECT_THAT(TextOf("Together/Message"), Not(HasSubstr("çip")));
    Press("InvitedTab");
    EXPECT_TRUE(Find("Invited/Empty/Words/Title") && !Find("Invited/Empty/Words/Message")) << "it promised rewards";
    Press("Together/InviteFriends");
    const Node& popup = TheOnly("SharePopUp");
    EXPECT_FALSE(Find("FreeChips", &popup) || Find("Copy", &popup));
    Press("Contents/Share");
    EXPECT_THAT(shared, EndsWith("%20" + engine::FormEncode(Constants::AndroidStoreUrl())));
}

TEST_F(LinkTest, ThePopupOpensByItselfOnceADayAtEachMoment) {
    StartAtLogin();
    GoHome();
    InviteVaroModel& model = *Get<InviteVaroModel>();
    model.IsMainMenu = model.IsAfterGame = true;
    const auto opens = [&](PopupSource source) {
        model.Source = source;
        OpenScreen<IInvitePopUpController>();
        Wait(1);
        if (!Find("SharePopUp")) return false;
        Press("SharePopUp/Popup/Close");
        return true;
    };
    const auto savedCount = [this] {
        return Get<IPrefs>()->GetInt(std::to_string(Guest) + "_ InvitePopupMainMenuShowCount");
    };

    engine::clock.SetUtcNow(engine::DateTime::FromUnixSeconds(1'800'000'000));    // the 15th, far from midnight
    EXPECT_TRUE(opens(PopupSource::MainMenu));
    EXPECT_FALSE(opens(PopupSource::MainMenu));
    EXPECT_FALSE(opens(PopupSource::NotEnoughChip));
    EXPECT_TRUE(opens(PopupSource::FriendsView));
    EXPECT_EQ(savedCount(), 1);

    for (const auto& [daysAgo, counted] : {std::pair(31, 1), {1, 0}}) {    // the first was also a 15th
        model.LastShowTime = engine::clock.LocalNow() - engine::TimeSpan::FromDays(daysAgo);
        model.PopupShowCountForAfterGame = 0;
        EXPECT_TRUE(opens(PopupSource::AfterGame));
        EXPECT_EQ(savedCount(), counted);
    }
}

}    // namespace
