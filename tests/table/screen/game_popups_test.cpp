#include <gmock/gmock.h>

#include "shell/utils/Util.h"
#include "table/views/UITile.h"
#include "tests/table/screen/table_screen_fixture.h"

namespace tests {
namespace {

using State = ActiveGameModel::State;
using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(TableScreenTest, WaitsForPlayersAndCountsDownWhileTheTableIsFull) {
    Enter(0, 2);
    EXPECT_EQ(TextOf("StartGamePopup/Panel/Title"), "2 oyuncu daha bekleniyor");
    EXPECT_EQ(TextOf("Bet/Amount"), "25.000");
    Join(3, 2);
    EXPECT_EQ(TextOf("StartGamePopup/Panel/Title"), "1 oyuncu daha bekleniyor");
    EXPECT_FALSE(Find("Panel/Info"));

    Join(4, 3);
    Wait(0.1);
    EXPECT_EQ(TextOf("StartGamePopup/Panel/Title"), "Masa tamam, başlıyoruz!");
    EXPECT_EQ(TextOf("Panel/Info"), "OYUN 5 SANİYE SONRA BAŞLIYOR");
    Wait(3.5);
    EXPECT_EQ(TextOf("Panel/Info"), "OYUN 2 SANİYE SONRA BAŞLIYOR");
    EXPECT_TRUE(CanPress("Values/Leave"));
    Wait(0.6);
    EXPECT_FALSE(CanPress("Values/Leave")) << "it is too late to leave";

    game->OnPlayerLeftFromGame(3);
    Wait(0.1);
    EXPECT_FALSE(Find("Panel/Info"));
    EXPECT_TRUE(CanPress("Values/Leave"));
    Join(3, 2);
    Wait(7);
    EXPECT_EQ(TextOf("Panel/Info"), "OYUN 0 SANİYE SONRA BAŞLIYOR") << "it is the server who deals";
    Play();
    EXPECT_FALSE(Find("StartGamePopup"));
}

// By the same clock as the server, whenever the panel opens.
TEST_F(TableScreenTest, CountsDownFromTheFullTable) {
    Enter(0, 4, 4.2);
    EXPECT_EQ(TextOf("Panel/Info"), "OYUN 1 SANİYE SONRA BAŞLIYOR") << "the table took a while to load";
    EXPECT_FALSE(CanPress("Values/Leave"));

    Play();
    End({2});
    Wait(7.5);
    game->SetGameState(State::Starting);    // he wants to play on
    Wait(0.2);
    EXPECT_EQ(TextOf("Panel/Info"), "OYUN 1 SANİYE SONRA BAŞLIYOR");
}

TEST_F(TableScreenTest, LeavesBeforeTheGameBegins) {
    Enter(0, 2);
    Press("Values/Leave");
    EXPECT_THAT(TakeCommands(), ElementsAre(ServerCommands::ReturnToRoom));
    EXPECT_TRUE(Find("StartGamePopup")) << "until the server answers";
    game->ReturnToRoom();
    Wait(3);
    EXPECT_TRUE(IsInMenu());
}

// These panels come over what the player is about to press.
TEST_F(TableScreenTest, LeavesOnlyWhenThePlayerSawWhatHePressed) {
    Enter(0, 3);
    const auto endGame = [this](bool isWon, bool isPotWon) {
        std::vector<TablePlayerPtr> winners;
        if (isWon) winners.push_back(game->GetPlayerFromUserId(2));
        game->EndGame(isWon ? 2 : 0, {}, {{}, winners, 20, isPotWon, 1000, 301});
    };
    const std::pair<const char*, std::function<void()>> panels[]{
        {"Values/Leave", [&] { game->SetGameState(State::Starting); }},
        {"EndGamePopup/Popup/Leave", [&] { endGame(/*isWon=*/true, /*isPotWon=*/false); }},
        {"EndGamePopup/Popup/Leave", [&] { endGame(/*isWon=*/true, /*isPotWon=*/true); }},
        {"BasicPopupView/Popup/Buttons/Left", [&] { endGame(/*isWon=*/false, /*isPotWon=*/false); }},
    };
    for (const auto& [leave, open] : panels) {
        Play();
        open();
        WaitFor(leave);
        TakeCommands();
        Click(leave);
        EXPECT_THAT(TakeCommands(), IsEmpty()) << leave << " of panel " << &open - &panels[0].second;
        Wait(0.45);
        Press(leave);
        EXPECT_THAT(TakeCommands(), ElementsAre(ServerCommands::ReturnToRoom));
    }
}

TEST_F(TableScreenTest, PaysTheWinnerAndWaitsForTheServersNextGame) {
    Enter(0, 4);
    Play();
    Counted();
    End({2});
    EXPECT_THAT(TakeCommands(), ElementsAre(ServerCommands::RefreshChips));
    EXPECT_THAT(Counted(), ElementsAre("game_end/classic/:25000:301:0/lose:duz/tek"));
    EXPECT_EQ(TextOf("Winner/Name"), "Çiğdem");
    EXPECT_EQ(TextOf("Winner/Chips/Amount"), "499.000");
    EXPECT_EQ(TextOf("Won/First"), "<color=#24BF00>1.000</color>");
    EXPECT_EQ(TextOf("Countdown/Text"), "<color=#24BF00>9</color>  SANİYE İÇİNDE YENİ OYUN BAŞLAYACAK");
    Wait(3);
    EXPECT_EQ(TextOf("Winner/Chips/Amount"), "500.000");
    EXPECT_TRUE(CanPress("Popup/Leave"));
    Wait(5);
    EXPECT_FALSE(CanPress("Popup/Leave"));
    Wait(3);
    EXPECT_EQ(TextOf("Countdown/Text"), "YENİ OYUN BAŞLIYOR");
    EXPECT_EQ(game->GameState(), State::Ending);
    EXPECT_TRUE(game->IsRematch);
    Play();
    EXPECT_FALSE(Find("EndGamePopup"));
}

TEST_F(TableScreenTest, TellsAfterAGameWhatTheNextOneWaitsFor) {
    const auto told = [this] { return Wait(0.1), TextOf("Countdown/Text"); };
    const auto seconds = [](int left) {
        return "<color=#24BF00>" + std::to_string(left) + "</color>  SANİYE İÇİNDE YENİ OYUN BAŞLAYACAK";
    };
    Enter(0, 4);
    Play();
    End({1});
    Wait(1);
    game->OnPlayerLeftFromGame(4);
    Join(4, 3);
    EXPECT_EQ(told(), seconds(8)) << "the winner is shown as long as ever";
    game->OnPlayerLeftFromGame(4);
    EXPECT_EQ(told(), "1 OYUNCU DAHA BEKLENİYOR");
    game->OnPlayerLeftFromGame(3);
    EXPECT_EQ(told(), "2 OYUNCU DAHA BEKLENİYOR");
    Join(3, 2);
    Wait(3);
    Join(4, 3);
    EXPECT_EQ(told(), seconds(5));
    Wait(1);
    EXPECT_EQ(told(), seconds(4));

    user->Chips = game->GameCost;
    EXPECT_EQ(told(), seconds(4)) << "the bet is enough";
    user->Chips = game->GameCost - 1;
    game->MyPosition = -1;
    EXPECT_EQ(told(), seconds(4)) << "who watches needs no chips";
    game->MyPosition = 0;
    EXPECT_EQ(told(), "ÇİPİN BU MASAYA YETMİYOR");
    game->Reset();    // the server sends him away
    game->KickReason = KickReason::NotEnoughChip;
    game->ReturnToRoom();
    EXPECT_EQ(told(), "ÇİPİN BU MASAYA YETMİYOR") << "until he is at home";
}

TEST_F(TableScreenTest, GoesBackToWaitingWhenSomebodyLeftMeanwhile) {
    Enter(0, 4);
    Play();
    End({1});
    game->OnPlayerLeftFromGame(4);
    Wait(8);
    EXPECT_TRUE(Find("EndGamePopup"));
    Wait(1.5);
    EXPECT_FALSE(Find("EndGamePopup"));
    EXPECT_EQ(TextOf("StartGamePopup/Panel/Title"), "1 oyuncu daha bekleniyor");

    Join(4, 3);
    Play();
    End({1});
    Wait(10);
    EXPECT_TRUE(Find("EndGamePopup")) << "the server is about to deal";
    game->OnPlayerLeftFromGame(4);
    Wait(0.5);
    EXPECT_TRUE(Find("StartGamePopup")) << "but now it can't";
}

TEST_F(TableScreenTest, OpensAgainWhatWasClosedWhileItWaitedForItsTurn) {
    Enter(0, 4);
    Play();
    game->LastWinnerUid = 2;
    for (const State state : {State::Starting, State::Playing, State::Ending}) game->SetGameState(state);
    Play();
    EXPECT_FALSE(Find("StartGamePopup") || Find("EndGamePopup"));
    End({2});
    EXPECT_EQ(TextOf("Winner/Name"), "Çiğdem");
    game->SetGameState(State::Starting);
    Wait(0.5);
    EXPECT_TRUE(Find("StartGamePopup"));
}

TEST_F(TableScreenTest, BreaksThePotBeforeItPaysPartners) {
    Enter(0, 4);
    game->IsPair = true;
    game->Trump = 12;    // the red 13: the red 1 is the okey
    Play();
    Counted();
    End({1, 3}, /*isPotWon=*/true, 52);
    EXPECT_THAT(Counted(), ElementsAre("game_end/classic/:25000:0:150/win:okey/esli=1150"));
    EXPECT_TRUE(Find("BrokenPot"));
    EXPECT_FALSE(Find("EndGamePopup/Popup"));
    Wait(3);
    EXPECT_FALSE(Find("BrokenPot"));
    EXPECT_EQ(TextOf("First/Name") + TextOf("Second/Name"), "OğuzRıfat");
    EXPECT_EQ(TextOf("Second/Chips/Amount"), "499.350") << "a half of 1301 less";
}

TEST_F(TableScreenTest, ForgetsThePotsAnimationWithThePopup) {
    Enter(0, 4);
    Play();
    End({2}, /*isPotWon=*/true);
    Play();
    Wait(4);
    EXPECT_THAT(TakeCommands(), IsEmpty()) << "no winner was shown";
}

TEST_F(TableScreenTest, NoGameEndsTheNoticeThatAnotherDeviceTookTheAccount) {
    Enter(0, 4);
    Play();
    user->SecondClient();
    Wait(0.5);
    End({1});
    game->SetGameState(State::Starting);
    Play();
    EXPECT_EQ(TextOf("BasicPopupView/Popup/Message/Text"), Util::Localized("client_second_connection_message"));
}

TEST_F(TableScreenTest, ShowsTheTilesOfAStackUntilItIsClosed) {
    Enter(0, 4);
    Play();
    const auto show = [&](std::vector<int> ids) {
        std::vector<TilePtr> tiles;
        for (const int id : ids) tiles.push_back(std::make_shared<Tile>(id));
        game->ShowGoingDoublePopup(tiles);
        Wait(0.1);
        std::vector<int> shown;
        for (const auto& node : Find("Area/Tiles")->Children())
            if (node->IsActiveInScene()) shown.push_back(node->Get<UITile>()->TileId());
        return shown;
    };
    EXPECT_THAT(show({9, 47, 2}), ElementsAre(9, 47, 2));
    EXPECT_FALSE(Find("Tray/Empty"));
    EXPECT_THAT(show({5}), ElementsAre(9, 47, 2)) << "it is open already";
    Press("GoingDoublePopup/Frame/Close");
    EXPECT_FALSE(Find("GoingDoublePopup"));
    EXPECT_THAT(show({5, 2, 9}), ElementsAre(9, 2, 5));
    engine::input.Press(engine::Vec2(640, 40));
    Wait(0.1);
    engine::input.Release();
    Wait(0.1);
    EXPECT_FALSE(Find("GoingDoublePopup"));
    EXPECT_THAT(show({}), ElementsAre());
    EXPECT_TRUE(Find("Tray/Empty"));
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("GoingDoublePopup") || Find("BasicPopupView"));
    show({5});
    End({2}, /*isPotWon=*/false);
    Wait(0.1);
    EXPECT_FALSE(Find("GoingDoublePopup")) << "the tiles of a game that is over";
}

}    // namespace
}    // namespace tests
