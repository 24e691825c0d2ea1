#pragma once
#include <string>

#include "ads/game/pelora/AdTracker.h"
#include "ads/manager/PeloraManager.h"
#include "engine/base/guid.h"
#include "engine/motion/tween.h"

namespace Tessaro {

// Keeps one interstitial loaded: it retries ever more slowly, and loads the next one after each show.
class CachedInterstitial {
public:
    using Manager = Vantor::Ads::Engine::Integration::PeloraManager;
    static constexpr const char* DefaultSurfaceName = "Default";

    CachedInterstitial(std::string adSlot, engine::Ref<Manager> manager, AdTracker tracker);

    void StartRequests();
    bool Show();    // false when none is ready; then loading rests until StartRequests
    void TrackImpression(const Vantor::Ads::Engine::AdImpressionDetails& impression, const std::string& revenue);
    void Withdraw();    // an ad that isn't displayed yet

private:
    enum class Stage { Absent, Loaded, AwaitsDisplay, Displayed };

    void SubscribeEvents();
    void OnInterstitialAdLoaded();
    void OnInterstitialAdFailedToLoad();
    void OnInterstitialAdDisplayed(const Manager::OptionalText& surface);
    void OnInterstitialAdDismissed(const Manager::OptionalText& surface);
    void OnInterstitialAdFailedToDisplay(const Manager::OptionalText& surface);

    void PrecacheAfter(double seconds);    // doubled for each failure in a row
    bool CanPrecache() const { return _manager && _manager->IsInitialized() && !_manager->IsPaused(); }
    void Precache();
    void Clear();
    void ClearAndRecache();
    void Track(const char* phylum) const;

    const std::string _adSlot;
    const engine::Ref<Manager> _manager;
    const AdTracker _tracker;

    int _loadFailureCount = 0;
    Stage _stage = Stage::Absent;
    engine::Guid _loadId;
    std::string _mediationName;
    std::string _interstitialType;    // empty until the first show
    engine::DelayedCall _precacheLoop;
    engine::Subscriptions _subscriptions;
};

}    // namespace Tessaro
