/*
 * Starts the ads SDK through the scene's manager and prints what it reports. OnStart() asks the
 * debug menu's settings whether to start at all, then StartSdk() tries pause and resume, applies
 * the settings, subscribes and initializes, in that order. _peloraInstance keeps the manager for
 * the callbacks until Dispose() gives it up.
 */
#include "dev_scenarios/ads_demo/TestDemo.h"

#include "dev_scenarios/ads_menu/PeloraUISettingsManager.h"
#include "engine/base/console.h"
#include "engine/base/format.h"

using namespace Vantor::Ads::Engine;
using DebugMenu::PeloraUISettingsManager;
using engine::console;

void TestDemo::OnStart() {
    if (!PeloraUISettingsManager::isPeloraSDKEnabled())
        return console.Plain("Demo started.  Skipping Pelora SDK initialization.");
    // An exception from one of the steps ends as a console error instead of leaving OnStart().
    // Steps already done are not undone.
    try {
        StartSdk();
    } catch (const std::exception& error) { console.Error(std::string("The ads demo can't start: ") + error.what()); }
}

void TestDemo::StartSdk() {
    Manager::Instance()->Pause();
    console.Plain("Testing: PeloraManager.Instance.Pause.");
    Manager::Instance()->Resume();
    console.Plain("Testing: PeloraManager.Instance.Resume.");
    _peloraInstance = Manager::Instance();
    PeloraUISettingsManager::SetSettingsFromPrefs();
    // The listeners come before the initialization, so that an event raised during that call is
    // printed too.
    AddListeners();
    _peloraInstance->InitializeSDKWithPeloraContext(ClientId(), CreatePeloraContext(), Manager::GetSDKVersion());
}

void TestDemo::AddListeners() {
    _subscriptions.Add(_peloraInstance->OnSDKInitialized, [this](AdsRunner::SDK sdk, const std::string& message) {
        console.Plain(engine::Format("{0} Initialized. Message: {1} and IsInitialized: {2}", engine::EnumName(sdk),
                                     message, _peloraInstance->IsInitialized()));
    });
    // AdsRunner reports only impressions that have both details.
    _subscriptions.Add(_peloraInstance->OnDidTrackImpressionData, [](const AdImpressionData& data) {
        console.Plain(engine::Format("Impression Details: {0} and Revenue Details: {1}",
                                     data.GetAdImpressionDetails()->ToString(),
                                     data.GetAdRevenueDetails()->ToString()));
    });
    _subscriptions.Add(_peloraInstance->OnMakeTrackCall,
                       [](const TrackContext& call) { console.Plain("TrackContext: " + call.ToString()); });
}

// The user context is left as constructed; only the application context gets values, a fixed name
// and the SDK's version.
std::shared_ptr<PeloraContext> TestDemo::CreatePeloraContext() {
    const auto user = std::make_shared<UserContext>();
    return std::make_shared<PeloraContext>(user, MakeApplicationContext("PELORA_DEMO", Manager::GetSDKVersion()));
}

void TestDemo::Dispose() {
    console.Plain("TestDemo::Dispose()");
    // The member is emptied before the manager is disposed, so a second call finds null and only
    // prints its line.
    if (const auto manager = std::exchange(_peloraInstance, nullptr)) manager->Dispose();
}
