#include "server_link/messaging/IRemoteLayer.h"
#include "shell/screens/ILoadingController.h"
#include "social/models/IFriendsManager.h"
#include "social/profile/ProfileService.h"
#include "tests/social/friends/social_fixture.h"

using namespace Tessaro;
using testing::ElementsAre;

namespace {

class ProfileTest : public tests::SocialTest {
protected:
    void GoToFriends() {    // of whom Elif is online
        StartAtHome();
        SwitchToFacebook();
        Server().Send(fmt::format(R"({{"command":3005,"userId":{},"online":true}})", Elif));
        Press("LeftButtons/Friends");
    }
    void SendProfile(std::int64_t uid) { Server().Send(fmt::format(R"({{"command":1100,"user":{{"uid":{}}}}})", uid)); }
    void Reply(std::int64_t uid, int result) {
        Server().Send(fmt::format(
            R"({{"command":3008,"result":{},"user":{{"uid":{},"name":"Ayşe {{0}}","chips":"0"}}}})", result, uid));
    }
};

TEST_F(ProfileTest, TheServiceWaitsForTheRightPlayerAndKeepsHimThirtySeconds) {
    constexpr std::int64_t first = 7001, second = 7002;    // unknown to the server, which keeps silent
    StartAtHome();
    const auto profiles = Get<IProfileService>();
    const auto overlay = Get<ILoadingController>();

    const auto replaced = profiles->GetProfile(first);
    Wait(6);
    const auto wanted = profiles->GetProfile(second);
    SendProfile(first);
    Server().Send(R"({"command":1100})");
    Wait(6);    // beyond the first request's time-out
    EXPECT_FALSE(replaced.IsDone() || wanted.IsDone());
    EXPECT_TRUE(overlay->IsActive());
    EXPECT_TRUE(profiles->GetProfile(first).IsDone());
    SendProfile(second);
    World().Settle();
    ASSERT_TRUE(wanted.IsDone());
    EXPECT_EQ(wanted.Result()->Uid, second);
    EXPECT_FALSE(overlay->IsActive());

    Wait(29.9);
    EXPECT_TRUE(profiles->GetProfile(second).IsDone());
    EXPECT_FALSE(Find("BasicPopupView"));
    Wait(0.101);
    const auto unanswered = profiles->GetProfile(second);
    Wait(9.9);
    EXPECT_TRUE(overlay->IsActive());
    Answer("generic_error");
    EXPECT_FALSE(unanswered.IsDone() || overlay->IsActive());
}

TEST_F(ProfileTest, ARequestEndsSilentlyWithItsLineAndAtOnceWithoutOne) {
    constexpr std::int64_t unknown = 7001;
    StartAtHome();
    const auto profiles = Get<IProfileService>();
    const struct {
        const char* name;
        std::function<void()> before, after;
    } cases[] = {
        {"the line is lost", [] {}, [this] { Get<IRemoteLayer>()->Disconnect(false); }},
        {"there is none", [] {}, [] {}},
        {"the server ends it", [this] { Press("Buttons/Right"), WaitUntilAt(ContextType::Menu), ClosePopups(); },
         [this] { Get<IRemoteLayer>()->Disconnect(true); }},
    };
    for (const auto& [name, before, after] : cases) {
        SCOPED_TRACE(name);
        before();
        const auto answer = profiles->OpenProfile(unknown, {});
        after();
        EXPECT_TRUE(answer.IsDone() && !answer.Result());
        Wait(11);
        EXPECT_NE(TextOf("BasicPopupView/Popup/Message/Text"), Util::Localized("generic_error"));
        EXPECT_FALSE(Get<ILoadingController>()->IsActive());
    }
}

TEST_F(ProfileTest, TheOwnProfileShowsStatisticsAndEveryAchievement) {
    StartAtLogin();
    World().ChangeAccount(Guest, [](standin::Account& guest) {
        guest.statistics = {.games = 1234, .wins = 4, .pots = 2, .biggestWin = 4'500'000, .biggestPot = 9000};
        guest.achievements = {{101, 0}, {201, 0}};
    });
    GoHome();
    Press("Profile", &TheOnly("HudView"));
    WaitFor("ProfileView");
    EXPECT_EQ(TextOf("Games/Value"), "1.234");
    EXPECT_EQ(TextOf("BiggestWin/Value"), "$4,50 M");
    for (const char* button : {"GiftsTab", "AddFriend", "Block", "ReportTab"}) EXPECT_FALSE(CanPress(button)) << button;

    Press("AchievementsTab");
    EXPECT_EQ(TextOf("SilverTab/Content/Label"), "Gümüş 1/8");
    const std::vector<Node*> cells = FindAll("Cells/Achievement");
    ASSERT_EQ(cells.size(), 8u);
    EXPECT_EQ(TextOf("Status", cells[0]), "25/25");
    EXPECT_TRUE(Find("Check", cells[0]) && !Find("Reward", cells[0]));
    EXPECT_EQ(TextOf("Status", cells[1]), "4/10");
    Press("Status", cells[1]);
    EXPECT_EQ(TextOf("Description", cells[1]), "10 el kazan, 5.000 çip senin olsun.");
    DoublePress("Status", cells[2]);
    EXPECT_TRUE(Find("Front", cells[2])) << "it turns at each press";
    EXPECT_EQ(cells[2]->LocalScale().x, 1);

    Press("Screen/Back");
    EXPECT_FALSE(Find("ProfileView"));
    EXPECT_THAT(Counted("profile"),
                testing::IsSupersetOf({"click/lobby/profile/own", "click/lobby/profile/own/achievements"}));
}

TEST_F(ProfileTest, AnotherPlayerIsRemovedAskedAgainBlockedAndReported) {
    constexpr std::int64_t ayse = 200001;
    StartAtHome();
    World().ChangeAccount(ayse, [](standin::Account& account) {
        account.name = "Ayşe";
        account.achievements = {{103, 0}};
    });
    World().ChangeAccount(Deniz, [](standin::Account& account) { account.friends.insert(std::int64_t{ayse}); });
    SwitchToFacebook();
    Server().Send(R"({"command":3005,"userId":200001,"online":true})");
    Press("LeftButtons/Friends");
    Press("Name", Showing("Rows/Friend", "Ayşe"));
    WaitFor("ProfileView");
    Press("AchievementsTab");
    EXPECT_EQ(TextOf("Status", &TheOnly("Cells/Achievement")), "3/3");

    Press("AddFriend");
    Press("Buttons/Left");
    EXPECT_EQ(TextOf("AddFriend/Tile/Caption"), "Arkadaşı sil");
    Press("AddFriend");
    Answer("remove_friend", "Ayşe");
    EXPECT_EQ(TextOf("AddFriend/Tile/Caption"), "Arkadaş ekle");
    PressTwice("AddFriend");
    for (const std::int64_t refuser : {Elif, ayse}) {
        Reply(refuser, 0);
        Answer("Ayşe {0} arkadaşlık isteğini kabul etmedi.");
        EXPECT_EQ(CanPress("AddFriend"), refuser == ayse);
    }
    Reply(ayse, 1);
    WaitFor("BasicPopupView");
    Click("BasicPopupView/Popup/Buttons/Right");    // ignored: meant for the profile
    Answer("Ayşe {0} ile artık arkadaşsınız.");
    EXPECT_EQ(TextOf("AddFriend/Tile/Caption"), "Arkadaşı sil");

    Press("Block");
    EXPECT_TRUE(Get<IFriendsManager>()->IsBlockedUser("200001"));
    Press("Block");
    EXPECT_TRUE(World().AccountOf(Deniz).blocked.empty());

    Press("ReportTab");
    for (const std::string outcome : {"complaint_failed", "complaint_success"}) {
        World().Backend().Fail("profileReport.php", standin::WebFault::Body("0"));
        if (outcome == "complaint_success") World().Backend().Mend();
        EXPECT_FALSE(CanPress("Send"));
        Press("Reason");
        ASSERT_EQ(FindAll("Rows/Row").size(), 2u);
        Press("Label", FindAll("Rows/Row")[1]);
        TypeInto("Report/Message", "Resmi çok kötü");
        PressTwice("Send");
        Answer(outcome);
    }
    const auto reports = World().Backend().Requests("profileReport.php");
    ASSERT_EQ(reports.size(), 2u);
    EXPECT_EQ(reports[1].Value("userId"), "200001");
    EXPECT_EQ(reports[1].Value("categoryId"), "2");
    EXPECT_EQ(reports[1].Value("messageTxt"), "Resmi çok kötü");
    EXPECT_THAT(Counted("profile"),
                ElementsAre("click/lobby/profile/others", "click/lobby/profile/others/achievements",
                            "click/lobby/profile/others/remove_friend", "click/lobby/profile/others/add_friend",
                            "click/lobby/profile/others/block", "click/lobby/profile/others/unblock",
                            "click/lobby/profile/others/report"));
}

TEST_F(ProfileTest, EachOpensLikeTheFirst) {
    GoToFriends();
    for (const std::int64_t player : {Deniz, Elif})
        World().ChangeAccount(player, [](standin::Account& account) { account.achievements = {{101, 0}}; });
    Press("Profile", &TheOnly("HudView"));
    WaitFor("ProfileView");
    Press("AchievementsTab");
    Press("Status", FindAll("Cells/Achievement")[0]);
    Press("GoldTab");
    PressKey(engine::Key::Escape);

    for (int visit = 0; visit < 2; ++visit) {
        Press("Name", Showing("Rows/Friend", "Elif D."));
        WaitFor("ProfileView");
        Press("AchievementsTab");
        EXPECT_TRUE(Find("Front", &TheOnly("Cells/Achievement")));
        Press("ReportTab");
        EXPECT_FALSE(Find("Reason/List"));
        Press("Reason");
        EXPECT_TRUE(Find("Reason/List"));
        PressKey(engine::Key::Escape);
    }
}

// Between a press and its answer the server tells what the other player did.
TEST_F(ProfileTest, AnswersThatCrossLeaveItRight) {
    const auto pressUnanswered = [this](std::string_view path, const Node* top = nullptr) {
        Server().Do(standin::Fault::Silence);
        Press(path, top);
        Server().Do(standin::Fault::None);
    };
    GoToFriends();
    Press("Name", Showing("Rows/Friend", "Elif D."));
    WaitFor("ProfileView");
    pressUnanswered("Block");
    EXPECT_TRUE(Get<IFriendsManager>()->IsBlockedUser(std::to_string(Elif))) << "the answer may be lost with the line";
    Server().Send(R"({"command":1102,"error_code":-25})");
    Wait(0.5);
    EXPECT_FALSE(Get<IFriendsManager>()->IsBlockedUser(std::to_string(Elif)));
    EXPECT_EQ(TextOf("Block/Tile/Caption"), Util::Localized("profile_screen_block"));

    pressUnanswered("Block");
    for (const auto& [blocker, blocked] : {std::pair{Elif, Deniz}, {Deniz, Elif}})
        Server().Send(fmt::format(R"({{"command":1102,"fromUser":"{}","toUser":"{}","ban":1}})", blocker, blocked));
    Wait(0.5);
    EXPECT_EQ(TextOf("Block/Tile/Caption"), Util::Localized("profile_screen_unblock"));
    PressKey(engine::Key::Escape);

    Wait(ProfileService::CacheExpiryDuration);
    pressUnanswered("Name", Showing("Rows/Friend", "Elif D."));
    Reply(Elif, 1);
    WaitFor("BasicPopupView");
    SendProfile(Elif);
    WaitFor("ProfileView");
    Answer("Ayşe {0} ile artık arkadaşsınız.");
}

TEST_F(ProfileTest, CanBeReportedWhileItsPlayerBlocksAndUnblocks) {
    GoToFriends();
    Press("Name", Showing("Rows/Friend", "Elif D."));
    WaitFor("ProfileView");
    Press("ReportTab");
    TypeInto("Report/Message", "Hakaret");
    for (const auto& [blocker, blocked, ban, caption] : {std::tuple{Elif, Deniz, 1, "Engelle"},
                                                         {Elif, Deniz, 0, "Engelle"},
                                                         {Deniz, Elif, 1, "Engeli kaldır"},
                                                         {Deniz, Elif, 0, "Engelle"}}) {
        Server().Send(
            fmt::format(R"({{"command":1102,"fromUser":"{}","toUser":"{}","ban":{}}})", blocker, blocked, ban));
        Wait(0.5);
        EXPECT_TRUE(Find("Report/Message")) << "another tab took its place";
        EXPECT_EQ(TextOf("Block/Tile/Caption"), caption);
    }

    Press("Reason");
    Server().Do(standin::Fault::Close);
    Answer("disconnected");    // the open list covers no part of it
    TakeErrors();
}

}    // namespace
