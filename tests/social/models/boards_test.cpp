#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "social/models/LeaderboardCategories.h"
#include "social/models/LoyaltyModels.h"
#include "social/models/Top100Model.h"

using namespace Tessaro;

namespace {

TEST(LoyaltyTest, FindsThePrizesAroundThePlayersPoints) {
    const std::vector<LoyaltyPrize> ladder{{65, 50'000}, {350, 250'000}, {2500, 5'000'000}, {6000, 25'000'000}};
    const struct {
        std::int64_t points;
        LoyaltyPrize current, next;
    } cases[] = {{0, {}, ladder[0]}, {65, ladder[0], ladder[1]}, {3198, ladder[2], ladder[3]}, {6000, ladder[3], {}}};
    for (const auto& each : cases) {
        LoyaltyUserModel user;
        user.Bonus = each.points;
        LoyaltyPrize current, next;
        user.GetCurrentAndNextPrize(ladder, current, next);
        EXPECT_EQ(current, each.current) << each.points;
        EXPECT_EQ(next, each.next) << each.points;
        user.GetCurrentAndNextPrize({}, current, next);
        EXPECT_EQ(current, LoyaltyPrize());
    }
}

TEST(LoyaltyTest, FillsTheBarInSteps) {
    const std::pair<int, float> cases[] = {{65, 0.09344f},   {350, 0.21813f},   {351, 0.24671f},  {1100, 0.35672f},
                                           {1101, 0.40824f}, {2500, 0.57437f},  {2501, 0.70501f}, {6000, 0.74875f},
                                           {6001, 0.78002f}, {16000, 0.99875f}, {16001, 1}};
    for (const auto& [points, percent] : cases)
        EXPECT_NEAR(LoyaltyHelper::GetSliderPercent(points, 16000), percent, 0.00001) << points;
}

TEST(BoardsTest, AreAskedForAgainInTime) {
    engine::clock.TakeInHand();
    Top100Model thisWeek;
    PreviousTop100Model lastWeek;
    EXPECT_TRUE(thisWeek.IsUpdateRequired());
    const std::int64_t inAnHour = engine::clock.UnixMilliseconds() + 3'600'000;
    thisWeek.UpdateValues({}, {}, {}, inAnHour);
    lastWeek.UpdateValues({}, {}, {}, inAnHour);
    engine::clock.Advance(29.9);
    EXPECT_FALSE(thisWeek.IsUpdateRequired());
    engine::clock.Advance(0.1);
    EXPECT_TRUE(thisWeek.IsUpdateRequired());
    lastWeek.Clear();
    EXPECT_FALSE(lastWeek.IsUpdateRequired()) << "they are the same for the next player";
    engine::clock.Advance(3600);
    EXPECT_TRUE(lastWeek.IsUpdateRequired());
    engine::clock.Release();
}

TEST(BoardsTest, ReadTheBadgeInWhateverFormItComes) {
    const auto list = engine::ReadJson<LeaderboardPlayerList>(
        R"({"time":1.5,"userList":[{"userId":0,"Image":"x","visibility":true,"status":17},
        {"userId":5,"Image":"x","visibility":1,"status":"13"}, {"userId":6,"status":null}, {"status":"gold"}]})");
    const LoyaltyType types[] = {LoyaltyType::Vip, LoyaltyType::Elite, LoyaltyType::Plus, LoyaltyType::Plus};
    ASSERT_EQ(list.Players.size(), 4u);
    for (int i = 0; i < 4; ++i) {
        EXPECT_EQ(list.Players[i].LoyaltyType(), types[i]) << i;
        EXPECT_EQ(list.Players[i].IsLoyaltyVisible(), i == 0) << i;
        EXPECT_EQ(list.Players[i].HasImage(), i == 1) << i;
    }
}

}    // namespace
