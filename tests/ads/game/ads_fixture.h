#pragma once
#include <string>
#include <vector>

#include "ads/game/PeloraServiceInitEvent.h"
#include "ads/game/pelora/PeloraService.h"
#include "engine/base/format.h"
#include "shell/prefs/IPrefs.h"
#include "shell/screens/ILoadingController.h"
#include "shell/utils/Constants.h"
#include "standin/ads/ads_sdk.h"
#include "tests/support/client/whole_client_fixture.h"

namespace tests {

using namespace Tessaro;

// The whole client, before its login, on a phone whose ads SDK is the test's.
class GameAdsTest : public WholeClientTest {
protected:
    using Lines = std::vector<std::string>;
    static constexpr const char* Token = "secret-token";

    GameAdsTest() {
        dev_scenarios::QuickGameOptions options;
        // The SDK is the fixture's own member, so the client must not bring another; the login is
        // left to SignIn.
        options.signsIn = options.hasAds = false;
        Start(options);
        Get<IPrefs>()->SetString(Constants::PrefKeyUserId, "1");    // no newcomer, whose terms would cover the screen
        onCall = sdk->Called().Subscribe([this](const std::string& call) { calls.push_back(call); });
        onStatus = Get<IRewardedAdService>()->OnVideoStatusChanged.Subscribe(
            [this](RewardedVideoPlace place, RewardedVideoResult result) {
                // Indexed by the enum's value, so the names must stay in the order of
                // RewardedVideoResult.
                constexpr const char* results[] = {"NotLoaded", "Loaded",  "Failed",    "Cancelled",
                                                   "Rewarded",  "Playing", "ShowClick", "OnClose"};
                if (result == RewardedVideoResult::NotLoaded || result == RewardedVideoResult::Loaded) return;
                statuses.push_back(engine::EnumName(place) + " " + results[static_cast<int>(result)]);
            });
    }

    // The id and token are stored before the event runs, as the event is handed just the locator
    // and the login type.
    void SignIn(const std::string& keshId = "42", const std::string& token = Token) {
        const auto service = Get<IPeloraService>();
        service->SetKeshPref(LoginType::Guest, keshId);
        service->SetKeshTokenPref(LoginType::Guest, token);
        ContextServiceLocator locator(ContextInitializerType::Master, *master);
        PeloraServiceInitEvent(locator, LoginType::Guest).Execute();
    }
    void SignInAndLoad() {
        SignIn();
        Wait(3);
    }
    bool HasVideo() const {
        std::string funnelId;
        return Get<IRewardedAdService>()->IsRewardedAdAvailable(funnelId);
    }
    bool IsCovered() const { return Get<ILoadingController>()->IsActive(); }
    // Matches the beginning, since a call's arguments follow its name.
    long CountCalls(const std::string& beginning) const {
        return std::ranges::count_if(calls, [&](const std::string& call) { return call.starts_with(beginning); });
    }

    // Members are built before the constructor's body, so the SDK is there when Start runs the
    // client.
    std::optional<standin::AdsSdk> sdk{std::in_place};
    Lines calls, statuses;    // the statuses of shows, not of loads
    // Declared last, so the subscriptions end before the lists they write to.
    engine::Subscription onCall, onStatus;
};

}    // namespace tests
