#pragma once
#include <vector>

#include "dev_scenarios/ads_menu/panels/AdPanel.h"
#include "dev_scenarios/ads_menu/panels/BrandedHud.h"
#include "dev_scenarios/ads_menu/panels/RewardLabel.h"

namespace Vantor::Ads::Engine::DebugMenu {

// One row of PeloraUIRewardedMultipleAdSlotManager.
class AdSlotUI : public engine::Component {
public:
    SlotButtons buttons;
    engine::Ref<engine::Text> adSlotLabel;
    engine::Ref<BrandedHud> brandedHud;

    const std::string& Slot() const { return adSlotLabel->GetText(); }
    void SetCaptions(const char* precache = "Precache", const char* show = "Show") const;
    void Describe(engine::Fields& fields) override;
};

// Drives several rewarded slots side by side; its slot name lists theirs, separated by commas. It reports the events of
// any slot, and hiding it destroys no ads.
class PeloraUIRewardedMultipleAdSlotManager : public AdPanel {
public:
    PeloraUIRewardedMultipleAdSlotManager() : AdPanel("PeloraUIRewardedMultipleAdSlotManager") {}

    void SetSlotName(const std::string& slotName) override;
    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void CreateRewardAd(AdSlotUI& row);
    void PrecacheRewardAd(AdSlotUI& row);
    void ShowRewardedAd(AdSlotUI& row);
    void DisposeRewardedAd(AdSlotUI& row);

    void Subscribe(PeloraManager& manager) override;
    bool IsOwn(const std::string&) const override { return true; }
    void HandleAdLoaded(AdSlotUI* row);
    void HandleAdFailedToLoad(AdSlotUI* row);
    void OnAdDisplayed(AdSlotUI* row, const RewardedAdEventArgs& arguments);
    AdSlotUI* RowOf(const AdObject& ad) const;    // null when it has none

    std::vector<engine::Ref<AdSlotUI>> adSlots;
    RewardLabel reward;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
