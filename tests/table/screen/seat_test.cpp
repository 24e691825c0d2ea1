#include "table/screen/BasicGameProfileController.h"
#include "table/screen/BasicGameProfileView.h"
#include "tests/table/chat/people_fixture.h"

namespace Tessaro {
namespace {

class SeatTest : public tests::PeopleTest {
protected:
    struct Seat {
        std::shared_ptr<BasicGameProfileController> controller;
        engine::Node* node;

        engine::Node& Find(const char* path) const { return *node->Find(path); }
        bool IsTheirTurn() const { return Find("Player/Time").IsActive(); }
        std::string Text(const char* path) const { return Find(path).Get<engine::Text>()->GetText(); }
        std::string Shows() const {
            if (!node->IsActive()) return "nothing";
            for (const char* state : {"Sit", "Invite"})
                if (Find(state).IsActive()) return state;
            return Text("Player/Name");
        }
    };

    // From the own seat to the right; who only watches sees the first seat as the own.
    Seat Open(int place = 0) {
        static constexpr std::array views{ViewName::BasicGameProfileViewBottom, ViewName::BasicGameProfileViewRight,
                                          ViewName::BasicGameProfileViewTop, ViewName::BasicGameProfileViewLeft};
        const int position = (std::max(game->MyPosition, 0) + place) % 4;
        Seat seat{std::make_shared<BasicGameProfileController>(*locator, &table, views.at(place), position), nullptr};
        engine::ReportIfFails(seat.controller->Show(nullptr));
        Wait(0.3);
        seat.node = stage->Child("Table")->Children().back().get();
        seat.controller->SetTableBackendPosition(position);
        return seat;
    }
    void Fill() { game->InitPlayers({Player(0, "Ada"), Player(1, "Oğuz"), Player(2, "Can"), Player(3, "Derya")}); }
};

TEST_F(SeatTest, RunARingForWhoeverMoves) {
    Fill();
    const Seat own = Open(), right = Open(1), top = Open(2);
    const auto ring = [](const Seat& seat) { return seat.node->GetInChildren<engine::Ring>(); };
    const auto expect = [&](const Seat& seat, float part) {
        EXPECT_TRUE(seat.IsTheirTurn());
        EXPECT_NEAR(ring(seat)->Arc(), part * 360, 0.1f);
        EXPECT_NEAR(ring(seat)->GetColor().g, 1 - part, 0.001f);
    };

    Deal(1);    // 33 seconds for the first discard
    expect(own, 0);
    EXPECT_FALSE(right.IsTheirTurn());
    Wait(16.5);
    expect(own, 0.5f);
    Wait(11.4);
    EXPECT_EQ(sounds->heard, "");
    Wait(0.2);
    EXPECT_EQ(sounds->heard, "FiveSec ");
    Wait(10);
    EXPECT_EQ(sounds->heard, "FiveSec ");
    EXPECT_NEAR(ring(own)->Arc(), 360, 1.2f);    // and stays so until somebody moves

    Discard(12);    // later turns have 30 seconds
    EXPECT_EQ(sounds->heard, "");
    EXPECT_FALSE(own.IsTheirTurn());
    Wait(3);
    expect(right, 0.1f);
    Discard(13);
    Discard(10);
    EXPECT_EQ(vibration->count, 0);
    Discard(11);
    EXPECT_EQ(vibration->count, 1);
    expect(own, 0);

    Discard(77);    // an unknown player: the model asks the server
    EXPECT_FALSE(own.IsTheirTurn() || right.IsTheirTurn() || top.IsTheirTurn());
    game->SetCurrentPlayingPosition(1);
    game->PileCount = 0;
    Discard(12);    // and that was the last tile
    EXPECT_FALSE(right.IsTheirTurn());

    Deal(1);
    Wait(28.1);
    EXPECT_EQ(sounds->heard, "FiveSec ");
    game->SetGameState(ActiveGameModel::State::Ending);
    EXPECT_EQ(sounds->heard, "") << "it ticks over the winner's music";
}

TEST_F(SeatTest, GoOnWithTheRingAfterAReconnect) {
    Fill();
    game->IsGameActive = game->IsReconnect = true;
    game->TimeLeftTurnForReconnect = 3;
    game->SetCurrentPlayingPosition(1);
    const Seat own = Open();
    EXPECT_EQ(sounds->heard, "FiveSec ");
    EXPECT_TRUE(own.IsTheirTurn());
    Wait(3);
    EXPECT_NEAR(own.node->GetInChildren<engine::Ring>()->Arc(), 360, 15);
}

TEST_F(SeatTest, GiveNoNewTimeToWhoComesBackWhenItIsUp) {
    Fill();
    game->IsGameActive = game->IsReconnect = true;
    game->TimeLeftTurnForReconnect = 0;
    game->SetCurrentPlayingPosition(1);
    const Seat own = Open();
    EXPECT_TRUE(own.IsTheirTurn());
    EXPECT_EQ(own.node->GetInChildren<engine::Ring>()->Arc(), 360);
}

TEST_F(SeatTest, ShowWhoSitsThereOrAskSomebodyToSit) {
    game->InitPlayers({Player(1, "Oğuz")});
    const Seat right = Open(1);
    EXPECT_EQ(right.Shows(), "Invite");
    Click("Seat/Invite");
    EXPECT_EQ(table.opened, "IInviteToTableController ");

    const auto can = Player(2, "Can");
    can->LeaderboardReward = "gold";
    can->CurrentGift = std::make_shared<Gift>();
    can->CurrentGift->ImageName = "icons/trophy";
    game->OnPlayerJoinToGame(can);
    EXPECT_EQ(right.Shows(), "Can");
    EXPECT_EQ(right.Text("Player/Chips"), "5.000");
    Wait(0.1);
    EXPECT_EQ(right.Find("Player/Gift").Get<engine::SpriteRenderer>()->GetSprite()->Name(), "icons/trophy");
    EXPECT_EQ(right.Find("Player/Portrait/Frame").Get<engine::SpriteRenderer>()->GetSprite()->Name(), "ui/frame_gold");

    game->OnPlayerLeftFromGame(12);
    EXPECT_EQ(right.Shows(), "Invite");
    game->OnPlayerJoinToGame(can);
    game->OnPlayerLeftFromGame(12);    // before the picture of the gift was there
    game->OnPlayerJoinToGame(Player(2, "Ece"));
    Wait(0.1);
    EXPECT_EQ(right.Find("Player/Gift").Get<engine::SpriteRenderer>()->GetSprite()->Name(), "table/gift_place");

    Deal(1);
    game->OnPlayerLeftFromGame(12);
    EXPECT_EQ(right.Shows(), "nothing");
    const auto bot = Player(2, "");
    bot->IsBot = true;
    game->OnPlayerJoinToGame(bot);
    EXPECT_EQ(right.Shows(), Util::Localized("bot_name"));
    EXPECT_FALSE(right.Find("Player/Gift").IsActive());
    Click("Player/Plate");
    EXPECT_TRUE(profiles->asked.empty());

    game->GetPlayers().pop_back();    // computer players leave with the end of the game
    game->SetGameState(ActiveGameModel::State::Ending);
    EXPECT_EQ(right.Shows(), "Invite");
}

TEST_F(SeatTest, ShowWhatTheGameHasMadeOfTheirPlayers) {
    Fill();
    const Seat right = Open(1);
    Deal(1);
    TablePlayer& player = *game->GetPlayerFromPosition(2);
    player.Chips = 9000;
    player.Level = 8;
    game->SetGameState(ActiveGameModel::State::Ending);
    EXPECT_EQ(right.Text("Player/Chips") + ", " + right.Text("Player/Level/Number"), "9.000, 8");
}

TEST_F(SeatTest, AreOfferedAgainAfterAGameThatTheyStoodEmptyIn) {
    Fill();
    SitDown(-1);
    const Seat top = Open(2);
    Deal(1);
    game->OnPlayerLeftFromGame(12);
    EXPECT_EQ(top.Shows(), "nothing");
    game->SetGameState(ActiveGameModel::State::Ending);
    EXPECT_EQ(top.Shows(), "Sit");
}

TEST_F(SeatTest, TakeGiftsOnlyForWhoIsShownThere) {
    game->InitPlayers({Player(1, "Oğuz"), Player(2, "Can")});
    const Seat right = Open(1);
    const GiftPlacement& place = *right.Find("Player/Gift").Get<GiftPlacement>();
    EXPECT_EQ(place.Id, "12");
    right.controller->SetTableBackendPosition(3);    // the table turns when who watched sits down
    EXPECT_EQ(right.Shows(), "Invite");
    EXPECT_EQ(place.Id, "");
}

// A spectator's press at once was meant for the portrait there, or for the table.
TEST_F(SeatTest, AreTakenOnlyByWhoSawThatTheyAreFree) {
    SitDown(-1);
    const auto end = [&] { game->SetGameState(ActiveGameModel::State::Ending); };
    const std::pair<const char*, std::function<void()>> waysToBeFree[]{
        {"a player got up", [&] { game->OnPlayerLeftFromGame(10); }},
        {"it was free before the game, too", [&] { game->OnPlayerLeftFromGame(10), Wait(0.5), Deal(1), end(); }},
        {"a computer player left with the end of the game",
         [&] {
             game->GetPlayers().front()->IsBot = true;
             Deal(1);
             game->GetPlayers().erase(game->GetPlayers().begin());
             end();
         }},
        {"it stood empty in a game", [&] { Deal(1), game->OnPlayerLeftFromGame(10), end(); }},
    };
    for (const auto& [how, getFree] : waysToBeFree) {
        Fill();
        const Seat seat = Open();
        getFree();
        line->texts.clear();
        Click("Seat/Sit");
        EXPECT_TRUE(line->texts.empty()) << how;
        Wait(0.45);
        Click("Seat/Sit");
        EXPECT_EQ(line->texts.size(), 1u) << how;
        game->SitTable(5);    // somebody was quicker
        seat.controller->Dispose();
        Wait(0.1);
    }
}

TEST_F(SeatTest, LetWhoWatchesSitDownAndMeetThePlayers) {
    SitDown(-1);
    game->InitPlayers({Player(1, "Oğuz")});
    game->CurrentTableId = 7;
    const std::string request = R"({"command":2010,"tableId":7,"position":0})";
    {
        const Seat free = Open();
        EXPECT_EQ(free.Shows(), "Sit");
        Wait(0.5);
        const auto sits = [&] { return std::ranges::count(line->texts, request); };
        Click("Seat/Sit");
        Click("Seat/Sit");
        EXPECT_EQ(sits(), 1) << "the answer is on its way";
        Wait(0.5);
        game->SitTable(5);    // somebody was quicker
        Click("Seat/Sit");
        EXPECT_EQ(sits(), 2);
        Wait(0.5);
        game->Reset();    // the line was lost, and the table is entered anew
        game->InitPlayers({Player(1, "Oğuz")});
        Click("Seat/Sit");
        EXPECT_EQ(sits(), 3);
        Wait(10);    // no answer comes
        Click("Seat/Sit");
        EXPECT_EQ(sits(), 4);
        free.controller->Dispose();
        Wait(0.1);
    }
    const Seat taken = Open(1);
    Click("Player/Gift");
    EXPECT_EQ(profiles->asked, std::vector<std::int64_t>{11});
    EXPECT_EQ(table.opened, "");    // until the profile is there
    profiles->Answer();
    EXPECT_EQ(table.opened, "IUserProfileController ");
    EXPECT_EQ(locator->Get<IProfileViewDataBuilder>()->BuildType(), ProfileDataBuildType::Gift);
}

}    // namespace
}    // namespace Tessaro
