#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "ads/game/pelora/RewardedAdObject.h"
#include "shell/locator/IServiceLocator.h"
#include "shell/screens/ILoadingController.h"

namespace Tessaro {

struct IVantorPackageProvider;

// Keeps several rewarded slots loaded and shows the first ready one. The screen is covered until its video is
// displayed, has failed, or the player has waited long enough.
class RewardedSlots {
public:
    using Manager = Vantor::Ads::Engine::Integration::PeloraManager;
    using Report = std::function<void(RewardedVideoPlace, RewardedVideoResult)>;

    RewardedSlots(IServiceLocator& locator, std::vector<std::string> adSlots, AdTracker tracker, Report report);

    void Listen(engine::Ref<Manager> manager);    // call once, when the manager exists
    void Load();
    void OnApplicationResumed();

    RewardedAdObject* Find(const std::string& adSlot) const;    // null until it was loaded for the first time
    RewardedAdObject* FirstReady() const;                       // or null
    void Show(RewardedVideoPlace place);
    void Withdraw(RewardedVideoPlace place);    // a video that hasn't been displayed yet; Any is for all places

private:
    void LogCredits();
    void Load(const std::string& adSlot);
    void OnFailedToDisplay(RewardedAdObject& object, const RewardedAdObject::Arguments& arguments);
    bool EndWaitFor(const RewardedAdObject& object);
    void ReportFailureTo(RewardedVideoPlace place);
    bool IsInitialized() const { return _manager && _manager->IsInitialized(); }

    IServiceLocator& _locator;
    const std::shared_ptr<IVantorPackageProvider> _packageProvider;
    const std::shared_ptr<ICrashReportService> _crashReportService;
    const std::vector<std::string> _adSlots;
    const AdTracker _tracker;
    const Report _report;

    engine::Ref<Manager> _manager;
    std::vector<std::unique_ptr<RewardedAdObject>> _objects;    // in the order of the slots
    const RewardedAdObject* _awaitedAd = nullptr;
    LoadingHold _awaitedAdHold;
    engine::DelayedCall _showTimeout, _failureReport;
    engine::Subscriptions _subscriptions;
};

}    // namespace Tessaro
