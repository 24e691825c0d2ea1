#include "engine/storage/preferences.h"
#include "tests/ads/engine/manager_fixture.h"

namespace tests {
namespace {

using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

// The bad starts raise their complaints through OnSDKInitialized, the same event that reports
// success, so a listener has to read the message. The expected texts are matched to the letter,
// odd wording included.
TEST_F(AdsManagerTest, RejectsAStartWithBadParametersAndCreatesNoAdBeforeAGoodOne) {
    subscriptions.Add(manager->OnSDKInitialized, [this](AdsRunner::SDK name, const std::string& message) {
        events.push_back(engine::EnumName(name) + " " + message);
    });
    calls.clear();
    manager->InitializeSDKWithPeloraContext(0, "app", /*context=*/nullptr, "1.0");
    manager->InitializeSDKWithPeloraContext(-1, "", /*context=*/nullptr, "");
    // After two refused starts these requests must not reach the SDK, neither at once nor as a
    // queue that a later start would empty into `calls`.
    manager->PrecacheRewardedAd("A");
    manager->PrecacheInterstitialAd("A");
    manager->PrecachePrestitialAd("A");
    manager->ShowDAP("A", "Main");
    manager->LoadCustomContentLoader("A");
    manager->Pause();
    EXPECT_THAT(calls, IsEmpty());
    EXPECT_FALSE(manager->IsInitialized());

    // A null context doesn't stop the start: the SDK still gets a user context object, with the
    // engine's version as a targeting parameter.
    manager->InitializeSDKWithPeloraContext(3, "app", /*context=*/nullptr, "1.0");
    EXPECT_THAT(calls, Contains("addCustomTargetingParameterToUserContext(object, client.engineVersion, 11.2.1)"));
    Step(FrameTime);
    // The first colon alone splits the payload, so the message is "a:b", and the name "Admob" is
    // reported as `unknown`. The next payload has no colon and raises nothing.
    Receive("OnMediatorSdkInitializationFinished", "Admob:a:b");
    Receive("OnMediatorSdkInitializationFinished", "admob");
    EXPECT_TRUE(manager->IsInitialized());
    EXPECT_THAT(events, ElementsAre("unknown Inot valid clientId: 0",
                                    "unknown Empty appID Empty appVersion and inot valid clientId: -1", "gam ready",
                                    "unknown a:b"));
}

TEST_F(AdsManagerTest, ThereIsOneManagerAndOneReceiverHoweverOftenItStarts) {
    const engine::Ref<Node> second = Node::Make("Second");
    // The second manager gives way to the first and takes its node along; StartSdk steps the frame
    // after which `second` tests false.
    second->Add<PeloraManager>();
    StartSdk();
    manager->CreateRewardedAd("Old");
    manager->CreateBannerAd("Banner");
    int reports = 0;
    // Hooked up after the first start, so the one report counted below is that of the second.
    subscriptions.Add(manager->OnSDKInitialized, [&](AdsRunner::SDK, const std::string&) { ++reports; });
    // Starting again drops the rewarded ad but keeps the banner.
    StartSdk();
    EXPECT_FALSE(second);
    EXPECT_TRUE(PeloraManager::Instance() == manager);
    EXPECT_EQ(FindAll("VantorMobileAdsObject").size(), 1u);
    EXPECT_EQ(reports, 1);
    EXPECT_FALSE(manager->IsRewardedAdExists("Old"));
    EXPECT_TRUE(manager->IsBannerAdExists("Banner"));

    manager->Pause();
    EXPECT_TRUE(manager->IsPaused());
    manager->Resume();
    EXPECT_FALSE(manager->IsPaused());
    // Disposal is final: the start after it reports nothing, and the manager reads as paused
    // though it was resumed just before.
    manager->Dispose();
    StartSdk();
    EXPECT_TRUE(manager->IsPaused());
    EXPECT_FALSE(manager->IsStarted());
    EXPECT_EQ(reports, 1);
}

TEST_F(AdsManagerTest, PassesOnTrackCallsAndKeepsTheLastRevenueOfEachKind) {
    StartSdk();
    subscriptions.Add(manager->OnMakeTrackCall,
                      [this](const TrackContext& call) { events.push_back(call.ToString()); });
    subscriptions.Add(manager->OnDidTrackImpressionData, [this](const AdImpressionData& data) {
        events.push_back(data.GetAdImpressionDetails()->impressionId);
    });
    // Both details are strings that hold JSON of their own, hence the escaped quotes inside the
    // payload.
    const auto impression = [this](const std::string& id, const std::string& slotType) {
        Receive("OnDidTrackImpressionData",
                R"({"impressionDetails":"{\"impressionId\":\")" + id + R"(\",\"slotType\":\")" + slotType +
                    R"(\"}","revenueDetails":"{\"revenue\":0.5,\"currencyType\":\"USD\"}"})");
    };
    // Eight fields split by colons: the empty third one stays as an empty phylum, and the last
    // takes the rest, "x:y". With three fields, as in the next payload, the call is dropped.
    Receive("OnMakeTrackCall", "a:b::d:e:f:7:x:y");
    Receive("OnMakeTrackCall", "a:b:c");
    impression("i1", "BANNER");
    impression("i2", "video");
    impression("i3", "1");
    // In turn: no text, an array, a report without revenue, and details that aren't valid JSON.
    // None raises an event or replaces the stored revenue.
    for (const char* broken :
         {"", "[]", R"({"impressionDetails":"{}"})", R"({"impressionDetails":"{","revenueDetails":"{}"})"})
        Receive("OnDidTrackImpressionData", broken);
    EXPECT_THAT(events, ElementsAre("counter:a kingdom:b phylum: class:d family:e genus:f value:7 milestone:x:y", "i1",
                                    "i2", "i3"));
    // One entry for each kind: i3 with slot type "1" counts as a banner, like i1 with "BANNER",
    // and has replaced it. i2 went to the full-screen entry.
    EXPECT_EQ(engine::preferences.GetText("bannerRevenueData"),
              R"({"i3":"{\"revenue\":0.5,\"currencyType\":\"USD\"}"})");
    EXPECT_THAT(engine::preferences.GetText("fullScreenRevenueData"), HasSubstr("i2"));
}

TEST_F(AdsManagerTest, ACreditIsAcknowledgedWhenItsAnswerIsFinal) {
    StartSdk();
    subscriptions.Add(manager->OnCreditValidationSuccess, [this](const CreditSuccessEventArgs& credit) {
        events.push_back(credit.SlotName + " " + credit.SurfaceName + " " + credit.RewardType);
    });
    subscriptions.Add(manager->OnCreditValidationFailure, [this](const CreditFailureEventArgs& credit) {
        events.push_back(credit.SlotName + " " + credit.ErrorCode + credit.ErrorMessage);
    });
    // Each failure raises the same event text, so the acknowledgement alone tells a final refusal,
    // such as a credit claimed before, from one that may yet turn out well, such as a platform
    // that is down.
    const struct {
        const char* name;
        std::optional<std::string> error;
        std::string earlierAnswer, event;
        bool isAcknowledged;
    } cases[] = {
        {"valid", {}, "", "Slot Main coins", true},
        {"claimed before", "40964", "", "Slot Validation Error", true},
        {"platform down", "500", "", "Slot Validation Error", false},
        {"no reward", {}, R"({"impressionId":"i"})", "Slot Validation Error", false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        calls.clear();
        events.clear();
        sdk.script.validationError = each.error;
        // Sent without a frame, so that the earlier answer on the next line can arrive ahead of
        // the SDK's own. Without a reward in it, that answer settles the credit as a failure, and
        // the SDK's good one comes too late.
        sdk.Send("OnCreditAvailable", R"({"impressionId":"i","slotName":"Slot","surfaceName":"Main"})");
        Receive("OnValidationSuccess", each.earlierAnswer);
        Step(FrameTime);
        // A further answer to a settled credit must neither raise a second event nor acknowledge
        // it twice.
        Receive("OnValidationSuccess", R"({"impressionId":"i","reward":{"type":"again"}})");
        EXPECT_THAT(events, ElementsAre(each.event));
        EXPECT_EQ(std::ranges::count(calls, "notifyCreditProcessed(i)"), each.isAcknowledged ? 1 : 0);
    }

    calls.clear();
    // Broken JSON, a null and an empty impression id, each tried with all three messages, lead to
    // no call to the SDK.
    for (const char* broken : {"{", "null", R"({"impressionId":""})"})
        for (const char* message : {"OnCreditAvailable", "OnValidationSuccess", "OnValidationFailure"})
            Receive(message, broken);
    EXPECT_THAT(calls, IsEmpty());
}

TEST_F(AdsManagerTest, ABannerGoesWhereTheScreenAndItsDensitySay) {
    using enum BannerRectangle::BannerPosition;
    // The numbers are x, y, width and height on the screen, then the ad's own size. For "phone"
    // the scale is 3: 320 x 50 becomes 960 x 150, x is (1080 - 960) / 2 = 60 and y is 2340 - 150 =
    // 2190. "narrow" cuts the width to the screen's 720 but keeps the height. Without a density,
    // 728 x 90 is scaled by 0.75, and 67.5 is cut to 67.
    const struct {
        const char* name;
        int width, height;
        float dpi;
        BannerRectangle::BannerPosition position;
        bool usesSafeArea;
        const char* numbers;
    } cases[] = {
        {"phone", 1080, 2340, 420, Bottom, false, "60, 2190, 960, 150, 320, 50"},
        {"middle", 1080, 2340, 420, Middle, false, "60, 1095, 960, 150, 320, 50"},
        {"below the notch", 1080, 2340, 420, Top, true, "60, 100, 960, 150, 320, 50"},
        {"narrow", 720, 1280, 420, Top, false, "0, 0, 720, 150, 320, 50"},
        {"unknown density", 1280, 720, 0, Bottom, false, "367, 653, 546, 67, 728, 90"},
    };
    manager->CreateBannerAd("Banner");
    for (const auto& each : cases) {
        // The inset of 100 is there in each case, but just the one that uses the safe area moves
        // down by it; "narrow" is at the top too and stays at 0.
        Resize(each.width, each.height, {.top = 100});
        engine::screen.dpi = each.dpi;
        BannerRectangle rectangle;
        rectangle.CalculateDimensions(each.position, each.usesSafeArea);
        manager->SetBannerPosition("Banner", &rectangle);
        manager->ShowBannerAd("Banner");
        EXPECT_EQ(calls.back(), std::string("showBannerAd(object, object, ") + each.numbers + ")") << each.name;
    }
}

}    // namespace
}    // namespace tests
