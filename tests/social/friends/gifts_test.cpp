#include "engine/render/sprite_renderer.h"
#include "server_link/models/UserModel.h"
#include "shell/screens/ThemeModel.h"
#include "social/gifts/GiftPlacement.h"
#include "table/model/ActiveGameModel.h"
#include "tests/social/friends/social_fixture.h"

using namespace Tessaro;

namespace {

// At a table with three computer players, where the deal is long in coming.
class GiftsTest : public tests::SocialTest {
protected:
    static constexpr int Tea = 2001, GoldCoin = 6001, Laugh = 7001, Snowball = 11007;

    void SitDown(ThemeType theme = ThemeType::Default) {
        auto world = standin::WorldOptions::Calm();
        world.game.gameStartTime = 600;
        StartAtHome(world);
        Get<ThemeModel>()->SetActiveTheme(theme);
        PlayNow();
        const auto game = Get<ActiveGameModel>();
        WaitUntil([&] { return game->IsFullTable(); });
        Wait(1);
        left = game->GetPlayerFromPosition((game->MyPosition + 3) % 4)->UserId;
    }
    static GiftPlacement& PlaceOf(std::int64_t player) {
        for (Node* node : FindAll("Player/Gift"))
            if (auto* place = node->Get<GiftPlacement>(); place->Id == std::to_string(player)) return *place;
        throw std::runtime_error("no seat shows that player");
    }
    static GiftPlacement& PlaceOfSpectators() {
        for (GiftPlacement* place : TheOnly("GameLayout").GetAllInChildren<GiftPlacement>())
            if (place->GetNode().Name() == "SpectatorBubble") return *place;
        throw std::runtime_error("the spectators have no place");
    }
    static Node& GiftOf(std::int64_t player) { return PlaceOf(player).GetNode(); }
    static std::string PictureOf(Node& node) { return node.Get<engine::SpriteRenderer>()->GetSprite()->Name(); }
    void Announce(int giftId, std::int64_t from, std::int64_t to) {
        Server().Send(
            fmt::format(R"({{"command":2011,"giftId":{},"senderId":"{}","receivers":["{}"]}})", giftId, from, to));
    }
    void OpenGiftsOf(std::int64_t player) {
        Press("Gift", GiftOf(player).Parent());
        WaitFor("Cells/Emotion");
        Wait(0.8);    // until they take a press
    }

    std::int64_t left = 0;
};

TEST_F(GiftsTest, AGiftIsChosenPaidOnceAndLandsOnItsSeat) {
    SitDown();
    OpenGiftsOf(left);
    const std::int64_t chips = World().AccountOf(Guest).chips;
    EXPECT_EQ(TheOnly("Gifts/Window/Cells").Children()[8]->Name(), "Emotion");    // the first after the templates

    Server().Do(standin::Fault::RefuseGift);
    Press("Title", Showing("Flirt", "Gül"));
    Answer("generic_error");
    PressTwice(*Showing("Flirt", "Gül"));
    EXPECT_EQ(World().AccountOf(Guest).chips, chips - 1000);
    EXPECT_FALSE(Find("ProfileView"));
    EXPECT_THAT(PictureOf(TheOnly("GiftPoolableItem")), testing::HasSubstr("rose"));
    Wait(2);
    EXPECT_FALSE(Find("GiftPoolableItem"));
    EXPECT_THAT(PictureOf(GiftOf(left)), testing::HasSubstr("rose"));
    EXPECT_EQ(PlaceOf(left).SpriteRenderer()->GetColor().a, 1);
    EXPECT_EQ(CountInLog("A:chip:1000,"), 1);

    // Whoever comes to the table finds the gift there: here the player himself, after a lost line.
    const engine::Ref<Node> seatBefore = &GiftOf(left);
    Server().Do(standin::Fault::Close);
    Answer("disconnected");
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("TcpSocketHandler")));
    WaitUntil([&] { return !seatBefore && IsAt(ContextType::Game); });
    Wait(1);
    EXPECT_THAT(PictureOf(GiftOf(left)), testing::HasSubstr("rose"));

    // A lasting gift from somebody else, while the section is open.
    OpenGiftsOf(left);
    Announce(GoldCoin, left, left);
    Wait(0.5);
    EXPECT_FALSE(Showing("Flirt", "Gül")->Get<ButtonBase>()->IsInteractable());
    EXPECT_TRUE(Showing("Permanent", "Çeyrek altın")->Get<ButtonBase>()->IsInteractable());

    Press("Block");
    EXPECT_FALSE(Find("Sections/Gifts") || CanPress("GiftsTab"));
    Press("Screen/Back");
    Press("Gift", GiftOf(left).Parent());
    EXPECT_TRUE(Find("Sections/Statistics"));
    Press("Block");
    Press("GiftsTab");
    WaitUntil([] { return Showing("InfoBar", Util::Localized("permanent_gift_alert")); });
}

TEST_F(GiftsTest, AReportBegunInAGameNeedsAnotherReasonAfterIt) {
    SitDown();
    ActiveGameModel& game = *Get<ActiveGameModel>();
    const auto openReport = [this] {
        if (Find("ProfileView")) PressKey(engine::Key::Escape);
        Press("Gift", GiftOf(left).Parent());
        WaitFor("ProfileView");
        Press("ReportTab");
    };
    const std::string cheating = Util::Localized("complaint_4");
    game.IsGameActive = true;
    openReport();
    Press("Reason");
    Press("Label", Showing("Rows/Row", cheating));
    TypeInto("Report/Message", "Taşlarımı görüyor");
    openReport();
    EXPECT_EQ(TextOf("Reason/Selected"), cheating);
    game.IsGameActive = false;
    openReport();
    EXPECT_EQ(TextOf("Reason/Selected"), Util::Localized("complaint_1"));
    Press("Send");
    Answer("complaint_success");
    EXPECT_EQ(World().Backend().Requests("profileReport.php").back().Value("categoryId"), "1");
}

// The dearest lie under the present beside the player's own name.
TEST_F(GiftsTest, ASecondPressOnThePresentBuysNothing) {
    SitDown();
    constexpr std::int64_t chips = 5'000'000;
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.chips = chips; });
    Get<UserModel>()->Chips = chips;
    const engine::Vec2 present = engine::camera.ToScreen(GiftOf(Guest).Position().XY());
    const auto buys = [&](double pause, bool isFinger = false) {
        const std::int64_t before = World().AccountOf(Guest).chips;
        for (const double wait : {pause, 1.}) {
            engine::input.Press(present, isFinger), Step(0), engine::input.Release(), Step(0);
            Wait(wait);
        }
        if (Find("ProfileView")) Press("Screen/Back");
        return World().AccountOf(Guest).chips < before;
    };
    // The longer ones are of a mouse that clicks wherever it rests.
    for (const double pause : {1.2, 2.5, 0.1, 0.2, 0.3, 0.4, 0.5})
        EXPECT_FALSE(buys(pause)) << "after " << pause << " s";
    EXPECT_TRUE(buys(3.5)) << "a look later it is meant";
    EXPECT_TRUE(buys(1.2, /*isFinger=*/true)) << "a finger means it sooner";
}

TEST_F(GiftsTest, EmotionsSnowballsAndStrangeGiftsEachTakeTheirWay) {
    SitDown(ThemeType::WinterTheme);
    const engine::Vec3 start = PlaceOf(left).Position(), end = PlaceOf(Guest).Position();
    Announce(Tea, left, Guest);
    Wait(1);
    EXPECT_NEAR(TheOnly("GiftPoolableItem").Position().x, (start.x + end.x) / 2, std::abs(end.x - start.x) * 0.15);
    Announce(Laugh, left, Guest);    // lands the tea at once
    Wait(0.2);
    EXPECT_THAT(PictureOf(GiftOf(Guest)), testing::HasSubstr("tea"));
    EXPECT_THAT(PictureOf(TheOnly("GiftPoolableItem")), testing::HasSubstr("laugh"));

    Wait(7);
    Announce(Snowball, left, Guest);
    Wait(1.5);
    EXPECT_THAT(PictureOf(GiftOf(Guest)), testing::HasSubstr("kartopu-patlama"));
    Announce(Laugh, left, Guest);
    Wait(4);
    EXPECT_THAT(PictureOf(TheOnly("GiftPoolableItem")), testing::HasSubstr("laugh"));
    EXPECT_EQ(TheOnly("GiftPoolableItem").LocalAngles().z, 0);
    EXPECT_EQ(PlaceOf(Guest).SpriteRenderer()->GetColor().a, 0);
    Wait(3.5);
    EXPECT_EQ(PlaceOf(Guest).SpriteRenderer()->GetColor().a, 1);

    const auto game = Get<ActiveGameModel>();
    const auto spectator = std::make_shared<TablePlayer>();
    spectator->Position = -1;
    game->SendGift(spectator, game->GetMyTablePlayer(), "laugh");
    EXPECT_EQ(TheOnly("GiftPoolableItem").Position().x, PlaceOfSpectators().Position().x);
    Wait(7.5);

    const auto gone = std::make_shared<TablePlayer>();
    gone->UserId = -1;
    PlaceOf(gone->UserId).Id.clear();
    game->SendGift(game->GetMyTablePlayer(), gone, "laugh");
    EXPECT_FALSE(Find("GiftPoolableItem")) << "the spectators' place, -1, is nobody's seat";

    Announce(Tea, 4242, Guest);    // from nobody at this table
    Announce(4242, left, Guest);
    Wait(0.5);
    EXPECT_FALSE(Find("GiftPoolableItem"));
    EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("There is no gift 4242")));
}

TEST_F(GiftsTest, ASeatShowsTheNewestGiftWhicheverLandsLast) {
    SitDown(ThemeType::WinterTheme);
    const struct {
        const char* whatOvertakes;
        std::vector<std::pair<int, std::int64_t>> sent;    // gift and receiver, after a tea
        const char* shown;
    } cases[] = {{"a coin that an emotion lands at once", {{GoldCoin, Guest}, {Laugh, left}}, "gold_coin"},
                 {"a snowball", {{Snowball, Guest}}, "kartopu-patlama"}};
    for (const auto& [whatOvertakes, sent, shown] : cases) {
        SCOPED_TRACE(whatOvertakes);
        Announce(Tea, left, Guest);
        Wait(0.5);
        for (const auto& [gift, receiver] : sent) Announce(gift, left, receiver);
        for (const double seconds : {1.2, 1.0}) {    // before the tea lands, and after
            Wait(seconds);
            EXPECT_THAT(PictureOf(GiftOf(Guest)), testing::HasSubstr(shown));
            EXPECT_EQ(PlaceOf(Guest).SpriteRenderer()->GetColor().a, 1);
        }
        Wait(7);
    }
}

}    // namespace
