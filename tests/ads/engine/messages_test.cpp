/*
 * Sends native messages to ads of six formats and checks which ad raises which event with which
 * fields. The fixture creates one ad for each format and turns the events into short lines, so
 * that a test can compare them as text. Further tests cover an ad destroyed inside its own event,
 * the calls that may create a slot, and a placement's way from its icon to its credit.
 */
#include "ads/bridge/Logger.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "tests/ads/engine/manager_fixture.h"

namespace tests {
namespace {

using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

// One ad of each format, in a slot named by its first letter.
class AdMessages : public AdsManagerTest {
protected:
    AdMessages() {
        StartSdk();
        manager->CreateRewardedAd("R");
        manager->CreateInterstitialAd("I");
        manager->CreatePrestitialAd("P");
        manager->CreateBannerAd("B");
        manager->CreateDAP("D", "Main");
        manager->LoadCustomContentLoader("C");
        // This frame passes before anything is watched, so whatever the creations raise in it
        // isn't noted.
        Step(FrameTime);
        WatchFullScreenAds(*manager);
        WatchPlacements(*manager);
    }

    // A line reads "name slot at surface/stage", and for rewarded ads the impression id and the
    // credit follow. A missing surface is written as "none", which tells it from an empty one.
    void WatchFullScreenAds(PeloraManager& on) {
        const auto interstitial = [](const InterstitialAdEventArgs& arguments) {
            return engine::Format(" at {0}/{1}", arguments.SurfaceName.value_or("none"), arguments.Stage);
        };
        // Rewarded arguments are also interstitial ones, so the first part of the line is made by
        // the same function.
        const auto rewarded = [interstitial](const RewardedAdEventArgs& arguments) {
            return interstitial(arguments) +
                   engine::Format(" {0} {1}", arguments.ImpressionId, arguments.DidReceiveCredit);
        };
        Watch(on.OnRewardedAdLoaded, "loaded", rewarded);
        Watch(on.OnRewardedAdDisplayed, "displayed", rewarded);
        Watch(on.OnRewardedAdClicked, "clicked", rewarded);
        Watch(on.OnRewardedAdDismissedWithResult, "dismissed", rewarded);
        Watch(on.OnRewardedAdFailedMemoryThreshold, "memory", rewarded);
        Watch(on.OnInterstitialAdSkipped, "skipped");
        Watch(on.OnInterstitialAdClicked, "clicked", interstitial);
        Watch(on.OnInterstitialAdFailedMemoryThreshold, "memory", interstitial);
        Watch(on.OnPrestitialAdSkipped, "skipped");
        Watch(on.OnPrestitialAdFailedToDisplay, "not displayed");
    }

    // Placements carry a plain surface, not an optional one, so no "none" appears in their lines.
    void WatchPlacements(PeloraManager& on) {
        const auto placement = [](const DAPEventArgs& arguments) {
            return engine::Format(" at {0}/{1} {2}", arguments.SurfaceName, arguments.Stage,
                                  arguments.DidReceiveCredit);
        };
        // The error follows the slot name without a space, so a failure reads "S!"; then comes
        // each item as id=text.
        const auto content = [](const CustomContentLoader::ContentLoadedEventArgs& arguments) {
            std::string text = " " + arguments.adSlotName + arguments.errorMessage;
            for (const auto& item : arguments.customContents)
                text += " " + item->lineItemId + "=" + item->JSONPayloadString;
            return text;
        };
        const auto click = [](const CustomContentLoader::ClickEventArgs& arguments) {
            return engine::Format(" {0},{1},{2},{3}", arguments.adSlotName, arguments.lineItemId, arguments.urlString,
                                  arguments.errorMessage);
        };
        Watch(on.OnBannerAdClicked, "clicked");
        // The stage is read without a check, which holds because a message without one never gets
        // here: the bare "B" in the table below is dropped.
        Watch(on.OnBannerAdFailedMemoryThreshold, "memory",
              [](const AdEventArgs& arguments) { return " " + *arguments.Stage; });
        Watch(on.OnDAPIconLoaded, "icon", placement);
        Watch(on.OnFullSreenAdClicked, "clicked", placement);
        Watch(on.OnDAPFailedMemoryThreshold, "memory", placement);
        Watch(on.OnFullScreenAdDismissed, "dismissed", placement);
        Watch(on.OnCustomContentLoaded, "loaded", content);
        Watch(on.OnCustomContentFailedToLoad, "not loaded", content);
        Watch(on.OnCustomContentHandledClick, "handled", click);
        Watch(on.OnCustomContentFailedHandleClick, "not handled", click);
    }
};

TEST_F(AdMessages, EachReachesItsAdWithItsFieldsOrIsDropped) {
    const struct {
        const char *message, *payload, *event;    // the payload's first letter stands for that slot's hash
    } cases[] = {
        {"OnRewardedAdLoaded", "R:abc", "loaded R at none/ abc False"},
        {"OnRewardedAdDisplayed", "R:Main:abc", "displayed R at Main/ abc False"},
        {"OnRewardedAdClicked", "R::abc", "clicked R at none/ abc False"},
        {"OnRewardedAdDismissed", "R:1:Main:abc", "dismissed R at Main/ abc True"},
        {"OnRewardedAdDismissed", "R:true:Main:abc", "dismissed R at Main/ abc False"},
        {"OnRewardedAdFailedMemoryThreshold", "R:load:Main", "memory R at Main/load  False"},
        {"OnInterstitialAdSkipped", "I", "skipped I"},
        {"OnInterstitialAdClicked", "I:Main", "clicked I at Main/"},
        {"OnInterstitialAdFailedMemoryThreshold", "I:show:Main", "memory I at Main/show"},
        {"OnPrestitialAdSkipped", "P", "skipped P"},
        {"OnPrestitialAdFailedToDisplay", "P", "not displayed P"},
        {"OnBannerAdClicked", "B", "clicked B"},
        {"OnBannerAdFailedMemoryThreshold", "B:show", "memory B show"},
        {"OnDapIconLoaded", "D:Main", "icon D at Main/ False"},
        {"OnFullSreenAdClicked", "D:Main", "clicked D at Main/ False"},
        {"OnDAPFailedMemoryThreshold", "D:Main:show", "memory D at Main/show False"},
        {"OnFullScreenAdDismissed", "D:Main:1", "dismissed D at Main/ True"},
        {"OnCustomContentLoaded", "C|S", "loaded C S"},
        {"OnCustomContentLoaded", "C|S|1:S:e30=|short:S|3:S:???|4:S:w6dheQ==", "loaded C S 1={} 4=çay"},
        {"OnCustomContentFailedToLoad", "C|S|!", "not loaded C S!"},
        {"OnHandledClick", "C|S|1|https://a", "handled C S,1,https://a,"},
        {"OnHandledClick", "C|S|1", "handled C ,,,"},
        {"OnFailedHandleClick", "C|S|1|a|no", "not handled C S,1,a,no"},

        {"OnRewardedAdLoaded", "R", ""},
        {"OnRewardedAdDisplayed", "R:Main", ""},
        {"OnRewardedAdDismissed", "R:1:Main", ""},
        {"OnRewardedAdDismissed", "I:1:Main:abc", ""},
        {"OnRewardedAdDismissed", "?99999999999:1:Main:abc", ""},
        {"OnRewardedAdDismissed", "?", ""},
        {"OnRewardedAdExploded", "R", ""},
        {"OnInterstitialAdClicked", "I", ""},
        {"OnBannerAdFailedMemoryThreshold", "B", ""},
        {"OnFullScreenAdDismissed", "D:Main", ""},
        {"OnCustomContentLoaded", "C", ""},
        {"OnCustomContentFailedToLoad", "C|S", ""},
    };
    for (const auto& [message, payload, event] : cases) {
        // Replaces the letter with the slot's hash, by which a message finds its ad: "R:abc"
        // becomes the hash of R followed by ":abc".
        Receive(message, sdk.HashOf({payload[0]}) + (payload + 1));
        // The exchange empties `events` for the next case; an empty expectation means that nothing
        // was raised.
        EXPECT_EQ(engine::Join(std::exchange(events, {}), "; "), event) << message << " " << payload;
    }
}

TEST_F(AdMessages, AnAdMayBeDestroyedInsideItsOwnEventAndThenHearsNoMore) {
    // Taken while the ad exists, because the second message has to name it after its end.
    const std::string hash = sdk.HashOf("R");
    subscriptions.Add(manager->OnRewardedAdClicked, [this](AdObject& ad, const RewardedAdEventArgs&) {
        // Destroys the ad by its slot and then once more by itself; the SDK must hear of it just
        // once.
        manager->DestroyRewardedAd(ad.SlotName());
        ad.Dispose();
    });
    // Added after the handler that destroys the ad, to show that the rest of the raise still runs
    // and can read the slot's name.
    Watch(manager->OnRewardedAdClicked, "still", [](const RewardedAdEventArgs&) { return ""; });
    // The second message is expected to leave a line in the console, so logging is on for these
    // two and off again afterwards.
    Logger::SetEnabled(true);
    Receive("OnRewardedAdClicked", hash + ":Main:abc");
    Receive("OnRewardedAdClicked", hash + ":Main:abc");
    Logger::SetEnabled(false);
    EXPECT_THAT(events, ElementsAre("clicked R at Main/ abc False", "still R"));
    EXPECT_EQ(std::ranges::count(calls, "destroyRewardedAd(object)"), 1);
    EXPECT_THAT(console, HasSubstr("RaiseEventForNativeMessage() RewardedAd handle not found."));
}

TEST_F(AdMessages, OnlyShowingAndPrecachingCreateASlot) {
    calls.clear();
    // "I" and "D" exist already, so creating them again calls nothing, not even with another
    // surface for the placement. The calls after them name a slot that doesn't exist, or an empty
    // one, and must pass without a trace.
    manager->CreateInterstitialAd("I");
    manager->CreateDAP("D", "Other");
    manager->DidPromptRewardedAd("New", "Main");
    manager->SetDAPIconPosition("New", {1, 2, 3, 4});
    manager->HideBannerAd("New");
    manager->DestroyInterstitialAd("New");
    manager->ShowRewardedAd("", "Main");
    EXPECT_FALSE(manager->IsRewardedAdAvailable("New"));
    EXPECT_THAT(calls, IsEmpty());

    // Showing creates the slot first and then shows it. The placement's rectangle is all zeros:
    // the position given to "New" above wasn't kept, as there was no such slot then.
    manager->ShowRewardedAd("New", {});
    manager->ShowDAP("New", "Main");
    EXPECT_THAT(calls, ElementsAre("createRewardedAd(object, New)", "showRewardedAd(object, object, none)",
                                   "createDAPView(object, New, Main, -1, -1)", "showDAP(object, object, 0, 0, 0, 0)"));
}

TEST_F(AdMessages, APressOnAPlacementsIconLeadsToItsCredit) {
    manager->SetDAPIconPosition("D", {100, 100, 200, 200});
    // The empty surface leaves the one the placement was created with; both events still say Main.
    manager->ShowDAP("D", "");
    Press("Strip");
    // One second more than the ad lasts, so closing it counts as a full view and earns the credit.
    Wait(standin::PracticeAd::Seconds + 1);
    Press("PracticeAd/SafeArea/Close");
    EXPECT_THAT(events, ElementsAre("icon D at Main/ False", "dismissed D at Main/ True"));
    EXPECT_THAT(calls, Contains(testing::StartsWith("notifyCreditProcessed")));
    manager->HideDAP("D");
    Step(FrameTime);
    EXPECT_FALSE(Find("Strip"));
}

}    // namespace
}    // namespace tests
