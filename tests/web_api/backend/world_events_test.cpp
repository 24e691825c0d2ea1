#include "shell/utils/Util.h"
#include "standin/world.h"
#include "store/models/FortuneWheelData.h"
#include "tests/web_api/backend/all_events.h"
#include "tests/web_api/backend/backend_fixture.h"
#include "web_api/requests/AccountRequests.h"
#include "web_api/responses/WebLoginResponse.h"

namespace tests {
namespace {

// A guest who has signed in at the stand-in backend, which checks every signature and token and keeps his account.
class EventsInTheWorld : public BackendTest {
protected:
    EventsInTheWorld() {
        for (const auto& [name, value] : world.Deployment()) Deploy(name, value);
        SignIn("first phone");
    }

    void SignIn(const std::string& deviceId) {
        login.reset();
        web->SendRequest<WebLoginResponse>(
            std::make_shared<WebLoginRequest>(WebLoginData{.DeviceId = deviceId}),
            [this](const WebLoginResponse& answer) { login = answer; }, [this](const WebError&) { login.emplace(); });
        Await([this] { return login.has_value(); });
        web->SetWebToken(login->WebToken);
        user->UserId = std::to_string(login->UserInfo.Uid);
    }
    standin::Account Account() const { return world.AccountOf(login->UserInfo.Uid); }

    // The chips that a claim brings. It must succeed, and mark chips as awaited.
    template <class Event, class... Arguments> std::int64_t Claim(const Arguments&... arguments) {
        const std::int64_t before = Account().chips;
        credit->Clear();
        EXPECT_EQ(Run<Event>(arguments...), "ok");
        EXPECT_EQ(credit->PurchaseType(), PurchaseCurrency::Chip);
        return Account().chips - before;
    }

    void TearDown() override {
        for (const std::string& secret : world.Secrets()) EXPECT_FALSE(IsLogged(secret)) << secret;
    }

    static standin::WorldOptions Options() {
        standin::WorldOptions options = standin::WorldOptions::Calm();
        options.backend = {.interstitials = standin::Interstitials(), .announcesWelcome = true};
        return options;
    }

    standin::World world{Options()};
    std::optional<WebLoginResponse> login;
};

TEST_F(EventsInTheWorld, TheLoginAndWhatFollowsItFillTheModels) {
    ASSERT_TRUE(login->Status && login->GameServers);
    EXPECT_THAT(login->GameServers->Port, ElementsAre(world.Game().Port()));
    EXPECT_EQ(login->VantorInfo.Kesh, Account().kesh);
    EXPECT_FALSE(login->HashCode.empty() || login->VantorInfo.KeshToken.empty());

    const auto top = std::make_shared<LeaderboardCategory>(), daily = std::make_shared<LeaderboardCategory>();
    const ProductsData& products = Model<ProductsData>();
    const LoyaltyInfoModel& club = Model<LoyaltyInfoModel>();
    Model<CurrentRoomModel>().Id = 2;
    world.ChangeBackend([](standin::BackendOptions& options) { options.campaigns.chipOffer = true; });
    world.RewardOffer(login->UserInfo.Uid, standin::Currency::Diamonds, 3);
    const std::tuple<const char*, Maker, std::function<bool()>> cases[] = {
        {"npe/mobile_products.php", Of<FetchProductsEvent>(),
         [&] {
             return products.Filled() && !products.Diamonds.empty() && Model<AutoCampaignModel>().IsCampaignActive();
         }},
        {"fraud_check.php", Of<FraudCheckEvent>(), [&] { return !popups->last; }},
        {"payment_info.php", Of<PaymentInfoEvent>(true),
         [&] { return Model<PaymentInfoModel>().Uid == user->UserId && Model<PaymentInfoModel>().LifeTime() == 0; }},
        {"npe/campaign_status.php", Of<CampaignStatusEvent>("CHIP_OFFER"),
         [&] { return Model<ChipOfferCampaignModel>().Threshold > 0; }},
        {"loyalty/service.php", Of<LoyaltyEvent>(),
         [&] {
             return club.UserTypes.size() == 3 && club.LoyaltyPrizes.size() == 6 &&
                    !club.LoyaltyBonuses.at(LoyaltyType::Vip).BonusPairs.empty();
         }},
        {"ad/interstitial", Of<InterstitialAdEvent>(),
         [&] {
             return interstitials->placements.size() == 1 && interstitials->placements[0].Config.DisplayLimit == 3;
         }},
        {"tapjoy/status", Of<TapJoyStatusEvent>(), [&] { return offerWall->isChipOpen && offerWall->diamonds == 3; }},
        {"top25Chips.php", Of<LeaderboardEvent>(top), [&] { return top->Players.at(0).Rank == 1; }},
        {"top25Chips.php", Of<LeaderboardDailyEvent>(daily),
         [&] { return !daily->Players.empty() && world.Backend().Requests().back().Value("room") == "2"; }},
        {"profileReport.php", Of<ReportEvent>(ReportData{user->UserId, "-1", 2, "Rude", "Hi"}),
         [&] { return !overlay->isShown; }}};
    for (const auto& [path, make, holds] : cases) {
        world.Backend().ForgetRequests();
        EXPECT_EQ(RunToEnd(make()), "ok") << path;
        EXPECT_EQ(world.Backend().Requests(path).size(), 1u) << path;
        EXPECT_TRUE(holds()) << path;
    }
}

TEST_F(EventsInTheWorld, ARoomsBoardIsDroppedOnceThePlayerIsInAnother) {
    const auto board = std::make_shared<LeaderboardCategory>();
    Model<CurrentRoomModel>().Id = 2;
    Start(std::make_shared<LeaderboardDailyEvent>(locator, board));
    Model<CurrentRoomModel>().Id = 3;
    Await([this] { return !outcome.empty(); });
    EXPECT_NE(outcome, "ok");
    EXPECT_TRUE(board->Players.empty());
}

TEST_F(EventsInTheWorld, BonusesAndVideosPayOnce) {
    DailyBonusData& bonus = Model<DailyBonusData>();
    ASSERT_EQ(Run<DailyBonusEvent>(), "ok");
    ASSERT_TRUE(bonus.Ad);
    std::int64_t announced = 0;
    const auto onClaimed = bonus.OnClaimed.Subscribe([&](std::int64_t chips) { announced = chips; });
    bonus.IsAdWatched = true;
    EXPECT_EQ(Claim<DailyBonusClaimEvent>(), bonus.TotalBonus + bonus.Ad->Prize);
    EXPECT_EQ(announced, bonus.TotalBonus + bonus.Ad->Prize);
    EXPECT_FALSE(bonus.Show() || bonus.IsAdWatched);
    EXPECT_EQ(Run<DailyBonusClaimEvent>(), "failed: OnDailyBonusClaimFail");

    AdmobModelList& videos = Model<AdmobModelList>();
    ASSERT_EQ(Run<AdmobDataEvent>(RewardedVideoPlace::MainView), "ok");
    const auto grant = videos.GetAdmobModel();
    ASSERT_TRUE(grant);
    EXPECT_EQ(Claim<AdmobVerificationEvent>(RewardedVideoPlace::MainView), grant->Reward);
    EXPECT_EQ(videos.LastVerifiedModel, grant);
    world.ChangeBackend([](standin::BackendOptions& options) { options.videos.perDay = 1; });
    EXPECT_EQ(Run<AdmobDataEvent>(RewardedVideoPlace::MainView), "ok");
    EXPECT_FALSE(videos.GetAdmobModel());

    ASSERT_EQ(Run<AnnouncementEvent>(), "ok");
    const auto gift =
        std::dynamic_pointer_cast<BonusAnnouncementModel>(Model<Announcements>().AnnouncementList().at(0));
    EXPECT_EQ(Claim<ClaimBonusEvent>(gift->EventId, gift->Token), gift->RewardAmount);
    EXPECT_EQ(gameServer->commands.size(), 1u) << "it asks for the balance";
}

TEST_F(EventsInTheWorld, AWheelPaysTheSlotThatTheBackendDrew) {
    const auto wheels = std::make_shared<FortuneWheelData>();
    const auto state = std::make_shared<FortuneWheelUserData>();
    ASSERT_EQ(Run<FortuneWheelEvent>(wheels), "ok");
    ASSERT_EQ(Run<FortuneWheelUserEvent>(state), "ok");
    EXPECT_EQ(state->Checksum, wheels->Checksum);
    ASSERT_TRUE(state->IsSuperWheelActive() && state->AdData);

    const std::int64_t diamonds = Account().diamonds;
    const Wheel& wheel = *wheels->SuperWheels.at(0);
    EXPECT_EQ(Run<FortuneWheelPurchaseEvent>(WheelType::Super, wheel.Segment, PriceType::Gem), "ok");
    EXPECT_THAT(wheel.Prices,
                testing::Contains(Price{PriceType::Gem, static_cast<float>(diamonds - Account().diamonds)}));
    EXPECT_EQ(Run<FortuneWheelPurchaseEvent>(WheelType::Free, 0, state->AdData->Token, state->AdData->Timestamp), "ok");
    Run<FortuneWheelUserEvent>(state);
    ASSERT_EQ(state->UnclaimedWheels.size(), 2u);
    const ClaimableWheel spin = state->UnclaimedWheels[0];
    EXPECT_EQ(spin.Type, WheelType::Super);
    EXPECT_EQ(Claim<FortuneWheelClaimEvent>(spin.Id, spin.IsDoublePrize),
              wheel.Slots.at(spin.WinningIndex).PrizeAmount);
    EXPECT_EQ(Run<FortuneWheelClaimEvent>(spin.Id, spin.IsDoublePrize), "failed: OnWheelClaimFail: already_claimed");
}

TEST_F(EventsInTheWorld, CodesGiftLinksAndInvitationsBringTheirChips) {
    ASSERT_EQ(Run<PartnerCheckEvent>(), "ok");
    EXPECT_EQ(Claim<PartnerTicketEvent>(partners->GetPartner(PartnerType::Vidozove).value().TargetUrl, "KEYIF"),
              10'000);
    EXPECT_EQ(Run<DeepLinkDodovEvent>("okey://dodov?code=OKEY2026"), "ok");
    EXPECT_EQ(world.Backend().Requests().back().Value("type"), "dodov_dovevadode");
    EXPECT_THAT(popups->last->Message, HasSubstr("20000"));

    const std::string giftLink = "okey://gift_by_link?eventId=practice&token=practice-token";
    EXPECT_EQ(Claim<DeepLinkGiftByLinkEvent>(giftLink), 10'000);
    EXPECT_EQ(popups->last->Message, "Congratulations, you won 10,000 chips!");
    popups->last->RightButton->ButtonAction();
    EXPECT_EQ(Run<DeepLinkGiftByLinkEvent>(giftLink), "ok");
    EXPECT_EQ(popups->last->Message, "You've already collected this gift.");
    popups->last->RightButton->ButtonAction();
    world.Backend().Fail("gift/chip/collect", standin::WebFault::Body(R"({"status":1,"won":4})"));
    EXPECT_EQ(Run<DeepLinkGiftByLinkEvent>(giftLink), "ok");
    EXPECT_EQ(popups->last->Message, Util::Localized("generic_error")) << "an outcome that nobody has heard of";
    popups->last->RightButton->ButtonAction();
    world.Backend().Mend();
    EXPECT_EQ(gameServer->commands.size(), 1u) << "only the gift that was won asks for the balance";

    const std::string invitation = "okey://invitation_by_link?deep_link_sub1=" + std::to_string(login->VantorInfo.Kesh);
    SignIn("second phone");
    const std::string invitee = user->UserId;
    EXPECT_EQ(Run<DeeplinkInviteByLinkEvent>(invitation), "ok");
    EXPECT_THAT(popups->last->Message, HasSubstr("10,000"));
    SignIn("first phone");
    EXPECT_EQ(Run<InvitationUnclaimedRewardsEvent>(), "ok");
    EXPECT_EQ(Model<InvitedUsersList>().InviteeUserModels().at(0).Uid, invitee);
    EXPECT_EQ(Claim<InvitationClaimEvent>(invitee), 25'000);
    EXPECT_TRUE(Model<InvitedUsersList>().InviteeUserModels().empty());
}

TEST_F(EventsInTheWorld, AFeedbackArrivesWithItsLogAndScreenshot) {
    FeedbackModel& feedback = Model<FeedbackModel>();
    feedback = {"a@b.c", "It broke", engine::ToBytes("picture"), "menu"};
    EXPECT_EQ(Run<FeedbackEvent>(/*isAuthenticated=*/true, /*skipLoading=*/false), "ok");
    EXPECT_EQ(world.Backend().Requests("feedback").at(0).Value("uid"), user->UserId);
    EXPECT_THAT(world.Backend().Requests("uploads/log").at(0).body, HasSubstr("It broke"));
    EXPECT_EQ(world.Backend().Requests("uploads/screenshot").at(0).body, "picture");
}

}    // namespace
}    // namespace tests
