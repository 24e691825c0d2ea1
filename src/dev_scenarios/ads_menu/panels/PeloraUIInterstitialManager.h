/*
 * Debug panel for one interstitial ad. FullScreenAdPanel holds the common flow and calls the
 * overrides, which address the PeloraManager by slot name; showing also names a surface.
 */
#pragma once
#include "dev_scenarios/ads_menu/panels/BrandedHud.h"
#include "dev_scenarios/ads_menu/panels/FullScreenAdPanel.h"

namespace Vantor::Ads::Engine::DebugMenu {

class PeloraUIInterstitialManager : public FullScreenAdPanel {
public:
    // Given to NativeInterface each time CreateAd runs, so every ad made by this panel uses the
    // same id.
    static constexpr std::int64_t PlaceholderAppLoadId = 123456789;

    PeloraUIInterstitialManager() : FullScreenAdPanel("PeloraUIInterstitialManager") {}
    // Extends the base's disposal by taking down the branded HUD.
    void Dispose() override;
    void Describe(engine::Fields& fields) override;

private:
    void Subscribe(PeloraManager& manager) override;
    void HandleAdLoaded();
    bool AdExists() const override { return Manager().IsInterstitialAdExists(_slotName); }
    void CreateAd() override;
    void PrecacheAd() override { Manager().PrecacheInterstitialAd(_slotName); }
    void ShowAd() override { Manager().ShowInterstitialAd(_slotName, Surface()); }
    void DestroyAd() override { Manager().DestroyInterstitialAd(_slotName); }

    engine::Ref<BrandedHud> brandedHud;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
