#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "server_link/models/UserModel.h"

using namespace Tessaro;

namespace {

TEST(UserModelTest, TellsByHowMuchABalanceChanged) {
    UserModel user;
    std::vector<std::int64_t> changes;
    const auto chips = user.OnChipChanged.Subscribe([&](std::int64_t by, EventType) { changes.push_back(by); });
    const auto diamonds = user.OnDiamondChanged.Subscribe([&](std::int64_t by, EventType) { changes.push_back(by); });
    user.UpdateChip(500, EventType::GameWin);
    user.UpdateChip(0, EventType::Unknown);
    user.UpdateDiamond(30, EventType::DailyBonus);
    user.UpdateDiamond(10, EventType::SendGift);
    EXPECT_EQ(changes, (std::vector<std::int64_t>{500, 0, 30, -20}));
    EXPECT_EQ(user.Chips, 500);
    EXPECT_EQ(user.Diamonds, 10);
}

TEST(UserModelTest, KnowsFacebookAccountsByTheirId) {
    for (const auto& [id, isFacebook] :
         std::map<std::string, bool>{{"123", true}, {"-45", false}, {"0", false}, {"", false}, {"12x", false}}) {
        UserModel user;
        user.UserId = id;
        EXPECT_EQ(user.IsFacebookUser(), isFacebook) << id;
    }
}

TEST(UserModelTest, DescribesThePlayerForAnalytics) {
    engine::clock.TakeInHand(engine::DateTime(2026, 1, 11, 11, 0, 0, 0, engine::DateKind::Utc));
    UserModel user;
    user.Chips = 5'000'000'000;
    user.Diamonds = 7;
    user.Level = 12;
    user.GameCount = 90;
    user.CreateDate = engine::DateTime(2026, 1, 1, 12, 0, 0, 0, engine::DateKind::Utc);
    EXPECT_EQ(user.Genus(), "5000000000:7:12:9:90");
    EXPECT_EQ(user.GenusByAddingChip(5), "5000000005:7:12:9:90");
    engine::clock.Release();
}

TEST(UserModelTest, ARunKeepsThePrizeThatItBeganWith) {
    const auto run = [](int room, int joins, PaymentType payment, std::int64_t prize) {
        const auto made = std::make_shared<TournamentUserModel>();
        made->RoomId = room;
        made->CurrentJoinCount = joins;
        made->SetPaymentType(payment);
        made->Prize = prize;
        return made;
    };
    for (const auto& [room, joins, payment, prize] : {std::tuple{7, 1, PaymentType::Chip, 100},
                                                      {8, 1, PaymentType::Chip, 900},
                                                      {7, 2, PaymentType::Chip, 900},
                                                      {7, 1, PaymentType::Diamond, 900}}) {
        UserModel user;
        user.SetActiveTournamentState(run(7, 1, PaymentType::Chip, 100));
        user.SetActiveTournamentState(run(room, joins, payment, 900));
        EXPECT_EQ(user.ActiveTournamentState()->Prize, prize) << room << " " << joins;
    }
}

TEST(UserModelTest, ClearForgetsThePlayerInSilence) {
    UserModel user;
    int states = 0;
    const auto set = user.OnActiveTournamentStateSet.Subscribe([&] { ++states; });
    const auto state = std::make_shared<TournamentUserModel>();
    user.SetActiveTournamentState(state);
    user.SetActiveTournamentState(state);
    user.UserId = "123";
    user.Source = "settings";
    user.Clear();
    EXPECT_EQ(states, 2);
    EXPECT_EQ(user.ActiveTournamentState(), nullptr);
    EXPECT_EQ(user.UserId, "");
    EXPECT_EQ(user.Source, "settings");
    EXPECT_EQ(user.PrevContext, ContextType::Menu);
    EXPECT_EQ(user.CurrentContext, ContextType::Login);
}

}    // namespace
