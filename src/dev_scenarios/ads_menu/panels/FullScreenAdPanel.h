#pragma once
#include "dev_scenarios/ads_menu/panels/AdPanel.h"

namespace Vantor::Ads::Engine::DebugMenu {

// The panel of an ad that is loaded and then shown over the whole screen.
class FullScreenAdPanel : public AdPanel {
public:
    void Create() override;
    void Precache() override;
    void Show() override;
    void Dispose() override;

protected:
    using AdPanel::AdPanel;
    std::string Surface() const { return _slotName + ShowButtonSuffix; }

    virtual bool AdExists() const = 0;
    virtual void CreateAd() = 0;
    virtual void PrecacheAd() = 0;
    virtual void ShowAd() = 0;
    virtual void DestroyAd() = 0;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
