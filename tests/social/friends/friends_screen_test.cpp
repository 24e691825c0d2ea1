#include "engine/device/bridge.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "lobby/models/InviteFromTableQueue.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/requests/IRequestService.h"
#include "social/models/IFriendsManager.h"
#include "table/model/ActiveGameModel.h"
#include "tests/social/friends/social_fixture.h"

using namespace Tessaro;
using testing::ElementsAre, testing::IsEmpty;

namespace {

using FriendsScreenTest = tests::SocialTest;

TEST_F(FriendsScreenTest, AGuestConnectsGrantsThePermissionAndManagesHisFriends) {
    constexpr std::int64_t ayse = 200001;
    StartAtHome();
    World().ChangeAccount(ayse, [](standin::Account& account) { account.name = "<b>Ayşe</b> {0}"; });
    World().ChangeAccount(Deniz, [](standin::Account& account) { account.friends.insert(std::int64_t{ayse}); });
    World().ChangeAccount(
        Elif, [](standin::Account& account) { account.lastSeenAt = engine::clock.UnixMilliseconds() - 20'000; });
    client->Facebook().declinedPermissions = {"user_friends"};
    SwitchToFacebook();

    Press("LeftButtons/Friends");
    client->Facebook().script = {standin::FacebookSdk::Outcome::Cancelled};
    Press("Permission/Words/Action");
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("Permission is not granted.")));
    client->Facebook().declinedPermissions.clear();
    Press("Permission/Words/Action");
    EXPECT_EQ(FindAll("Rows/Friend").size(), 5u);
    EXPECT_EQ(TextOf("Chips", Showing("Rows/Friend", "Elif D.")), "87.500");

    const auto lastSeen = [] { return TextOf("Offline/Words", Showing("Rows/Friend", "Elif D.")); };
    const std::string before = lastSeen();
    Wait(1.5);
    EXPECT_NE(lastSeen(), before) << "it counts on";

    const struct {
        const char *presence, *sign;
        bool canJoin, canOpen;
    } cases[] = {{R"("online":false)", "Offline", false, false},
                 {R"("online":true,"isTrnTable":true)", "Playing", false, true},
                 {R"("online":true)", "Online", false, true},
                 {R"("online":true,"isInTable":true)", "Online", true, true}};
    for (const auto& [presence, sign, canJoin, canOpen] : cases) {
        SCOPED_TRACE(presence);
        Server().Send(fmt::format(R"({{"command":3005,"userId":{},{}}})", Elif, presence));
        Wait(0.5);
        Node* row = Showing("Rows/Friend", "Elif D.");
        ASSERT_TRUE(row);
        EXPECT_TRUE(Find(sign, row));
        EXPECT_EQ(Find("Join", row) != nullptr, canJoin);
        EXPECT_EQ(row->Get<ButtonBase>()->IsInteractable(), canOpen);
        EXPECT_FALSE(Find("Remove", row));
    }

    const Node& name = TheOnly("Name", Showing("Rows/Friend", "Elif D."));
    engine::input.Press(engine::camera.ToScreen(name.World().Point({}).XY()));
    Step(0);
    Server().Send(R"({"command":3005,"userId":200001,"online":true,"isTrnTable":true})");    // now she leads the list
    Step(0);
    engine::input.Release();
    Wait(0.5);
    WaitFor("ProfileView");
    EXPECT_EQ(TextOf("Header/Name"), "Elif D.");
    EXPECT_FALSE(CanPress("AddFriend"));
    PressKey(engine::Key::Escape);

    PressTwice("Remove");
    Press("Buttons/Left");
    EXPECT_TRUE(World().AccountOf(Deniz).friends.contains(ayse));
    Press("Remove");
    Answer("remove_friend", "<b>Ayşe</b> {0}");
    EXPECT_FALSE(World().AccountOf(Deniz).friends.contains(ayse));
    EXPECT_EQ(FindAll("Rows/Friend").size(), 4u);

    DoublePress("Join", &TheOnly("FriendsView"));    // the server has her at no table
    EXPECT_THAT(Counted("join_friend_game"), ElementsAre("click/lobby/join_friend_game//100002"));
    EXPECT_EQ(Get<ActiveGameModel>()->SourceValue(), "friend_game");
    Answer("invited_to_table_error");
    Server().Do(standin::Fault::Silence);
    Press("Join", &TheOnly("FriendsView"));
    Server().Do(standin::Fault::None);
    Server().Send(R"({"command":2001,"error_code":3})");
    Answer("chip_ticket_exchange_error");    // whatever bet she plays for
}

// The friend's refusal comes after the player accepted an invitation, which leads to a dearer table by now.
TEST_F(FriendsScreenTest, AFriendWhoPlaysNoMoreChangesNoAcceptedBet) {
    constexpr std::int64_t waiter = -13;    // waits at a table for 1.000
    auto world = standin::WorldOptions::Calm();
    world.game.computerPlayers = 2;
    StartAtHome(world);
    SwitchToFacebook();
    Press("LeftButtons/Friends");
    Server().Send(fmt::format(R"({{"command":3005,"userId":{},"online":true,"isInTable":true}})", Elif));
    Wait(0.5);
    Get<IRemoteLayer>()->Pause();
    Press("Join", Showing("Rows/Friend", "Elif D."));
    Get<InviteFromTableQueue>()->Add(std::make_shared<InviteFromTableModel>(
        InviteFromTableModel{.TableId = 250, .InviterUid = waiter, .GameCost = 250, .WaitingPlayers = {}}));
    WaitFor("InviteFromTablePopup");
    Wait(0.5);
    Press("Popup/Accept");
    Get<IRemoteLayer>()->Resume();
    Wait(1);
    EXPECT_EQ(FindAll("BasicPopupView").size(), 2u) << "one for each request";
    EXPECT_FALSE(Get<ActiveGameModel>()->AmIInTable) << "he accepted no bet of " << Get<ActiveGameModel>()->GameCost;
}

TEST_F(FriendsScreenTest, NobodyMovesUnderTheFinger) {
    StartAtHome();
    SwitchToFacebook();
    const auto friends = Get<IFriendsManager>();
    const auto tell = [&](std::int64_t who, bool isInTable) {
        Server().Send(fmt::format(R"({{"command":3005,"userId":{},"online":true,"isInTable":{}}})", who, isInTable));
        Wait(0.1);
    };
    const auto shown = [] {
        std::vector<std::string> names;
        for (const Node* row : FindAll("Rows/Friend")) names.push_back(TextOf("Name", row));
        return names;
    };
    const auto first = friends->FriendsList().front(), last = friends->FriendsList().back();
    Press("LeftButtons/Friends");
    const std::vector<std::string> places = shown();
    ASSERT_GT(places.size(), 2u);
    for (const auto& each : {last, first, last}) {
        tell(each->UserId, /*isInTable=*/true);
        EXPECT_EQ(shown(), places);
        tell(each->UserId, /*isInTable=*/false);
        EXPECT_EQ(shown(), places);
    }
    tell(last->UserId, /*isInTable=*/true);
    PressKey(engine::Key::Escape);
    Press("LeftButtons/Friends");
    EXPECT_EQ(shown().front(), places.back()) << "in the order of the model again";
    PressKey(engine::Key::Escape);
    tell(last->UserId, /*isInTable=*/false);
    tell(first->UserId, /*isInTable=*/true);
    engine::input.Click(TheOnly("LeftButtons/Friends"));
    Wait(0.25);
    engine::input.Click(TheOnly("Join", FindAll("Rows/Friend").front()));
    Wait(0.25);
    EXPECT_EQ(Counted("join_friend_game").size(), 1u) << "who opens the screen may be quick";
    PressKey(engine::Key::Escape);    // closes the error: she's at no table
    for (const auto& each : std::vector(friends->FriendsList())) tell(each->UserId, /*isInTable=*/true);

    const auto join = [&](int place) {
        DoublePress("Join", FindAll("Rows/Friend").at(place));
        return Counted("join_friend_game");
    };
    const auto leave = [&](int place) {
        const auto left = std::ranges::find(friends->FriendsList(), shown().at(place),
                                            [](const auto& each) { return Util::NameFormat(each->Name); });
        friends->RemoveFriend(std::to_string((*left)->UserId));
        Step(0);
    };
    tell(first->UserId, /*isInTable=*/false);
    tell(first->UserId, /*isInTable=*/true);
    EXPECT_THAT(join(0), IsEmpty()) << "the press was meant for her profile";
    leave(1);
    EXPECT_THAT(join(1), IsEmpty()) << "the next one has moved up";
    leave(1);
    EXPECT_EQ(join(0).size(), 1u) << "whoever is above stayed";
    PressKey(engine::Key::Escape);
    EXPECT_EQ(join(1).size(), 1u);

    PressKey(engine::Key::Escape);
    while (friends->FriendsList().size() < 6) {
        const auto another = std::make_shared<FriendModel>();
        another->UserId = std::ssize(friends->FriendsList());
        friends->AddFriend(another);
    }
    engine::input.Drag({240, 200}, {240, 400}, 2);
    Wait(2);
    leave(5);
    EXPECT_THAT(join(0), IsEmpty()) << "all have moved down, as the list isn't scrolled any more";
}

TEST_F(FriendsScreenTest, CoversTheScreenBelowButNotItsBar) {
    const struct {
        const char *way, *screen;
    } cases[] = {{"", "MainView"}, {"ClassicCard/Join", "LobbyView"}, {"TournamentCard/Join", "TournamentLobbyView"}};
    StartAtHome();
    for (const auto& [way, screen] : cases) {
        SCOPED_TRACE(screen);
        if (*way) Press(way);
        WaitFor(screen);
        WaitUntilAt(ContextType::Menu);
        const Node& bar = TheOnly("BottomBar", &TheOnly(screen));
        Press("Friends", &bar);
        Wait(1);
        const Node *const panel = &TheOnly("FriendsView"), *const top = &TheOnly("HudView");
        const engine::Rect area = engine::camera.Visible();
        for (float x = 0.02f; x < 1; x += 0.04f)
            for (float y = 0.02f; y < 1; y += 0.04f) {
                const auto* hit = engine::drawList.HitAt(area.Position() + area.Size() * engine::Vec2{x, y});
                ASSERT_TRUE(hit) << x << " " << y;
                const Node& node = hit->GetNode();
                EXPECT_TRUE(node.IsInside(*panel) || node.IsInside(*top) || node.IsInside(bar))
                    << node.Name() << " at " << x << " " << y;
            }
        EXPECT_TRUE(engine::drawList.HitAt(TheOnly("Friends", &bar).Position().XY())->GetNode().IsInside(bar));
        Press("Panel/Back");
        if (!*way) continue;
        Press("Back", &TheOnly(screen));
        WaitUntilAt(ContextType::Menu);
    }
}

TEST_F(FriendsScreenTest, ADeviceWithoutFacebookHasNoButtonForIt) {
    StartAtLogin();
    engine::RegisterNative("FacebookSdk", nullptr);
    Restart();
    WaitFor("Ways/Guest");
    EXPECT_FALSE(Find("Ways/Facebook"));
    GoHome();
    Press("LeftButtons/Friends");
    EXPECT_TRUE(Find("Panes/NoFacebook") && !Find("Panes/Guest"));
    PressKey(engine::Key::Escape);
    Press("RightButtons/Settings");
    EXPECT_TRUE(Find("Buttons/Support") && !Find("Buttons/Facebook"));
}

TEST_F(FriendsScreenTest, RewardsForInvitedPlayersAreClaimedOneByOne) {
    StartAtLogin();
    World().ChangeAccount(Guest, [](standin::Account& guest) {
        guest.invitees = {{-2001, "Ali Veli", 3, 5000}, {-2002, "Can", 4, 5000}};
    });
    GoHome();
    const std::int64_t chips = World().AccountOf(Guest).chips;
    EXPECT_TRUE(Find("Invitees"));
    Press("LeftButtons/Friends");
    EXPECT_FALSE(Find("Invitees")) << "the mark of news that have been seen";
    Press("InvitedTab");

    PressTwice("Claim", Showing("Invitee", "Ali V."));
    EXPECT_EQ(World().Backend().Requests("invitation/claim").size(), 1u);
    EXPECT_EQ(World().AccountOf(Guest).chips, chips + 5000);
    Wait(5);    // the chips fly
    Press("Claim");
    EXPECT_TRUE(Find("Invited/Empty"));
    EXPECT_FALSE(Find("Invited/List"));

    Wait(5);
    Press("FriendsTab");
    EXPECT_TRUE(Find("Panes/Guest"));
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("FriendsView"));
}

TEST_F(FriendsScreenTest, RequestsAreAnsweredOneAtATimeInTheMenuAndAtTheTable) {
    StartAtHome();
    const auto friends = Get<IFriendsManager>();
    const auto ask = [&] {
        const std::int64_t id = Server().AskToBeFriends(Guest);
        Wait(1);
        return id;
    };
    const auto wordsOf = [&](std::int64_t id) {
        return Util::Localized("incoming_friend_request", World().AccountOf(id).name);
    };

    Press("LeftButtons/Friends");
    const std::int64_t first = Server().AskToBeFriends(Guest);
    WaitFor("FriendInComingPopup");
    Click("Popup/Accept");    // ignored: meant for what lay there
    const std::int64_t second = ask();
    PressKey(engine::Key::Escape);
    EXPECT_TRUE(Find("FriendsView")) << "it closed below the request";
    EXPECT_TRUE(Showing("FriendInComingPopup", wordsOf(first)));
    DoublePress("Popup/Accept");
    EXPECT_TRUE(Showing("FriendInComingPopup", wordsOf(second)));
    Press("FriendInComingPopup/Popup/Close");
    EXPECT_FALSE(Find("FriendInComingPopup"));
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("FriendsView"));
    EXPECT_TRUE(friends->IsMyFriend(first));
    EXPECT_FALSE(friends->IsMyFriend(second));
    EXPECT_THAT(Counted("friend_request"),
                ElementsAre("view/lobby/friend_request", fmt::format("click/lobby/friend_request/accept/{}", first),
                            "view/lobby/friend_request", fmt::format("click/lobby/friend_request/reject/{}", second)));

    ask();    // which ClosePopups has to close, too
    ClosePopups();

    // A request that comes between two contexts, when no view is there.
    client->PlayNow();
    WaitUntil([&] { return Get<ActiveGameModel>()->AmIInTable; });
    const std::int64_t onTheWay = Server().AskToBeFriends(Guest);
    WaitUntilAt(ContextType::Game);
    const std::int64_t atTheTable = ask();
    EXPECT_TRUE(Showing("FriendInComingNotification", wordsOf(onTheWay)));
    Press("Notice/Close");
    Wait(1);
    EXPECT_TRUE(Showing("FriendInComingNotification", wordsOf(atTheTable)));
    Press("Notice/Accept");
    Wait(1);
    EXPECT_FALSE(Find("FriendInComingNotification"));
    EXPECT_TRUE(friends->IsMyFriend(atTheTable));

    const auto longName = std::make_shared<FriendModel>();
    longName->Name = std::string(30, 'W');
    friends->AddIncomingFriendRequest(longName);
    EXPECT_THAT(TextOf("Notice/Message"), testing::EndsWith(Util::Localized("incoming_friend_request", "W…")));
    Wait(1);
    Press("Notice/Close");
    Wait(1);

    const std::int64_t unanswered = ask();
    EXPECT_TRUE(Showing("FriendInComingNotification", wordsOf(unanswered)));
    Press("MenuButton");
    Press("Menu/Leave");
    Press("BasicPopupView/Popup/Buttons/Right");
    WaitUntilAt(ContextType::Menu);
    EXPECT_TRUE(Showing("FriendInComingPopup", wordsOf(unanswered)));
}

TEST_F(FriendsScreenTest, TwoWhoAskedEachOtherNeedOneAnswer) {
    StartAtHome();
    const std::int64_t shown = Server().AskToBeFriends(Guest), waiting = Server().AskToBeFriends(Guest),
                       other = Server().AskToBeFriends(Guest);
    WaitFor("FriendInComingPopup");
    for (const std::int64_t friendly : {waiting, shown})
        Server().Send(
            fmt::format(R"({{"command":3008,"result":1,"user":{{"uid":{},"name":"Ali","chips":"0"}}}})", friendly));
    Wait(1);
    EXPECT_TRUE(
        Showing("FriendInComingPopup", Util::Localized("incoming_friend_request", World().AccountOf(other).name)));
    EXPECT_THAT(Sent(3008), testing::IsEmpty()) << "a friend reads that he was refused";
}

TEST_F(FriendsScreenTest, BlockingSomebodyTakesHisRequestsAway) {
    StartAtHome();
    const std::int64_t pest = Server().AskToBeFriends(Guest);
    const auto askAgain = [&] {
        Server().Send(fmt::format(R"({{"command":3006,"user":{{"uid":{},"name":"Ali","chips":"0"}}}})", pest));
    };
    askAgain();
    const std::int64_t other = Server().AskToBeFriends(Guest);
    askAgain();
    WaitFor("FriendInComingPopup");

    Get<IRequestService>()->SendBlockUser(std::to_string(pest), 1);
    Wait(1);
    EXPECT_TRUE(
        Showing("FriendInComingPopup", Util::Localized("incoming_friend_request", World().AccountOf(other).name)));
    Press("Popup/Accept");
    EXPECT_FALSE(Find("FriendInComingPopup"));
    EXPECT_TRUE(Get<IFriendsManager>()->IsMyFriend(other));
    EXPECT_EQ(Sent(3008).size(), 1u) << "whoever is blocked hears nothing";
}

}    // namespace
