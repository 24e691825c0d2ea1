#include "shell/utils/Util.h"
#include "store/models/FortuneWheelData.h"
#include "store/models/FortuneWheelUserData.h"
#include "tests/web_api/backend/all_events.h"
#include "tests/web_api/backend/backend_fixture.h"

namespace tests {
namespace {

class FeatureEvents : public BackendTest {
protected:
    void OfferVideo() { Model<AdmobModelList>().AddAdmobModel(std::make_shared<AdmobModel>()); }

    const std::shared_ptr<LeaderboardCategory> board = std::make_shared<LeaderboardCategory>();
};

TEST_F(FeatureEvents, EveryFaultOfThePeerFailsEveryEventOnceAndLeavesNothingWaiting) {
    OfferVideo();
    partners->list = {{PartnerType::Dodov, "dodov"}};
    const std::pair<Maker, std::string> events[] = {
        // with its message when the backend says "Down"
        {Of<FetchProductsEvent>(), "Down"},
        {Of<PurchaseFlowEvent>(std::make_shared<ProductItem>()), "Down"},
        {Of<PaymentInfoEvent>(true), "Down"},
        {Of<CampaignStatusEvent>("CHIP_OFFER"), "Down"},
        {Of<TapJoyStatusEvent>(), "Down"},
        {Of<AdmobDataEvent>(RewardedVideoPlace::MainView), "Down"},
        {Of<AdmobVerificationEvent>(RewardedVideoPlace::MainView), "Down"},
        {Of<InterstitialAdEvent>(), "Down"},
        {Of<DailyBonusEvent>(), "OnDailyBonusFail"},
        {Of<DailyBonusClaimEvent>(), "OnDailyBonusClaimFail"},
        {Of<ClaimBonusEvent>("e", "t"), "OnClaimFail"},
        {Of<FortuneWheelEvent>(nullptr), "Down"},
        {Of<FortuneWheelUserEvent>(nullptr), "Down"},
        {Of<FortuneWheelClaimEvent>(1, /*isDouble=*/false), "OnWheelClaimFail: Down"},
        {Of<FortuneWheelPurchaseEvent>(WheelType::Super, 0, PriceType::Gem), "Down"},
        {Of<InvitationUnclaimedRewardsEvent>(), "Down"},
        {Of<InvitationClaimEvent>("5"), "Down"},
        {Of<LeaderboardEvent>(board), "Down"},
        {Of<LeaderboardDailyEvent>(board), "Down"},
        {Of<LoyaltyEvent>(), "Down"},
        {Of<PartnerCheckEvent>(), "Down"},
        {Of<PartnerTicketEvent>("dodov", "ABC"), Util::Localized("partner_code_without_answer")},
        {Of<ReportEvent>(ReportData()), "connection_lost_message"},
        {Of<AnnouncementEvent>(), "Down"},
        {Of<FeedbackEvent>(/*isAuthenticated=*/true, /*skipLoading=*/false), "Down"},
        {Of<DeepLinkDodovEvent>("okey://dodov?code=ABC"), "Down"},
        {Of<DeepLinkGiftByLinkEvent>("okey://gift_by_link?eventId=e&token=t"),
         "Deep Link GiftByLink Failed : Cant receive params"},
        {Of<DeeplinkInviteByLinkEvent>("okey://invitation_by_link?deep_link_sub1=9"), "Down"}};
    for (const WebFault& fault : {WebFault::Status(500, "Down"), WebFault::Empty(), WebFault::BrokenJson(),
                                  WebFault::Body("[1]"), WebFault::ClosedLine()}) {
        server.Fail("*", fault);
        for (const auto& [make, message] : events) {
            RunToEnd(make());
            SCOPED_TRACE(server.Requests().back().target + " answered " + fault.answer.body);
            EXPECT_EQ(outcome.rfind("failed: "), 0u) << outcome;
            if (fault.answer.status == 500) { EXPECT_EQ(outcome, "failed: " + message); }
            EXPECT_EQ(credit->PurchaseType(), PurchaseCurrency::None);
            EXPECT_FALSE(overlay->isShown);
            EXPECT_FALSE(popups->last);
        }
    }
}

TEST_F(FeatureEvents, ARefusalInsideAGoodAnswerIsAFailure) {
    OfferVideo();
    partners->list = {{PartnerType::Dodov, "dodov"}};
    const char *error = R"({"error":"late"})", *generic = "connection_lost_message";
    const std::tuple<Maker, const char*, std::string> cases[] = {
        {Of<FetchProductsEvent>(), "null", generic},
        {Of<CampaignStatusEvent>("CHIP_OFFER"), R"({"isAvailable":false})", "default_error_message"},
        {Of<TapJoyStatusEvent>(), R"({"status":{"chip":1,"ticket":0}})", generic},
        {Of<AdmobDataEvent>(RewardedVideoPlace::MainView), "null", "response is null"},
        {Of<AdmobVerificationEvent>(RewardedVideoPlace::MainView), R"({"STATUS":0,"ERROR":"late"})", "late"},
        {Of<DailyBonusEvent>(), error, "late"},
        {Of<DailyBonusClaimEvent>(), error, "OnDailyBonusClaimFail"},
        {Of<DailyBonusClaimEvent>(), "null", "OnDailyBonusClaimFail"},
        {Of<FortuneWheelEvent>(nullptr), error, "Fortune wheel event failed"},
        {Of<FortuneWheelUserEvent>(nullptr), error, "Fortune Wheel user response is null"},
        {Of<FortuneWheelClaimEvent>(1, /*isDouble=*/false), error, "OnWheelClaimFail: late"},
        {Of<FortuneWheelPurchaseEvent>(WheelType::Free, 0, "t", 1), error, "Fortune wheel purchase failed."},
        {Of<InvitationClaimEvent>("5"), "null", generic},
        {Of<LeaderboardEvent>(board), "[]", generic},
        {Of<LoyaltyEvent>(), R"({"loyalty_info":{"prize_chip_packages":[{}]}})", "An error has occured"},
        {Of<PartnerCheckEvent>(), "{}", "Partners Empty!"},
        {Of<PartnerTicketEvent>("dodov", "ABC"), R"({"status":0,"message":"Used"})", "Used"},
        {Of<ReportEvent>(ReportData()), "0", generic},
        {Of<FeedbackEvent>(/*isAuthenticated=*/true, /*skipLoading=*/false), R"({"status":0})", generic},
        {Of<DeepLinkDodovEvent>("okey://dodov?code=ABC"), "{}",
         "Deep Link Dovevadode Failed : Response Status is not 1"},
        {Of<DeeplinkInviteByLinkEvent>("okey://a?deep_link_sub1=9"), "null", generic}};
    board->AddPlayer({});
    for (const auto& [make, answer, message] : cases) {
        Answer("*", answer);
        for (const auto awaited : {PurchaseCurrency::None, PurchaseCurrency::Diamond}) {    // what a purchase awaits
            credit->SetPurchaseType(awaited);
            EXPECT_EQ(RunToEnd(make()), "failed: " + message) << answer;
            EXPECT_EQ(credit->PurchaseType(), awaited) << answer;
            EXPECT_FALSE(overlay->isShown || popups->last) << answer;
        }
    }
    EXPECT_EQ(board->Players.size(), 1u);
    EXPECT_TRUE(Model<LoyaltyInfoModel>().LoyaltyPrizes.empty());
    EXPECT_TRUE(Model<AdmobModelList>().GetAdmobModel());
    EXPECT_TRUE(Model<DailyBonusData>().Show());
}

TEST_F(FeatureEvents, ASlipCostsItsOwnEntryAloneAndItsChipsHave64Bits) {
    Answer("wheel", R"({"free_wheels":[{"segment":0,"max_user_chips":5,"slots":[{"prize_amount":7}]},
        {"segment":1,"min_user_chips":"","slots":[{}]},
        {"segment":2,"min_user_chips":2500000000,"max_user_chips":-1,"slots":[{"prize_amount":9}]}]})");
    const auto wheels = std::make_shared<FortuneWheelData>();
    EXPECT_EQ(Run<FortuneWheelEvent>(wheels), "ok");
    ASSERT_EQ(wheels->FreeWheels.size(), 3u) << "the backend names them by their places";
    EXPECT_TRUE(wheels->FreeWheels[1]->Slots.empty());
    EXPECT_TRUE(wheels->FreeWheels[2]->HoldsChips(2'500'000'000) && !wheels->FreeWheels[2]->HoldsChips(1));
    EXPECT_TRUE(IsLogged("free_wheels/2 is left out: \"min_user_chips\" is a text"));

    Answer("wheel/user", R"({"super_wheel_start_date":"","super_wheel_end_date":"2126-01-01T12:00:00",
        "active_segments":[0,"",2],"is_double":"","ad_data":{"token":"t"}})");
    const auto state = std::make_shared<FortuneWheelUserData>();
    EXPECT_EQ(Run<FortuneWheelUserEvent>(state), "ok");
    EXPECT_TRUE(state->AdData) << "the free wheel";
    EXPECT_FALSE(state->IsSuperWheelActive());
    EXPECT_THAT(state->ActiveWheels, ElementsAre(0, 2));

    Answer("dailybonus", R"({"token":"t","sequence":2,"total_bonus":3000000000,"level_bonus":"",
        "total_bonus_by_day":{"1":5,"2":3000000000,"3":"","4":null,"5":8}})");
    EXPECT_EQ(Run<DailyBonusEvent>(), "ok");
    using Days = DailyBonusData::ChipsByDay;
    EXPECT_EQ(Model<DailyBonusData>().TotalBonusByDay,
              (Days{{"1", 5}, {"2", 3'000'000'000}, {"3", std::nullopt}, {"4", std::nullopt}, {"5", 8}}));
    EXPECT_TRUE(IsLogged("total_bonus_by_day/3 is left out"));

    Answer("loyalty/service.php", R"({"user_info":{},"loyalty_info":{
        "user_types":[{"type":13,"min":""},{"type":17,"min":4000}],
        "prize_chip_packages":[{"bonus":16000,"chips":9},{"bonus":"","chips":5},{"bonus":50,"chips":1}],
        "bonus_values":{"purchase":[{"type":0,"data":{"100":1,"200":2}},{"type":17,"data":{"100":"","200":4}}]}}})");
    EXPECT_EQ(Run<LoyaltyEvent>(), "ok");
    const LoyaltyInfoModel& club = Model<LoyaltyInfoModel>();
    EXPECT_EQ(club.UserTypes.size(), 1u);
    EXPECT_THAT(club.LoyaltyPrizes, ElementsAre(LoyaltyPrize{50, 1}, LoyaltyPrize{16'000, 9})) << "in their order";
    for (const auto& [type, points] : club.LoyaltyBonuses)
        EXPECT_THAT(points.BonusPairs, ElementsAre(testing::Pair("200", testing::Gt(0))));

    Answer("announcement", R"({"announcements":[5,{"type":"PARTY"},{"type":"OCTOBER_29","rewardAmount":5}]})");
    EXPECT_EQ(Run<AnnouncementEvent>(), "ok");
    EXPECT_EQ(Model<Announcements>().AnnouncementList().size(), 1u);
    EXPECT_TRUE(IsLogged("No announcement is of type \"PARTY\""));
}

TEST_F(FeatureEvents, NullCostsTheEntryThatMakesNoSenseWithoutTheValue) {
    Answer("wheel", R"({"super_wheels":[{"segment":0,"slots":[{"prize_amount":7}],"price":null},
        {"segment":1,"slots":[{"index":0,"prize_amount":null}]},
        {"segment":2,"slots":[{}],"price":[{"price_type":1,"price_amount":null}]},
        {"segment":3,"min_user_chips":null,"slots":[{}],"price":[{"price_type":1,"price_amount":15}]}]})");
    const auto wheels = std::make_shared<FortuneWheelData>();
    EXPECT_EQ(Run<FortuneWheelEvent>(wheels), "ok");
    ASSERT_EQ(wheels->SuperWheels.size(), 4u);
    EXPECT_TRUE(wheels->SuperWheels[1]->Slots.empty());
    EXPECT_TRUE(IsLogged("super_wheels/2 is left out: \"prize_amount\" is null"));
    EXPECT_TRUE(IsLogged("Super wheel 0 is left out: it has no price"));
    EXPECT_TRUE(IsLogged("Super wheel 2 is left out: it has no price"));
    EXPECT_FALSE(IsLogged("Super wheel 3 is left out"));

    const auto state = std::make_shared<FortuneWheelUserData>();
    for (const auto& [start, end, isOpen] : {std::tuple("null", "\"2126-01-01T12:00:00\"", true),
                                             {"\"2125-01-01T12:00:00\"", "\"2126-01-01T12:00:00\"", false},
                                             {"\"2025-01-01T12:00:00\"", "null", false},
                                             {"null", "\"2025-01-01T12:00:00\"", false}}) {
        Answer("wheel/user", std::string(R"({"active_segments":[3],"unclaimed_wheels":[{"id":1,"winning_index":null},
            {"id":2,"winning_index":0}],"super_wheel_start_date":)") +
                                 start + R"(,"super_wheel_end_date":)" + end + "}");
        EXPECT_EQ(Run<FortuneWheelUserEvent>(state), "ok");
        EXPECT_EQ(state->IsSuperWheelActive(), isOpen) << start << " to " << end;
        EXPECT_THAT(state->UnclaimedWheels, ElementsAre(testing::Field(&ClaimableWheel::Id, 2)));
    }
    EXPECT_TRUE(IsLogged("The super wheels are left out"));

    Answer("loyalty/service.php", R"({"user_info":{"bonus":null,"earn_bonus_info":{"chips":9,"bonus":null}},
        "loyalty_info":{"prize_chip_packages":[{"bonus":null,"chips":5},{"bonus":50,"chips":1}]}})");
    EXPECT_EQ(Run<LoyaltyEvent>(), "ok");
    EXPECT_THAT(Model<LoyaltyInfoModel>().LoyaltyPrizes, ElementsAre(LoyaltyPrize{50, 1}));
    EXPECT_FALSE(Model<LoyaltyUserModel>().EarnBonusInfo);
}

TEST_F(FeatureEvents, WhatLacksSomethingFailsWithoutARequest) {
    for (const Maker& make :
         {Of<AdmobVerificationEvent>(RewardedVideoPlace::MainView), Of<DeepLinkDodovEvent>("okey://dodov"),
          Of<DeepLinkDodovEvent>("okey://dodov?code=ABC"), Of<DeepLinkGiftByLinkEvent>("okey://a?token=t"),
          Of<DeepLinkNotificationKeyEvent>("okey://notificationKey")}) {
        Start(make());
        EXPECT_THAT(outcome, HasSubstr("failed"));
    }
    EXPECT_FALSE(IsLogged(">>> HTTP"));
    EXPECT_EQ(credit->PurchaseType(), PurchaseCurrency::None);

    EXPECT_EQ(Run<DeepLinkNotificationKeyEvent>("okey://notificationKey?code=42"), "ok");
    EXPECT_THAT(tracks->events,
                ElementsAre(AnalyticsEvent{
                    .Counter = "MobileNotif", .Kingdom = "click", .Class = "42", .Genus = user->Genus()}));
}

TEST_F(FeatureEvents, AWatchedVideoCountsOnlyForTheBonusThatOfferedIt) {
    DailyBonusData& bonus = Model<DailyBonusData>();
    bonus.IsAdWatched = true;    // left by a claim that failed
    Answer("dailybonus", R"({"token":"t"})");
    Run<DailyBonusEvent>();
    EXPECT_FALSE(bonus.IsAdWatched);

    bonus.IsAdWatched = true;
    EXPECT_EQ(Run<DailyBonusClaimEvent>(), "ok");
    EXPECT_EQ(server.Requests().back().Value("is_ad_watched"), "false");
    EXPECT_FALSE(server.Requests().back().form.contains("ad_token"));
}

TEST_F(FeatureEvents, AClaimedBonusIsntOfferedByAnOlderAnswer) {
    DailyBonusData& bonus = Model<DailyBonusData>();
    Answer("dailybonus", R"({"token":"t"})");
    Start(std::make_shared<DailyBonusEvent>(locator));
    bonus.Claim(5000);
    Await([this] { return !outcome.empty(); });
    EXPECT_THAT(outcome, HasSubstr("failed"));
    EXPECT_FALSE(bonus.Show());
    EXPECT_EQ(Run<DailyBonusEvent>(), "ok");    // the next day
    EXPECT_TRUE(bonus.Show());
}

TEST_F(FeatureEvents, AnAnswerThatIsOutdatedOffersNothing) {
    AdmobModelList& videos = Model<AdmobModelList>();
    Answer("admob_ads.php", R"({"id":"1","remaining":3,"token":"t","prize":2500})");
    Start(std::make_shared<AdmobDataEvent>(locator, RewardedVideoPlace::MainView));
    videos.RemoveAdmobModel();
    Await([this] { return !outcome.empty(); });
    EXPECT_FALSE(videos.GetAdmobModel()) << "it was watched";

    Answer("tapjoy/status", R"({"status":{"chip":1,"ticket":0},"reward":{"chip":5000,"ticket":0}})");
    Start(std::make_shared<TapJoyStatusEvent>(locator));
    user->UserId = "-8";
    Await([this] { return !outcome.empty(); });
    EXPECT_FALSE(offerWall->isChipOpen) << "it was asked for another player";

    Answer("dailybonus", R"({"token":"t"})");
    Start(std::make_shared<DailyBonusEvent>(locator));
    user->UserId = "-9";
    Await([this] { return !outcome.empty(); });
    EXPECT_EQ(Model<DailyBonusData>().Token, "") << "it is another player's";

    Start(std::make_shared<DailyBonusClaimEvent>(locator));
    user->UserId = "-10";
    Await([this] { return !outcome.empty(); });
    EXPECT_TRUE(Model<DailyBonusData>().Show()) << "another player has claimed his own";

    Answer("announcement", R"({"announcements":[{"type":"OCTOBER_29"}]})");
    Start(std::make_shared<AnnouncementEvent>(locator));
    user->UserId = "-11";
    Await([this] { return !outcome.empty(); });
    EXPECT_TRUE(Model<Announcements>().AnnouncementList().empty()) << "its reward is another player's";

    InvitedUsersList& invitees = Model<InvitedUsersList>();
    Answer("invitation", R"({"unclaimed_rewards":[{"uid":"5"},{"uid":"6"}]})");
    ASSERT_EQ(Run<InvitationUnclaimedRewardsEvent>(), "ok");
    Start(std::make_shared<InvitationUnclaimedRewardsEvent>(locator));
    invitees.RemoveInvitedByUid("5");
    Await([this] { return !outcome.empty(); });
    EXPECT_THAT(invitees.InviteeUserModels(), ElementsAre(testing::Field(&InviteeUserModel::Uid, "6")))
        << "the other reward was claimed";
}

TEST_F(FeatureEvents, LoyaltyKeepsItsNewsForThePlayerWhomTheyAreFor) {
    LoyaltyUserModel& member = Model<LoyaltyUserModel>();
    const auto fetch = [this](const std::string& userInfo) {
        Answer("*", R"({"loyalty_info":{"user_types":[{"type":13,"min":1},{"type":13,"min":2}]},"user_info":)" +
                        userInfo + "}");
        return Run<LoyaltyEvent>();
    };
    EXPECT_EQ(
        fetch(
            R"({"type":17,"earn_bonus_info":{"bonus":4},"type_change":true,"type_change_info":{"new_type":17,"old_type":13},
                        "last_month_prize_info":{"chips":9,"date":{"start":"a","finish":"b"}}})"),
        "ok");
    ASSERT_TRUE(member.EarnBonusInfo && member.TypeChangeInfo && member.LastMonthPrizeInfo);
    EXPECT_EQ(member.LoyaltyType, LoyaltyType::Vip);
    EXPECT_EQ(member.TypeChangeInfo->OldType, LoyaltyType::Elite);
    EXPECT_EQ(member.LastMonthPrizeInfo->DateEnd, "b");
    EXPECT_EQ(Model<LoyaltyInfoModel>().UserTypes.at(LoyaltyType::Elite).Threshold, 2);

    const char* noNews =
        R"({"earn_bonus_info":"","type_change":false,"type_change_info":{},"last_month_prize_info":""})";
    EXPECT_EQ(fetch(noNews), "ok");
    EXPECT_TRUE(member.EarnBonusInfo && member.TypeChangeInfo && member.LastMonthPrizeInfo) << "nobody has seen them";
    member.Clear();
    EXPECT_EQ(fetch(noNews), "ok");
    EXPECT_FALSE(member.EarnBonusInfo || member.TypeChangeInfo || member.LastMonthPrizeInfo);

    Answer("*", R"({"loyalty_info":{},"user_info":{"type":17}})");
    Start(std::make_shared<LoyaltyEvent>(locator));
    user->UserId = "-8";
    Await([this] { return !outcome.empty(); });
    EXPECT_EQ(member.LoyaltyType, LoyaltyType::Plus) << "it was asked for another player";
}

TEST_F(FeatureEvents, UnknownPartnersAndAnnouncementsAreSkipped) {
    Answer("*",
           R"({"partners":[{"partner":"Other"},{"partner":"DODOV","target_url":"a"},{"partner":"1","target_url":"b"}],
                    "announcements":[{"type":"OTHER"},null,{"type":"OCTOBER_29"}]})");
    EXPECT_EQ(Run<PartnerCheckEvent>(), "ok");
    ASSERT_EQ(partners->list.size(), 2u);
    EXPECT_EQ(partners->GetPartner(PartnerType::Vidozove).value().TargetUrl, "b");
    EXPECT_EQ(Run<AnnouncementEvent>(), "ok");
    EXPECT_EQ(Model<Announcements>().AnnouncementList().size(), 1u);
}

TEST_F(FeatureEvents, AFeedbackHasOneOutcomeAndStaysForAnotherTry) {
    FeedbackModel& feedback = Model<FeedbackModel>();
    feedback = {"a@b.c", "It broke", engine::ToBytes("picture"), "menu"};
    const auto event = std::make_shared<FeedbackEvent>(locator, /*isAuthenticated=*/false, /*skipLoading=*/false);
    Answer("feedback", R"({"status":0})");
    EXPECT_EQ(RunToEnd(event), "failed: connection_lost_message");
    EXPECT_TRUE(feedback.Message == "It broke" && feedback.ScreenShotBytes);    // for another try

    Answer("feedback", R"({"status":1,"log_upload_url":")" + server.Address() +
                           R"(/up/log","screenshot_upload_url":")" + server.Address() + R"(/up/picture"})");
    Answer("up/*", "false");
    Start(event);
    EXPECT_TRUE(overlay->isShown);
    Await([&] { return event.use_count() == 1; });    // both uploads have let go of it
    EXPECT_EQ(outcome, "failed: upload file failed.");
    EXPECT_EQ(server.Requests("up/*").size(), 6u);
    EXPECT_EQ(server.Requests("feedback").back().Value("uid"), "-1");
    EXPECT_FALSE(overlay->isShown);

    server.Fail("up/*", WebFault::Empty());
    server.Fail("up/log", WebFault::Status(500).Times(2));
    EXPECT_EQ(RunToEnd(event), "ok");
    EXPECT_EQ(server.Requests("up/picture").back().body, "picture");
    EXPECT_EQ(server.Requests("up/picture").back().Header("content-type"), "image/jpeg");
    EXPECT_THAT(server.Requests("up/log").back().body, testing::StartsWith("\n\nDevice Name: "));
    EXPECT_THAT(server.Requests("up/log").back().body, HasSubstr("\nIt broke\n\n\n"));
    EXPECT_TRUE(feedback.Message.empty() && !feedback.ScreenShotBytes && !overlay->isShown);
}

}    // namespace
}    // namespace tests
