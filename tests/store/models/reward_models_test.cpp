#include "shell/prefs/BinaryPrefs.h"
#include "store/models/CampaignModels.h"
#include "store/models/FortuneWheelData.h"
#include "store/models/FortuneWheelUserData.h"
#include "store/models/PromotionModels.h"
#include "tests/support/scene_fixture.h"

namespace Tessaro {
namespace {

using RewardModels = tests::SceneTest;

TEST_F(RewardModels, WheelsAreSortedAndSurviveARestart) {
    const auto openPrefs = [this] {
        return std::make_shared<BinaryPrefs>(folder.Path(), std::make_shared<EmptyFileSystemSyncer>());
    };
    const auto data = std::make_shared<FortuneWheelData>();
    data->Fill("sum", {Wheel::CreateDummy()}, engine::ReadJson<FortuneWheelData::Wheels>(R"([
        {"segment":1,"min_user_chips":100,"max_user_chips":-1,"price":[{"price_type":1,"price_amount":2.5}]}, null,
        {"segment":0,"slots":[{"index":1,"prize_amount":5000000000},{"index":0,"prize_type":1}]}])"));
    openPrefs()->SetData("wheels", data);

    const auto read = openPrefs()->GetData<std::shared_ptr<FortuneWheelData>>("wheels");
    ASSERT_TRUE(read);
    ASSERT_EQ(read->SuperWheels.size(), 2u);
    const Wheel &poor = *read->SuperWheels[0], &rich = *read->SuperWheels[1];
    EXPECT_EQ(poor.Slots.at(0).PrizeType, PrizeType::Diamond);
    EXPECT_EQ(poor.Slots.at(1).PrizeAmount, 5'000'000'000);
    EXPECT_EQ(rich.Prices.at(0).PriceAmount, 2.5f);
    EXPECT_TRUE(rich.Type == WheelType::Super && rich.PriceType == PriceType::Gem);
    EXPECT_TRUE(rich.HoldsChips(5'000'000'000) && !rich.HoldsChips(99) && !poor.HoldsChips(1));
    EXPECT_EQ(read->FreeWheels.at(0)->Slots.size(), 15u);
}

TEST_F(RewardModels, TheSuperWheelIsActiveFromItsStartToBeforeItsEnd) {
    FortuneWheelUserData state;
    state.SuperWheelStartDate = engine::clock.LocalNow();
    state.SuperWheelEndDate = state.SuperWheelStartDate + engine::TimeSpan::FromSeconds(60);
    EXPECT_FALSE(state.IsSuperWheelActive()) << "without a segment";
    state.ActiveWheels = {0};
    EXPECT_TRUE(state.IsSuperWheelActive());
    engine::clock.Advance(60);
    EXPECT_FALSE(state.IsSuperWheelActive());
}

TEST_F(RewardModels, TheSubPackageOfferIsNewEachMonday) {
    engine::clock.SetUtcNow(engine::DateTime(2024, 3, 3, 23, 59, 59, 0, engine::DateKind::Utc));
    EXPECT_EQ(SubPackageCampaignModel().UniqueId(), "2024-9");
    engine::clock.Advance(1);
    EXPECT_EQ(SubPackageCampaignModel().UniqueId(), "2024-10");
}

TEST_F(RewardModels, TheInvitationGetsItsTurnAfterEveryTwoVideos) {
    using enum PopupType;
    ShownPopupList shown;
    for (int i = 0; i < 6; ++i) shown.LastShownPopups.push_back(shown.GetNextPopupTypeToShow());
    EXPECT_THAT(shown.LastShownPopups, testing::ElementsAre(WatchAd, WatchAd, Invite, WatchAd, WatchAd, Invite));
}

}    // namespace
}    // namespace Tessaro
