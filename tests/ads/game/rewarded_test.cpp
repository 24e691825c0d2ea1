/*
 * Runs the game's ad service against a scripted SDK, from the login that starts it to the reward
 * for a watched video. The fixture records the calls that reach the SDK in calls and the outcomes
 * told to the game in statuses, as a place followed by what happened there. Tests bend the SDK
 * through its script or send its messages by hand, then let game time pass with Wait. Much depends
 * on timing, since slots load, retry and give up on timers. The table at the end runs one video
 * for the wheel through a list of SDK faults.
 */
#include "core_runtime/net/NetStatusBase.h"
#include "engine/base/text.h"
#include "engine/device/application.h"
#include "engine/storage/files.h"
#include "server_link/models/BuildInfo.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/prefs/IPrefs.h"
#include "tests/ads/game/ads_fixture.h"
#include "web_api/kit/IVantorPackageProvider.h"

namespace tests {
namespace {

using standin::AdsScript;
using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::Not;

constexpr const char* CloseAd = "PracticeAd/SafeArea/Close";

TEST_F(GameAdsTest, TheLoginStartsTheSdkOnceAndTheSlotsInTheirOrder) {
    SignIn();
    const std::string version = BuildInfo::Version();
    // The order is part of the check: player, token and targeting are set before start(), so the
    // SDK knows them when it begins.
    EXPECT_THAT(calls, testing::ElementsAreArray(
                           Lines{"<init>()",
                                 "<init>(object, none, none)",
                                 "<init>()",
                                 "setDevelopmentModeEnabled(false)",
                                 "setEnvironment(production)",
                                 "<init>()",
                                 "setPlayerId(42)",
                                 "setUserAuthInfo(, 42, secret-token)",
                                 "<init>()",
                                 "addAttribute(name, Tessaro)",
                                 "addAttribute(version, " + version + ")",
                                 "addAttribute(engine_version, 1.0)",
                                 "<init>(object, none, object)",
                                 "setDevelopmentModeEnabled(false)",
                                 "setContinueLoadingEnabled(false)",
                                 "setNetworksTestModeEnabled(false)",
                                 "setEnvironment(production)",
                                 "setDefaultMediator(gam)",
                                 "addCustomTargetingParameterToUserContext(object, client.engineVersion, 11.2.1)",
                                 "getSharedInstance(5004584)",
                                 "start(object, object, object, 5004584, 3, object, 1.0, " + version + ")",
                                 "version()"}));
    // Forgets the start, so that the lists below hold only what the timers do afterwards.
    calls.clear();
    Wait(1.5);
    // The interstitial loads first and alone. The two rewarded slots follow within the next
    // second, so the loads don't all fall together.
    EXPECT_THAT(calls, ElementsAre("isPaused()", "createInterstitialAd(object, MOB_KOVELA_OKEY_I12)",
                                   "precacheInterstitialAd(object)"));
    Wait(1);
    EXPECT_EQ(CountCalls("precacheRewardedAd"), 2);
    EXPECT_EQ(CountCalls("didSurface(object, none)"), 2);
    EXPECT_EQ(CountCalls("destroyPrestitialAd"), 1) << "there is none unless it is asked for";

    calls.clear();
    SignIn("43", "other-token");
    // Another player only replaces the id and the token. A second start() would show up here as
    // further calls.
    EXPECT_THAT(calls, ElementsAre("setPlayerId(43)", "setUserAuthInfo(, 43, other-token)"));
}

TEST_F(GameAdsTest, TheTokenIsNeitherStoredNorLoggedInTheClear) {
    SignInAndLoad();
    EXPECT_THAT(Log(), HasSubstr("PlayerId: 42"));
    EXPECT_THAT(Log(), Not(HasSubstr(Token)));
    EXPECT_THAT(engine::files::ReadText(engine::files::DataDirectory() + "/playerData.dot"), Not(HasSubstr(Token)));
    // After the restart the token has to come from storage, which shows that it can be read back
    // although the file doesn't contain it as it is.
    Restart();
    EXPECT_EQ(Get<IPeloraService>()->GetKeshTokenPref(LoginType::Guest), Token);
    EXPECT_EQ(Get<IPeloraService>()->GetKeshTokenPref(LoginType::Apple), "");
    // A value stored without any encoding is handed back unchanged and is not rejected or garbled.
    Get<IPrefs>()->SetString("Apple_KeshTokenPrefKey", "plain");
    EXPECT_EQ(Get<IPeloraService>()->GetKeshTokenPref(LoginType::Apple), "plain");
}

TEST_F(GameAdsTest, WithoutAnSdkNoAdIsOffered) {
    sdk.reset();
    SignInAndLoad();
    // Initialisation must not stay in progress either, or whoever waits for its end would wait for
    // good.
    EXPECT_FALSE(HasVideo() || Get<IPeloraService>()->ShowInterstitial() || Get<IPeloraService>()->IsInitInProgress());
}

TEST_F(GameAdsTest, APracticeAdRewardsOnlyWhenItIsWatchedToItsEnd) {
    struct Offer : IAdRewardListener {
        // The value turns up again as the 2500 at the end of the ad_watch_details event below.
        std::int64_t GetRewardValue() const override { return 2500; }
    };
    const auto offer = std::make_shared<Offer>();
    SignInAndLoad();
    Get<IRewardedAdService>()->ShowRewardedAd(RewardedVideoPlace::MainView, offer);
    EXPECT_TRUE(IsCovered());
    Wait(1.5);
    EXPECT_EQ(TextOf("Plate/Time"), "Ödüle 4 sn");
    EXPECT_TRUE(engine::application.IsPaused());
    Press(CloseAd);
    // Closing early gives OnClose and then Cancelled. The exchange empties the list, so the second
    // video is checked by itself.
    EXPECT_THAT(std::exchange(statuses, {}), ElementsAre("MainView Playing", "MainView OnClose", "MainView Cancelled"));

    // Called only to take out the events of the first video. The list below then begins with
    // DailyBonus.
    Counted("rewarded");
    Get<IRewardedAdService>()->ShowRewardedAd(RewardedVideoPlace::DailyBonus, offer);
    Wait(standin::PracticeAd::Seconds + 1);
    EXPECT_EQ(TextOf("Plate/Time"), "Ödül hazır");
    Press(CloseAd);
    EXPECT_THAT(statuses, ElementsAre("DailyBonus Playing", "DailyBonus OnClose", "DailyBonus Rewarded"));
    EXPECT_FALSE(Find("PracticeAd") || IsCovered() || engine::application.IsPaused());
    // The last two entries are the request for the next video: the slot loads again as soon as its
    // ad is used up.
    EXPECT_THAT(Counted("rewarded"),
                ElementsAre("ad_monetization/rewarded/ad_start/DailyBonus/:MOB_KOVELA_OKEY_RWD=99",
                            "ad_monetization/rewarded/ad_watch_details/DailyBonus/USD:-1:0.0125=2500",
                            "ad_monetization/rewarded/ad_close_button/DailyBonus/practice:MOB_KOVELA_OKEY_RWD=99",
                            "ad_monetization/rewarded/ad_watch_complete/DailyBonus/practice:MOB_KOVELA_OKEY_RWD=99",
                            "ad_monetization/rewarded/ad_request/mainad/:MOB_KOVELA_OKEY_RWD=99",
                            "ad_monetization/rewarded/ad_request_success/mainad/:MOB_KOVELA_OKEY_RWD=99"));
    // The revenue must be logged once for the video, because a second line would count the same
    // money twice.
    EXPECT_EQ(CountInLog("F:USD:-1:0.0125, G:gam:practice:MOB_KOVELA_OKEY_RWD:daily_bonus,"), 1);
}

TEST_F(GameAdsTest, TwoFailedLoadsStopASlotUntilTheGameComesBack) {
    sdk->script.failedLoads = 100;
    SignInAndLoad();
    Wait(8.5);
    // One try for each of the two rewarded slots. The second try comes between 8.5 and 9.5 s and
    // makes four, after which both slots stop.
    EXPECT_EQ(CountCalls("precacheRewardedAd"), 2);
    Wait(1);
    EXPECT_EQ(CountCalls("precacheRewardedAd"), 4);
    // Loads would succeed from here on, so 40 s without a video show that the slots have really
    // stopped asking.
    sdk->script.failedLoads = 0;
    Wait(40);
    EXPECT_FALSE(HasVideo());

    const auto leaveAndComeBack = [this] {
        engine::application.SetPaused(true);
        engine::application.SetPaused(false);
        Wait(0.2);
    };
    leaveAndComeBack();
    EXPECT_TRUE(HasVideo());
    // An expired ad isn't offered any more, and coming back to the game replaces it as it does a
    // failed one.
    sdk->ExpireAds();
    EXPECT_FALSE(HasVideo());
    leaveAndComeBack();
    EXPECT_TRUE(HasVideo());
}

TEST_F(GameAdsTest, AVideoAskedForOfflineFailsAfterTheCall) {
    SignInAndLoad();
    Get<IVantorPackageProvider>()->NetStatus()->SetIsOnline(false);
    Get<IRewardedAdService>()->ShowRewardedAd(RewardedVideoPlace::FortuneWheel, /*listener=*/nullptr);
    // Nothing may be reported from inside the call, so a caller can finish its own setup before it
    // hears of the failure.
    EXPECT_THAT(statuses, IsEmpty());
    Wait(0.2);
    EXPECT_THAT(statuses, ElementsAre("FortuneWheel Failed"));
    EXPECT_FALSE(IsCovered() || Find("PracticeAd"));
}

TEST_F(GameAdsTest, ASilentSlotIsGivenUpAfterAMinuteAndTheOtherServesMeanwhile) {
    sdk->script = {.mode = AdsScript::Mode::InstantReward, .ignoredShows = 2};
    SignInAndLoad();
    // The hash identifies the ad object in a slot, so a changed hash means that the slot was given
    // up and filled anew.
    const std::string silent = sdk->HashOf(PeloraService::REWARDED_SLOT);
    const auto show = [this](RewardedVideoPlace place) {
        Get<IRewardedAdService>()->ShowRewardedAd(place, /*listener=*/nullptr);
        // Longer than the 7.5 s within which an unanswered show must have released the screen.
        Wait(8);
        return engine::Join(std::exchange(statuses, {}), ", ");
    };
    EXPECT_EQ(show(RewardedVideoPlace::FortuneWheel), "FortuneWheel Failed");
    sdk->script.ignoredShows = 0;
    EXPECT_EQ(show(RewardedVideoPlace::DailyBonus), "DailyBonus Playing, DailyBonus OnClose, DailyBonus Rewarded");
    // The silent show began at 0 s. Two rounds of 8 s and these 43 s make 59 s, and the slot still
    // holds the old ad. Five more make 64 s, which is past the minute.
    Wait(43);
    EXPECT_EQ(sdk->HashOf(PeloraService::REWARDED_SLOT), silent);
    EXPECT_THAT(statuses, IsEmpty());
    Wait(5);
    EXPECT_THAT(statuses, ElementsAre("None Failed")) << "nobody waits for it any more";
    EXPECT_THAT(TakeErrors(), testing::SizeIs(1));
    EXPECT_NE(sdk->HashOf(PeloraService::REWARDED_SLOT), silent);
}

TEST_F(GameAdsTest, AnAdThatHasntComeIsWithdrawnWhenThePlayerLeaves) {
    const std::function<void()> shows[] = {
        [this] { Get<IRewardedAdService>()->ShowRewardedAd(RewardedVideoPlace::MainView, /*listener=*/nullptr); },
        [this] { EXPECT_TRUE(Get<IPeloraService>()->ShowInterstitial()); },
    };
    SignInAndLoad();
    // Read before the loop, because the slot gets another ad later and the messages at the end
    // need the hash of the first one.
    const std::string video = sdk->HashOf(PeloraService::REWARDED_SLOT);
    for (const auto& show : shows) {
        // Holds for one show only: the second show of a round is on the screen within half a
        // second. It is therefore set again for each round.
        sdk->script.lateShow = 20;
        show();
        Wait(8);
        Get<ITransitionManager>()->Switch(ContextInitializerType::Login);
        // With the 8 s before the switch this makes 21 s, so the ad due at 20 s would be visible
        // by now had it not been withdrawn.
        Wait(13);
        EXPECT_FALSE(Find("PracticeAd"));
        show();
        Wait(0.5);
        Press(CloseAd);
    }

    statuses.clear();
    // The messages are well formed but carry the hash of an ad that is no longer in use, so they
    // must neither report a status nor reward.
    sdk->Send("OnRewardedAdDisplayed", video + ":MainView:i");    // an SDK may show it all the same
    sdk->Send("OnRewardedAdDismissed", video + ":1:MainView:i");
    Wait(0.5);
    EXPECT_THAT(statuses, IsEmpty()) << "nobody is paid for it";
}

TEST_F(GameAdsTest, APrestitialComesOnceWhenTheSdkHasOne) {
    sdk->script.hasPrestitial = true;
    SignInAndLoad();
    // The ad appears after loading without being asked for.
    EXPECT_EQ(TextOf("Content/Note"), "Gerçek bir reklam değildir.");
    Press(CloseAd);
    Wait(5);
    EXPECT_EQ(CountCalls("showIfAvailable"), 1);
    // The slot stays empty after the ad, unlike a rewarded slot, which loads the next one.
    EXPECT_EQ(sdk->HashOf(PeloraService::PRESTITIAL_SLOT), "");
    EXPECT_THAT(Counted("interstitial"), Not(Contains(HasSubstr("ad_watch_details"))));
}

// --- what an SDK does wrong

struct SdkFault {
    const char* name;
    std::function<void(AdsScript&)> spoil;
    // Compared exactly, joined with ", ". An empty string means that no outcome was reported at
    // all.
    std::string statuses;    // of one video for the wheel
    bool hasVideoAfterwards = true;
    bool logsError = false;
    // The test waits this long and then demands a free screen, so a fault that takes longer to
    // give up needs a larger value.
    double coveredSeconds = 0.5;    // at most
};

// The test library prints a failing case through this and would otherwise dump the bytes of the
// struct.
void PrintTo(const SdkFault& fault, std::ostream* out) { *out << fault.name; }

const std::string Rewarded = "FortuneWheel Playing, FortuneWheel OnClose, FortuneWheel Rewarded";
// Two reports for one failure: the slot's own, which names no place, and then the one for the
// wheel that had asked.
const std::string NotDisplayed = "None Failed, FortuneWheel Failed";

// Loads are counted across the slots, and the interstitial loads first. Two failures thus spoil it
// and the first rewarded slot, and the other still serves. Three leave no video at first, but one
// after the retry. A late display reports Failed when the wait ends and still rewards when the ad
// comes. A refused credit is logged as an error, yet the player is rewarded.
const SdkFault sdkFaults[] = {
    {"Nothing", [](AdsScript&) {}, Rewarded},
    {"NeverReady", [](AdsScript& script) { script.mode = AdsScript::Mode::NoAds; }, "", false},
    {"ReadyTwice", [](AdsScript& script) { script.readyMessages = 2; }, Rewarded},
    {"FirstSlotFailsToLoad", [](AdsScript& script) { script.failedLoads = 2; }, Rewarded},
    {"BothSlotsFailToLoad", [](AdsScript& script) { script.failedLoads = 3; }, ""},
    {"NoMemoryToLoad", [](AdsScript& script) { script.loadsWithoutMemory = 3; }, ""},
    {"DisplayFails", [](AdsScript& script) { script.failedDisplays = 1; }, NotDisplayed, true, true},
    {"NoMemoryToDisplay", [](AdsScript& script) { script.displaysWithoutMemory = 1; }, NotDisplayed, true, true},
    {"NeverAnswersAShow", [](AdsScript& script) { script.ignoredShows = 1; }, "FortuneWheel Failed", true, false, 7.5},
    {"DisplaysLate", [](AdsScript& script) { script.lateShow = 15; }, "FortuneWheel Failed, " + Rewarded, true, false,
     7.5},
    {"NoCredit", [](AdsScript& script) { script.givesCredit = false; },
     "FortuneWheel Playing, FortuneWheel OnClose, FortuneWheel Cancelled"},
    {"CreditRefused", [](AdsScript& script) { script.validationError = "40962"; }, Rewarded, true, true},
    {"MessageAfterDestruction", [](AdsScript& script) { script.repeatsAfterDestroy = true; }, Rewarded},
};

class SdkFaults : public GameAdsTest, public testing::WithParamInterface<SdkFault> {};

TEST_P(SdkFaults, LeaveNobodyWaitingAndRewardAtMostOnce) {
    sdk->script.mode = AdsScript::Mode::InstantReward;
    GetParam().spoil(sdk->script);
    SignInAndLoad();
    const std::string hash = sdk->HashOf(PeloraService::REWARDED_SLOT);
    // An empty message, an unknown hash and a known hash with fields missing. They come before the
    // show, so none of them may reward or disturb the video that follows.
    for (const std::string& payload : Lines{"", "x:1:Any:i", hash + ":1"}) sdk->Send("OnRewardedAdDismissed", payload);
    sdk->Send("OnSomethingNew", hash);

    Get<IRewardedAdService>()->ShowRewardedAd(RewardedVideoPlace::FortuneWheel, /*listener=*/nullptr);
    Wait(GetParam().coveredSeconds);
    EXPECT_FALSE(IsCovered() || engine::application.IsPaused());
    // Long enough for a retried load, which comes within 9.5 s, and for the display that is 15 s
    // late: 7.5 and 11 make 18.5 s.
    Wait(11);
    EXPECT_EQ(engine::Join(statuses, ", "), GetParam().statuses);
    EXPECT_EQ(HasVideo(), GetParam().hasVideoAfterwards);
    EXPECT_EQ(!TakeErrors().empty(), GetParam().logsError);
}

// The names become part of the test names, so they must be unique and consist of letters, digits
// and underscores.
INSTANTIATE_TEST_SUITE_P(Ads, SdkFaults, testing::ValuesIn(sdkFaults),
                         [](const auto& info) { return info.param.name; });

}    // namespace
}    // namespace tests
