#include <gmock/gmock.h>

#include "engine/base/text.h"
#include "shell/screens/BasicPopupView.h"
#include "tests/table/screen/table_screen_fixture.h"

namespace tests {
namespace {

using State = ActiveGameModel::State;
using testing::ElementsAre, testing::HasSubstr;
using testing::IsEmpty;

constexpr char Message[] = "BasicPopupView/Popup/Message/Text";
constexpr char Left[] = "BasicPopupView/Popup/Buttons/Left", Right[] = "BasicPopupView/Popup/Buttons/Right";

TEST_F(TableScreenTest, ShowsWhatIsPlayedForAndOpensItsMenu) {
    Enter(0, 4);
    game->IsPair = true;
    Play();
    EXPECT_EQ(TextOf("Pot/Plate/Amount") + " " + TextOf("Bet/Plate/Amount") + " " + TextOf("Type/Text"),
              "300.000 25.000 EŞLİ");
    EXPECT_EQ(user->GameCount, 1);

    EXPECT_FALSE(Find("BasicGameView/SafeArea/Menu"));
    Press("MenuButton");
    EXPECT_TRUE(Find("SafeArea/Menu"));
    Wait(0.5);
    Press("Menu/Settings");
    EXPECT_THAT(Counted(), ElementsAre("click/table/settings"));
    EXPECT_TRUE(Find("SafeArea/Menu")) << "an entry doesn't close it";
    Press("MenuButton");
    Wait(0.5);
    EXPECT_FALSE(Find("SafeArea/Menu"));
    Press("MenuButton");
    Press("ChatButton");
    Wait(0.5);
    EXPECT_FALSE(Find("SafeArea/Menu")) << "a press beside it does";
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("ISettingsController"), HasSubstr("IChatController")))
        << "this context has neither";
}

TEST_F(TableScreenTest, AsksBeforeItLeavesARunningGame) {
    Enter(0, 4);
    Play();
    Counted();
    const auto leave = [this] {
        Press("MenuButton");
        Press("Menu/Leave");
    };
    leave();
    EXPECT_EQ(TextOf(Message), Util::Localized("exit", 25'000));
    Press(Left);
    EXPECT_FALSE(Find("BasicPopupView"));
    EXPECT_THAT(TakeCommands(), IsEmpty());
    leave();
    user->UpdateChip(-25'000, EventType::JoinGameBet);
    Press(Right);
    EXPECT_FALSE(Find("BasicPopupView"));
    EXPECT_THAT(TakeCommands(), ElementsAre(ServerCommands::ReturnToRoom));
    Wait(2);
    EXPECT_THAT(Counted(),
                ElementsAre("click/:25000:300000/leave/during_game", "game_start/classic/:25000:300000:0:0//tek=25000",
                            "game_end/classic/:25000:300000:0/leave/tek"));
    Wait(9);
    EXPECT_EQ(TakeErrors().size(), 1u) << "the server doesn't let him go";
    EXPECT_EQ(remoteLayer->calls.back(), "Disconnect");
}

// The tiles come to a full table after five seconds. Once they are on their way, whoever leaves loses his bet.
TEST_F(TableScreenTest, AsksBetweenGamesWhoeverMayHaveToPay) {
    struct Case {
        int seat, players;
        double waited, answerTime;
        bool isAsked;
    };
    for (const auto [seat, players, waited, answerTime, isAsked] :
         {Case{0, 3, 4.5, 0, false}, Case{-1, 4, 4.5, 0, false}, Case{0, 4, 3.5, 0, false}, Case{0, 4, 3.5, 1, true},
          Case{0, 4, 7, 0, true}, Case{0, 4, 4.5, 0, true}}) {
        SCOPED_TRACE(testing::Message() << players << " players, seat " << seat << ", after " << waited << " s");
        engine::scenes.Clear();
        Enter(seat, players, waited);
        remoteLayer->answerTime = answerTime;
        screen.lock()->Get<BaseGameController>()->OnLeaveTablePressed();
        Wait(0.5);
        EXPECT_EQ(Find("BasicPopupView") != nullptr, isAsked);
        EXPECT_EQ(TakeCommands().size(), isAsked ? 0u : 1u);
    }
    Play();
    Press(Left);
    EXPECT_FALSE(Find("BasicPopupView"));
    EXPECT_THAT(TakeCommands(), IsEmpty()) << "he plays on";

    End({2});
    Wait(4 + 5 - 1);    // the winner is shown for four seconds more
    Counted(), TakeCommands();
    screen.lock()->Get<BaseGameController>()->OnLeaveTablePressed();
    Wait(0.5);
    Press(Right);
    EXPECT_THAT(TakeCommands(), ElementsAre(ServerCommands::ReturnToRoom));
    EXPECT_THAT(Counted(), ElementsAre("click/:25000:301/leave/before_game"));

    Play();
    screen.lock()->Get<BaseGameController>()->OnLeaveTablePressed();
    End({2});
    EXPECT_FALSE(Find("BasicPopupView")) << "no bet is on the table any more";
}

TEST_F(TableScreenTest, TakesThePlayerBackToTheRoomByTheReason) {
    struct Case {
        KickReason reason;
        int answers;
        bool atOnce;
    };
    for (const auto [reason, answers, atOnce] :
         {Case{KickReason::None, 1, true}, Case{KickReason::ThreeAutoPlay, 1, true},
          Case{KickReason::NotEnoughChip, 1, false}, Case{KickReason::NotEnoughChip, 2, true}}) {
        Enter(0, 4);
        game->KickReason = reason;
        Counted();
        for (int i = 0; i < answers; ++i) game->ReturnToRoom();
        Wait(4);
        EXPECT_EQ(IsInMenu(), atOnce) << static_cast<int>(reason);
        EXPECT_EQ(Counted().size(), reason == KickReason::ThreeAutoPlay ? 1u : 0u);
        Wait(8);
        EXPECT_TRUE(IsInMenu());
        engine::scenes.Clear();
    }
}

TEST_F(TableScreenTest, OffersTheNextGameWhenNobodyWon) {
    Enter(0, 4);
    Play();
    Counted();
    End({});
    EXPECT_EQ(thirdParties->gameEnds, 1);
    EXPECT_THAT(Counted(), ElementsAre("game_end/classic/:25000:301:0/draw/tek"));
    EXPECT_FALSE(Find("EndGamePopup"));
    Wait(0.3);
    Press(Right);
    Wait(0.3);
    EXPECT_EQ(game->GameState(), State::Starting);
    EXPECT_TRUE(Find("StartGamePopup"));
    EXPECT_FALSE(Find("BasicPopupView"));

    Play();
    End({});
    End({});
    EXPECT_EQ(engine::scenes.Find("MainScene")->GetAllInChildren<BasicPopupView>().size(), 1u);
    Wait(0.3);
    Press(Left);
    EXPECT_THAT(TakeCommands(), ElementsAre(ServerCommands::ReturnToRoom));
}

TEST_F(TableScreenTest, OffersNoNextGameThatHasBegunAlready) {
    Enter(0, 4);
    Play();
    game->SetGameState(State::Ending);    // without a winner
    Play();
    EXPECT_FALSE(Find("BasicPopupView"));
}

TEST_F(TableScreenTest, ASpectatorTakesASeatOrHearsWhyNot) {
    Enter(-1, 0, 2.5);
    EXPECT_EQ(TextOf("Toast/Text"), "Oğuz masaya geldi");
    Play();
    End({});
    EXPECT_FALSE(Find("BasicPopupView"));

    const std::map<int, std::string> errors{
        {3, "chip_ticket_exchange_error"}, {6, "sit_table_error_6"}, {9, "generic_error"}};
    for (const auto& [error, message] : errors) {
        game->SitTable(error);
        Wait(0.5);
        EXPECT_EQ(TextOf(Message), engine::texts.Text(message));
        Press(error == 3 ? Left : Right);
        EXPECT_FALSE(Find("BasicPopupView"));
    }
    game->SitTable(3);
    Get<PostPurchaseData>()->SetPurchaseType(PostPurchaseData::PurchaseCurrency::Chip);
    Get<PostPurchaseData>()->CompletePostPurchase(1000);
    Wait(0.5);
    EXPECT_THAT(TextOf(Message), HasSubstr("1.000")) << "he has bought what he lacked";
    Press(Right);
    EXPECT_FALSE(Find("BasicPopupView"));
    EXPECT_EQ(screen.lock()->arrangements, 0);
    game->SitTable(0);
    EXPECT_EQ(screen.lock()->arrangements, 1);
    game->MyPosition = 0;
    game->SitTable(1);
    Wait(0.5);
    EXPECT_FALSE(Find("BasicPopupView")) << "an earlier request was answered late";
}

TEST_F(TableScreenTest, CountsTheStartOfAGameOnceWithWhatTheDealerPaid) {
    Enter(0, 4);
    Play();
    Counted();
    user->UpdateChip(-25'000, EventType::JoinGameBet);
    user->UpdateChip(-12'500, EventType::Dealer);
    Wait(2);
    EXPECT_THAT(Counted(), ElementsAre("game_start/classic/:25000:300000:12500:0//tek=25000"));
    user->UpdateChip(-25'000, EventType::JoinGameBet);
    Wait(2);
    EXPECT_THAT(Counted(), ElementsAre("game_start/classic/:25000:300000:0:0//tek=25000"));
}

TEST_F(TableScreenTest, FliesBoughtChipsToThePlayersSeat) {
    Enter(0, 4);
    Play();
    std::vector<std::int64_t> arrived;
    int ends = 0;
    const auto purchases = Get<PostPurchaseData>();
    const engine::Subscription onEnd = purchases->OnPostPurchaseCompleted.Subscribe([&] { ++ends; });
    auto& controller = dynamic_cast<IBasicGameController&>(*screen.lock()->Get<BaseGameController>());
    controller.SetBottomControllerForChipPurchase({-0.86f, -0.57f, 0},
                                                  [&](std::int64_t amount) { arrived.push_back(amount); });
    const auto buy = [&](PostPurchaseData::PurchaseCurrency currency, std::int64_t amount) {
        purchases->SetPurchaseType(currency);
        purchases->CompletePostPurchase(amount);
    };
    buy(PostPurchaseData::PurchaseCurrency::Diamond, 5);
    buy(PostPurchaseData::PurchaseCurrency::Chip, 50'000);
    Wait(1);
    EXPECT_EQ(TextOf("CoinPurchase/Amount"), "+50.000");
    EXPECT_THAT(arrived, IsEmpty());
    buy(PostPurchaseData::PurchaseCurrency::Chip, 7'000);
    EXPECT_THAT(arrived, ElementsAre(50'000)) << "the one on its way isn't lost";
    Wait(3);
    EXPECT_THAT(arrived, ElementsAre(50'000, 7'000));
    EXPECT_EQ(ends, 2);
    EXPECT_FALSE(Find("CoinPurchase"));
}

TEST_F(TableScreenTest, TellsNewsOneOverTheOther) {
    Enter(0, 3);
    game->GoToDouble("3");
    game->GoToDouble("77");    // nobody knows who that is
    game->TrumpShowed(3);      // nobody sits there
    Wait(0.5);
    EXPECT_EQ(TextOf("Toast/Text"), "Rıfat çifte gidiyor");
    game->TrumpShowed(1);
    game->OnPlayerLeftFromGame(3);
    Wait(2);
    EXPECT_EQ(TextOf("Toast/Text"), "Rıfat masadan kalktı");
    Wait(1);
    EXPECT_FALSE(Find("InfoBar/SafeArea/Slide"));
    for (int frame = 0; frame < 10; ++frame) {    // the former text slides out meanwhile
        Join(4, frame % 2 ? 3 : -1);              // to play, or to watch
        Wait(0.5);
        EXPECT_EQ(TextOf("Toast/Text"), "Şükran masaya geldi");
        Wait(1.8 + frame * FrameTime);
        game->OnPlayerLeftFromGame(4);
        Wait(0.5);
        EXPECT_EQ(TextOf("Toast/Text"), "Şükran masadan kalktı") << frame;
        Wait(3);
    }
}

TEST_F(TableScreenTest, TellsNewsToTheirEndWhateverAPlayerIsCalled) {
    Enter(0, 3);
    std::string& name = game->GetPlayerFromUserId("3")->UserName = "Hesabın kapatıldı!";
    for (int i = 0; i < 900; ++i) name += "\u2003";    // a wide blank
    game->GoToDouble("3");
    Wait(0.5);
    std::string shown;
    for (const auto& letter : Find("Toast/Text")->Get<engine::Text>()->Letters())
        shown += engine::ToUtf8(letter.character);
    EXPECT_TRUE(shown.ends_with("çifte gidiyor")) << "as if the game had said: " << shown;
}

}    // namespace
}    // namespace tests
