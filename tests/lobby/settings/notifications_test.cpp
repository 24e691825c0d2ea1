#include "lobby/deep_links/IDeepLinkService.h"
#include "lobby/notifications/IPushNotificationService.h"
#include "shell/prefs/IPrefs.h"
#include "table/model/ActiveGameModel.h"
#include "tests/lobby/settings/phone_fixture.h"

namespace tests {
namespace {

using engine::PushPermission;

class NotificationsTest : public PhoneTest {
protected:
    // The reminder that is planned while the application is away; coming back must leave none.
    std::optional<engine::LocalNotification> ReminderWhileAway() {
        constexpr int yourTurn = 1000;
        const auto& planned = engine::localNotifications.planned;
        engine::application.SetPaused(true);
        const auto reminder = planned.contains(yourTurn) ? std::optional(planned.at(yourTurn)) : std::nullopt;
        engine::application.SetPaused(false);
        EXPECT_THAT(planned, IsEmpty());
        return reminder;
    }

    bool IsAskedAfter(double days) {
        MoveDateBy(days * Day);
        ComeHome(LastGameStatus::Won);
        return Find("NotificationConsentView");
    }
};

TEST_F(NotificationsTest, TheReminderIsForAPlayerWhoseGameGoesOn) {
    StartAtHome();
    EXPECT_FALSE(ReminderWhileAway());
    PlayNow();
    const auto game = Get<ActiveGameModel>();
    WaitUntil([&] { return game->GameState() == ActiveGameModel::State::Playing && game->PileCount > 0; });

    game->PileCount = 3;
    EXPECT_FALSE(ReminderWhileAway());
    game->PileCount = 4;
    const auto reminder = ReminderWhileAway();
    ASSERT_TRUE(reminder);
    EXPECT_EQ((reminder->time - engine::clock.LocalNow()).TotalSeconds(), 15);
    EXPECT_TRUE(engine::localNotifications.channels.contains(reminder->channel));

    const int seat = std::exchange(game->MyPosition, -1);
    EXPECT_FALSE(ReminderWhileAway()) << "while watching";
    game->MyPosition = seat;
    ComeHome(LastGameStatus::None);
    EXPECT_FALSE(ReminderWhileAway()) << "back from the table";
}

TEST_F(NotificationsTest, ThePushServiceKnowsThePlayerAndATappedPushBecomesALink) {
    struct Links : IDeepLinkService {
        std::string last;
        void SetDeeplink(const std::string& url) override { last = url; }
    };
    const auto links = std::make_shared<Links>();
    Replace<IDeepLinkService>(links);
    push->permission = push->answer = PushPermission::Provisional;
    push->tags["user_id"] = "7";
    StartAtLogin();
    EXPECT_EQ(Get<IPushNotificationService>()->GetPermissionStatus(), NotificationPermissionStatus::Authorized);
    EXPECT_FALSE(push->Deliver({"silent_notif", {}}));
    EXPECT_TRUE(push->Deliver({"gift", {}}));
    ReminderWhileAway();
    EXPECT_THAT(push->tags, ElementsAre(testing::Pair("user_id", "7"))) << "nobody is signed in";
    SignIn();
    EXPECT_THAT(push->tags, ElementsAre(testing::Pair("status", "0")));

    const std::pair<engine::Value, std::string> keys[] = {
        {"42", "orlith-tessaro://notificationKey?code=42"}, {"42&x=1", ""}, {"2147483648", ""}, {42, ""}};
    for (const auto& [key, link] : keys) {
        links->last.clear();
        push->Opened.Raise({"gift", {{"notificationKey", key}}}, "Opened");
        EXPECT_EQ(links->last, link);
    }

    Server().SetBan(Guest, standin::Ban::Chat);
    Wait(1);
    EXPECT_EQ(push->tags["status"], "Chat");
}

TEST_F(NotificationsTest, ConsentIsAskedEveryFourDaysAtFirstThenMonthlyUntilItIsGiven) {
    push->permission = PushPermission::NotDetermined;
    push->answer = PushPermission::Denied;
    StartAtLogin();
    WaitUntilAt(ContextType::Login);
    EXPECT_EQ(push->questions, 1) << "at the start";
    SignIn();
    Get<IPrefs>()->SetData("PrefKeyIsUserRated", true);

    ASSERT_TRUE(IsAskedAfter(0));
    EXPECT_EQ(TextOf("Username", &TheOnly("NotificationConsentView")), Get<UserModel>()->Username);
    Press("Approve");
    Press("NotificationConsentView/Popup/Close");    // a refusal leaves it open
    const std::pair<double, bool> visits[] = {{3.9, false}, {0.1, true}, {30.9, false}, {0.1, true}};
    for (const auto& [days, isAsked] : visits) EXPECT_EQ(IsAskedAfter(days), isAsked) << days;

    push->answer = PushPermission::Authorized;
    Press("Approve");
    EXPECT_FALSE(Find("NotificationConsentView"));
    EXPECT_FALSE(IsAskedAfter(100));
}

}    // namespace
}    // namespace tests
