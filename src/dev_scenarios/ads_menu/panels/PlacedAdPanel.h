#pragma once
#include "dev_scenarios/ads_menu/panels/AdPanel.h"

namespace Vantor::Ads::Engine::DebugMenu {

// The panel of an ad that lies over the game at a place of its own. It places the ad anew when the screen turns.
class PlacedAdPanel : public AdPanel {
public:
    void Create() override;
    void Show() override;
    void Hide() override;
    void Dispose() override;

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

protected:
    PlacedAdPanel(const char* className, std::string adName) : AdPanel(className), _adName(std::move(adName)) {}

    virtual bool AdExists() const = 0;
    virtual void CreateAd() = 0;
    virtual void PlaceAd() = 0;
    virtual void ShowAd() = 0;
    virtual void HideAd() = 0;
    virtual void DestroyAd() = 0;

private:
    engine::Routine MonitorOrientation();

    engine::Ref<engine::Text> deviceNameLabel;
    const std::string _adName;    // in the log
    engine::RoutineId _orientationMonitor;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
