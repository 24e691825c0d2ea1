#pragma once
#include "ads/game/IInterstitialAdService.h"
#include "ads/game/dummies/DummyTapJoyService.h"

namespace fakes {

class InterstitialAds : public Tessaro::IInterstitialAdService {
public:
    int gameStarts = 0;
    std::vector<Tessaro::InterstitialPlacement> placements;

    bool TryDisplayInterstitial(Tessaro::InterstitialPlacement::PlacementType) override { return false; }
    void SetInterstitialInfo(const std::vector<Tessaro::InterstitialPlacement>& info) override { placements = info; }
    void SetPlayerSeenStartCommand() override { ++gameStarts; }
};

class TapJoy : public Tessaro::DummyTapJoyService {
public:
    bool isObjectInitialized = false, isObjectCreated = false, isChipOpen = false;
    std::int64_t diamonds = 0;

    bool IsTapJoyObjectInitialized() const override { return isObjectInitialized; }
    void SetIsTapJoyObjectInitialized(bool value) override { isObjectInitialized = value; }
    void OnTapJoyObjectCreated() override { isObjectCreated = true; }
    void SetOpenStatus(bool chipOpen, bool) override { isChipOpen = chipOpen; }
    void AddRewards(std::int64_t, std::int64_t totalDiamond) override { diamonds += totalDiamond; }
};

}    // namespace fakes
