/*
 * Spreads rewarded ads over several slots and answers a request with the first ready one. Listen
 * routes the manager's events to the ad object of their slot, and Load creates these objects on
 * first use. Show starts a wait, made up of _awaitedAd, the loading hold and _showTimeout;
 * EndWaitFor ends all three together after a display, a failure, a withdrawal or the timeout. Its
 * result tells whether the failure still has to be reported, so a place doesn't hear of it twice.
 */
#include "ads/game/pelora/RewardedSlots.h"

#include <algorithm>

#include "ads/game/pelora/PeloraServiceLog.h"
#include "core_runtime/net/NetStatusBase.h"
#include "web_api/kit/IVantorPackageProvider.h"

namespace Tessaro {

namespace Ads = Vantor::Ads::Engine;

// Shorter than the 60 seconds in RewardedAdObject: after 7 the screen is uncovered and told of a
// failure, while the object goes on waiting for the video.
static constexpr int ShowTimeoutSeconds = 7;

RewardedSlots::RewardedSlots(IServiceLocator& locator, std::vector<std::string> adSlots, AdTracker tracker,
                             Report report)
    : _locator(locator)
    , _packageProvider(locator.Require<IVantorPackageProvider>())
    , _crashReportService(locator.Require<ICrashReportService>())
    , _adSlots(std::move(adSlots))
    , _tracker(std::move(tracker))
    , _report(std::move(report)) {}

void RewardedSlots::Listen(engine::Ref<Manager> manager) {
    _manager = std::move(manager);
    using Arguments = RewardedAdObject::Arguments;
    // Passes an event on to the object of the ad's slot, if there is one.
    const auto route = [this](auto& event, auto handler) {
        // The handler gets the event's arguments without the ad, so its parameters must match the
        // rest. std::invoke takes member functions and lambdas alike.
        _subscriptions.Add(event, [this, handler](Ads::AdObject& ad, const auto&... arguments) {
            if (RewardedAdObject* object = Find(ad.SlotName())) std::invoke(handler, *object, arguments...);
        });
    };
    route(_manager->OnRewardedAdLoaded, &RewardedAdObject::OnRewardedAdLoaded);
    route(_manager->OnRewardedAdFailedToLoad, &RewardedAdObject::OnRewardedAdFailedToLoad);
    route(_manager->OnRewardedAdClicked, &RewardedAdObject::OnRewardedAdClicked);
    route(_manager->OnRewardedAdDismissedWithResult, &RewardedAdObject::OnRewardedAdDismissedWithResult);
    route(_manager->OnRewardedAdDisplayed, [this](RewardedAdObject& object, const Arguments& arguments) {
        // Uncovers the screen before the object reports Playing.
        EndWaitFor(object);
        object.OnRewardedAdDisplayed(arguments);
    });
    route(_manager->OnRewardedAdFailedToDisplay,
          [this](RewardedAdObject& object, const Arguments& arguments) { OnFailedToDisplay(object, arguments); });
    // No other message follows this one, so it counts as the failure of what the slot was doing.
    route(_manager->OnRewardedAdFailedMemoryThreshold, [this](RewardedAdObject& object, const Arguments& arguments) {
        // Show sets this flag before anything is displayed, so a video that was asked for but
        // hasn't appeared counts as a failed display too.
        if (object.IsPlaying()) OnFailedToDisplay(object, arguments);
        else object.OnRewardedAdFailedToLoad();
    });
    LogCredits();
}

// Credits are only logged: the game's backend grants the reward.
void RewardedSlots::LogCredits() {
    _subscriptions.Add(_manager->OnCreditValidationSuccess, [](const Ads::CreditSuccessEventArgs& credit) {
        LogPelora("OnCreditValidationSuccess", "Credit validation ad slot {0} for surface {1}; type: {2}, value: {3}",
                  credit.SlotName, credit.SurfaceName, credit.RewardType, credit.RewardValue);
    });
    _subscriptions.Add(_manager->OnCreditValidationFailure, [](const Ads::CreditFailureEventArgs& credit) {
        LogPelora("OnCreditValidationFailure",
                  "Credit validation ad slot {0} for surface {1} failed with error; {2}:{3}", credit.SlotName,
                  credit.SurfaceName, credit.ErrorCode, credit.ErrorMessage);
    });
}

void RewardedSlots::Load() {
    for (const std::string& adSlot : _adSlots) Load(adSlot);
}

// The try covers the whole body, so an exception for one slot is logged and the loop above goes on
// to the next.
void RewardedSlots::Load(const std::string& adSlot) try {
    if (!IsInitialized()) return LogPelora("RequestRewardedAd", "Pelora is not initialized.");
    RewardedAdObject* object = Find(adSlot);
    if (!object) {
        // The objects are held by pointer and never removed, so the addresses kept in _awaitedAd
        // and in the timeout stay valid when the vector grows.
        object =
            _objects.emplace_back(std::make_unique<RewardedAdObject>(adSlot, _manager, _crashReportService, _tracker))
                .get();
        // Done only for a new object, or a later load would make each change reported twice. It
        // comes before Load, which already raises NotLoaded.
        _subscriptions.Add(object->OnVideoStatusChanged, _report);
    }
    object->Load();
} catch (const std::exception& error) { Logger::Error("[RewardedSlots]::Load {0}: {1}", adSlot, error.what()); }

void RewardedSlots::OnApplicationResumed() {
    for (const auto& object : _objects) object->OnApplicationResumed();
}

RewardedAdObject* RewardedSlots::Find(const std::string& adSlot) const {
    const auto found = std::ranges::find(_objects, adSlot, &RewardedAdObject::AdSlot);
    return found == _objects.end() ? nullptr : found->get();
}

RewardedAdObject* RewardedSlots::FirstReady() const {
    if (!IsInitialized()) {
        LogPelora("IsRewardedAdAvailable", "not initialized");
        return nullptr;
    }
    const auto found = std::ranges::find_if(_objects, &RewardedAdObject::IsRewardedAdLoaded);
    return found == _objects.end() ? nullptr : found->get();
}

void RewardedSlots::Show(RewardedVideoPlace place) {
    // Offline even a loaded ad isn't tried: the place gets Failed and no wait begins.
    if (!_packageProvider->NetStatus()->IsOnline()) {
        LogPelora("ShowRewardedAd", "Internet connection is not available.");
        return ReportFailureTo(place);
    }
    RewardedAdObject* object = FirstReady();
    if (!object) return;
    _awaitedAd = object;
    _awaitedAdHold = _locator.Require<ILoadingController>()->Hold();    // registered after this service
    object->Show(place);
    // The player's screen is told of a failure. The slot waits longer, as a late video is still rewarded.
    _showTimeout = engine::DelayedCall(ShowTimeoutSeconds, [this, object, place] {
        if (EndWaitFor(*object)) ReportFailureTo(place);
    });
}

void RewardedSlots::Withdraw(RewardedVideoPlace place) {
    for (const auto& object : _objects) {
        const bool isMeant = place == RewardedVideoPlace::Any || place == object->Place();
        if (!isMeant || !object->IsDisplayAwaited()) continue;
        // The result is ignored: after the 7 seconds the wait is over, but the video could still
        // open, so it is replaced all the same.
        EndWaitFor(*object);
        object->LoadNext();
    }
}

// Returns whether the player was still waiting for the ad.
bool RewardedSlots::EndWaitFor(const RewardedAdObject& object) {
    // A late event of an earlier ad must not uncover the screen while it waits for another one.
    if (_awaitedAd != &object) return false;
    _awaitedAd = nullptr;
    _awaitedAdHold = nullptr;
    _showTimeout.Cancel();
    return true;
}

void RewardedSlots::OnFailedToDisplay(RewardedAdObject& object, const RewardedAdObject::Arguments& arguments) {
    // The place has to be read before the object handles the failure, because its ClearAd resets
    // it.
    if (EndWaitFor(object)) ReportFailureTo(object.Place());    // the object itself reports RewardedVideoPlace::None
    object.OnRewardedAdFailedToDisplay(arguments);
}

// Ends the wait of a screen that listens only to its own place. Never inside the call that asked.
void RewardedSlots::ReportFailureTo(RewardedVideoPlace place) {
    // Uses the same report as the objects' own changes, so a screen needs only one listener.
    _failureReport = engine::DelayedCall(0, [this, place] { _report(place, RewardedVideoResult::Failed); });
}

}    // namespace Tessaro
