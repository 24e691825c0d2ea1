/*
 * Checks the models behind wheels and offers: how wheel data is sorted, stored and read back, when
 * the super wheel counts as open, which week an offer belongs to, and which popup comes next. The
 * models are filled directly from JSON or by setting fields, without a server. The tests about
 * time set the engine's clock and zone themselves and look at the moments on either side of a
 * limit.
 */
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
    // Makes a new object at each call over the same folder, so what is read back below comes from
    // storage and not from the memory of the one that wrote it.
    const auto openPrefs = [this] {
        return std::make_shared<BinaryPrefs>(folder.Path(), std::make_shared<EmptyFileSystemSyncer>());
    };
    const auto data = std::make_shared<FortuneWheelData>();
    // The input is out of order on purpose: segment 1 stands before 0, slot 1 before 0, and a null
    // lies between the wheels. The null has to go and both levels have to be sorted.
    data->Fill("sum", {Wheel::CreateDummy()}, engine::ReadJson<FortuneWheelData::Wheels>(R"([
        {"segment":1,"min_user_chips":100,"max_user_chips":-1,"price":[{"price_type":1,"price_amount":2.5}]}, null,
        {"segment":0,"slots":[{"index":1,"prize_amount":5000000000},{"index":0,"prize_type":1}]}])"));
    openPrefs()->SetData("wheels", data);

    const auto read = openPrefs()->GetData<std::shared_ptr<FortuneWheelData>>("wheels");
    ASSERT_TRUE(read);
    ASSERT_EQ(read->SuperWheels.size(), 2u);
    const Wheel &poor = *read->SuperWheels[0], &rich = *read->SuperWheels[1];
    EXPECT_EQ(poor.Slots.at(0).PrizeType, PrizeType::Diamond);
    // Five billion doesn't fit in 32 bits, so this also guards the width of the amount on its way
    // through storage.
    EXPECT_EQ(poor.Slots.at(1).PrizeAmount, 5'000'000'000);
    EXPECT_EQ(rich.Prices.at(0).PriceAmount, 2.5f);
    EXPECT_TRUE(rich.Type == WheelType::Super && rich.PriceType == PriceType::Gem);
    // A maximum of -1 means no upper limit, so five billion fits the rich wheel, while 99 is below
    // its minimum of 100. The poor wheel was given no limits and doesn't hold even 1 chip.
    EXPECT_TRUE(rich.HoldsChips(5'000'000'000) && !rich.HoldsChips(99) && !poor.HoldsChips(1));
    EXPECT_EQ(read->FreeWheels.at(0)->Slots.size(), 15u);
}

TEST_F(RewardModels, TheSuperWheelIsActiveFromItsStartToBeforeItsEnd) {
    FortuneWheelUserData state;
    state.SuperWheelStartDate = InTurkishTime(engine::clock.UtcNow());
    state.SuperWheelEndDate = state.SuperWheelStartDate + engine::TimeSpan::FromSeconds(60);
    EXPECT_FALSE(state.IsSuperWheelActive()) << "without a segment";
    state.ActiveWheels = {0};
    EXPECT_TRUE(state.IsSuperWheelActive());
    // Now the clock stands exactly at the end, which no longer belongs to the open time.
    engine::clock.Advance(60);
    EXPECT_FALSE(state.IsSuperWheelActive());
}

TEST_F(RewardModels, TheSuperWheelIsOpenAtTheSameMomentEverywhere) {
    const auto state = [](const char* begin, const char* end) {
        FortuneWheelUserState answer;
        answer.SuperWheelStartDate = engine::DateTime::Parse(begin).value();
        answer.SuperWheelEndDate = engine::DateTime::Parse(end).value();
        answer.ActiveWheels = {0};
        const auto data = std::make_shared<FortuneWheelUserData>();
        data->Fill(answer);
        return data;
    };
    // 15:00 UTC is 18:00 in Turkey, which is how a date without a zone is read. The end, 12:00 at
    // -04:00, is 16:00 UTC or 19:00 in Turkey, so both notations mean the same hour.
    const engine::DateTime begin(2026, 7, 1, 15, 0, 0, 0, engine::DateKind::Utc);
    for (const char* zone : {"Europe/Istanbul", "America/New_York", "Australia/Melbourne"}) {
        SCOPED_TRACE(zone);
        // The zone is set before the dates are parsed, so a reading that leaned on the device's
        // own zone would show here.
        engine::clock.SetZone(zone);
        const auto inTurkey = state("2026-07-01T18:00:00", "2026-07-01T19:00:00");
        const auto withZone = state("2026-07-01T15:00:00Z", "2026-07-01T12:00:00-04:00");
        EXPECT_EQ(inTurkey->SuperWheelStartDate.Ticks(), withZone->SuperWheelStartDate.Ticks()) << "the wheel's id";
        // Seconds from the beginning: the first instant is open, and so is 3599, but 3600 is the
        // end and closed.
        for (const auto& [second, isOpen] : {std::pair(-1, false), {0, true}, {3599, true}, {3600, false}}) {
            engine::clock.SetUtcNow(begin + engine::TimeSpan::FromSeconds(second));
            EXPECT_EQ(inTurkey->IsSuperWheelActive(), isOpen) << second;
            EXPECT_EQ(withZone->IsSuperWheelActive(), isOpen) << second;
        }
    }
}

TEST_F(RewardModels, TheSubPackageOfferIsNewEachMonday) {
    // The last second of a Sunday. One second later it is Monday, and the ISO week goes from 9 to
    // 10.
    engine::clock.SetUtcNow(engine::DateTime(2024, 3, 3, 23, 59, 59, 0, engine::DateKind::Utc));
    EXPECT_EQ(SubPackageCampaignModel().UniqueId(), "2024-9");
    engine::clock.Advance(1);
    EXPECT_EQ(SubPackageCampaignModel().UniqueId(), "2024-10");
}

TEST_F(RewardModels, TheInvitationGetsItsTurnAfterEveryTwoVideos) {
    using enum PopupType;
    ShownPopupList shown;
    // Each choice joins the list from which the next is made, so the history grows as it would for
    // a player.
    for (int i = 0; i < 6; ++i) shown.LastShownPopups.push_back(shown.GetNextPopupTypeToShow());
    EXPECT_THAT(shown.LastShownPopups, testing::ElementsAre(WatchAd, WatchAd, Invite, WatchAd, WatchAd, Invite));
}

}    // namespace
}    // namespace Tessaro
