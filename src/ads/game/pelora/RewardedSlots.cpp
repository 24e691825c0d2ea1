#include "ads/game/pelora/PeloraService.h"
#include "ads/game/pelora/PeloraServiceLog.h"
#include "core_runtime/net/NetStatusBase.h"
#include "web_api/kit/IVantorPackageProvider.h"

namespace Tessaro {

namespace Ads = Vantor::Ads::Engine;

static constexpr int ShowTimeoutSeconds = 7;

void PeloraService::SubscribeRewardedEvents() {
    using Arguments = RewardedAdObject::Arguments;
    // To the object of the ad's slot, if there is one.
    const auto route = [this](auto& event, auto handler) {
        _subscriptions.Add(event, [this, handler](Ads::AdObject& ad, const auto&... arguments) {
            if (RewardedAdObject* object = FindRewarded(ad.SlotName())) std::invoke(handler, *object, arguments...);
        });
    };
    route(_manager->OnRewardedAdLoaded, &RewardedAdObject::OnRewardedAdLoaded);
    route(_manager->OnRewardedAdFailedToLoad, &RewardedAdObject::OnRewardedAdFailedToLoad);
    route(_manager->OnRewardedAdClicked, &RewardedAdObject::OnRewardedAdClicked);
    route(_manager->OnRewardedAdDismissedWithResult, &RewardedAdObject::OnRewardedAdDismissedWithResult);
    route(_manager->OnRewardedAdDisplayed, [this](RewardedAdObject& object, const Arguments& arguments) {
        EndWaitFor(object);
        object.OnRewardedAdDisplayed(arguments);
    });
    route(_manager->OnRewardedAdFailedToDisplay, [this](RewardedAdObject& object, const Arguments& arguments) {
        OnRewardedAdFailedToDisplay(object, arguments);
    });
    // No other message follows this one, so it counts as the failure of what the slot was doing.
    route(_manager->OnRewardedAdFailedMemoryThreshold, [this](RewardedAdObject& object, const Arguments& arguments) {
        if (object.IsPlaying()) OnRewardedAdFailedToDisplay(object, arguments);
        else object.OnRewardedAdFailedToLoad();
    });
}

// Only for the log: the game's backend grants the reward.
void PeloraService::SubscribeCreditEvents() {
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

void PeloraService::RequestRewardedAds() {
    RequestRewardedAd(REWARDED_SLOT);
    RequestRewardedAd(REWARDED_SLOT_FAST);
}

void PeloraService::RequestRewardedAd(const std::string& adSlot) try {
    if (!_isInitialized) return LogPelora(__func__, "Pelora is not initialized.");
    auto& object = _rewardedAds[adSlot];
    if (!object) {
        object = std::make_unique<RewardedAdObject>(adSlot, _manager, _crashReportService, _rewardedTracker);
        // Guarded: a screen that throws must not leave the slot half cleared.
        _subscriptions.Add(object->OnVideoStatusChanged, [this](RewardedVideoPlace place, RewardedVideoResult result) {
            OnVideoStatusChanged.RaiseGuarded(place, result);
        });
    }
    object->Load();
} catch (const std::exception& error) { Logger::Error("{0}", error.what()); }

RewardedAdObject* PeloraService::FindRewarded(const std::string& adSlot) const {
    const auto found = _rewardedAds.find(adSlot);
    return found == _rewardedAds.end() ? nullptr : found->second.get();
}

RewardedAdObject* PeloraService::FirstReadyRewarded() const {
    if (!_isInitialized) {
        LogPelora("IsRewardedAdAvailable", "not initialized");
        return nullptr;
    }
    for (const char* adSlot : {REWARDED_SLOT, REWARDED_SLOT_FAST})
        if (RewardedAdObject* object = FindRewarded(adSlot); object && object->IsRewardedAdLoaded()) return object;
    return nullptr;
}

bool PeloraService::IsRewardedAdAvailable(std::string& funnelId) const {
    const RewardedAdObject* object = FirstReadyRewarded();
    funnelId = object ? object->RewardedLoadRequestId() : "";
    return object != nullptr;
}

void PeloraService::ShowRewardedAd(RewardedVideoPlace place, const std::shared_ptr<IAdRewardListener>& listener) {
    _rewardListener = listener;
    if (!_packageProvider->NetStatus()->IsOnline()) {
        LogPelora(__func__, "Internet connection is not available.");
        return ReportFailureTo(place);
    }
    RewardedAdObject* object = FirstReadyRewarded();
    if (!object) return;
    _awaitedAd = object;
    _awaitedAdHold = _locator.Require<ILoadingController>()->Hold();    // it is registered after this service
    object->Show(place);
    // For the player it has failed. The slot waits longer: a video that comes late is paid all the same.
    _showTimeout = engine::DelayedCall(ShowTimeoutSeconds, [this, object, place] {
        if (EndWaitFor(*object)) ReportFailureTo(place);
    });
}

void PeloraService::WithdrawRewardedAd(RewardedVideoPlace place) {
    for (const auto& [adSlot, object] : _rewardedAds) {
        if (object->Place() != place || !object->IsDisplayAwaited()) continue;
        EndWaitFor(*object);
        object->LoadNext();
    }
}

// Whether the player was still waiting for it.
bool PeloraService::EndWaitFor(const RewardedAdObject& object) {
    if (_awaitedAd != &object) return false;
    _awaitedAd = nullptr;
    _awaitedAdHold = nullptr;
    _showTimeout.Cancel();
    return true;
}

void PeloraService::OnRewardedAdFailedToDisplay(RewardedAdObject& object,
                                                const RewardedAdObject::Arguments& arguments) {
    if (EndWaitFor(object)) ReportFailureTo(object.Place());    // the slot itself reports it with no place
    object.OnRewardedAdFailedToDisplay(arguments);
}

// Ends the wait of a screen that listens only to its own place. Never inside the call that asked.
void PeloraService::ReportFailureTo(RewardedVideoPlace place) {
    _failureReport = engine::DelayedCall(
        0, [this, place] { OnVideoStatusChanged.RaiseGuarded(place, RewardedVideoResult::Failed); });
}

void PeloraService::OnApplicationPause(bool isPaused) {
    if (isPaused || !_manager) return;
    for (const auto& [adSlot, object] : _rewardedAds) object->OnApplicationResumed();
}

}    // namespace Tessaro
