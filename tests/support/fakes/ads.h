#pragma once
#include "ads/game/IInterstitialAdService.h"
#include "ads/game/dummies/DummyTapJoyService.h"

namespace fakes {

class InterstitialAds : public Tessaro::IInterstitialAdService {
public:
    int gameStarts = 0;

    bool TryDisplayInterstitial(Tessaro::InterstitialPlacement::PlacementType) override { return false; }
    void SetInterstitialInfo(const std::vector<Tessaro::InterstitialPlacement>&) override {}
    void SetPlayerSeenStartCommand() override { ++gameStarts; }
};

// Remembers what it was told.
class TapJoy : public Tessaro::DummyTapJoyService {
public:
    bool isObjectInitialized = false, isObjectCreated = false;

    bool IsTapJoyObjectInitialized() const override { return isObjectInitialized; }
    void SetIsTapJoyObjectInitialized(bool value) override { isObjectInitialized = value; }
    void OnTapJoyObjectCreated() override { isObjectCreated = true; }
};

}    // namespace fakes
