#pragma once
#include <vector>

#include "ads/game/InterstitialPlacement.h"

namespace Tessaro {

// Decides whether a full-screen ad may come up.
struct IInterstitialAdService {
    virtual ~IInterstitialAdService() = default;
    // Each start of a game allows one attempt.
    virtual bool TryDisplayInterstitial(InterstitialPlacement::PlacementType type) = 0;
    virtual void SetInterstitialInfo(const std::vector<InterstitialPlacement>& placements) = 0;
    virtual void SetPlayerSeenStartCommand() = 0;
};

}    // namespace Tessaro
