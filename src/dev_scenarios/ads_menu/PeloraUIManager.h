#pragma once
#include <map>
#include <string>
#include <vector>

#include "dev_scenarios/ads_menu/Commons.h"
#include "dev_scenarios/ads_menu/PeloraCell.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"

namespace Vantor::Ads::Engine::DebugMenu {

// The frame of the ads debug menu: walks the tree of ad slots that its file names, and opens the panel of a slot's
// format. Slots that a developer adds stay in the engine's preferences.
class PeloraUIManager : public engine::Component {
public:
    static constexpr const char *BANNER_KEY = "BAN", *PRESTITIAL_KEY = "PRE", *INTERSTITIAL_KEY = "I12",
                                *REWARDED_KEY = "RWD", *REWARDED_MULTIPLE_KEY = "RMD", *DAP_KEY = "DAP",
                                *CUSTOM_CONTENT_KEY = "CC";
    static constexpr const char *CUSTOM_KEY = "Custom", *CUSTOM_ADD_SLOT_KEY = "Add new custom Ad slot";

    void ShowMenu();
    void OnBackButtonPressed();
    void OnPauseButtonPressed();
    void OnSettingsButtonPressed();
    void OnImpressionDataButtonPressed();
    void OnPrivacyDataButtonPressed();
    void OnCustomAdSlotAddButtonPressed();
    void OnSessionStartReceived(AdsRunner::SDK sdk, const std::string& message);
    void OnSessionStartFailed(AdsRunner::SDK sdk, const std::string& message);

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    using NodeRef = engine::Ref<engine::Node>;

    void LoadCustomSlots();
    void HandleOnCellSelected(PeloraCell& cell);
    void BuildCells();
    engine::ValueMap CurrentNode() const;
    void ShowTitle();
    void displayAdd(const std::string& type, const std::string& slotName);
    std::map<std::string, NodeRef> AdPanels() const;    // by type code
    void DismissMenu();

    std::string configJSONFile;
    NodeRef versionPanel, layoutPanel, navigationPanel, settingsPanel, customAdSlotsPanel, impressionDataPanel,
        privacyDataPanel;
    NodeRef rewardedAdPanel, rewardedAdMultiplePanel, bannerAdPanel, prestitialAdPanel, interstitialAdPanel,
        dynamicAdPlacementPanel, customContentPanel;
    engine::Ref<PeloraCellList> selectionsPanel;
    engine::Ref<engine::Text> titleLabel;
    engine::Ref<engine::Image> managerControlImage;
    engine::SpritePtr pauseSprite, playSprite;
    engine::Ref<engine::InputField> customAdSlotType, customAdSlotName;

    engine::ValueMap _config;
    std::vector<std::string> _depth;                     // the path in the tree; empty while the menu is closed
    std::map<std::string, std::string> _customConfig;    // slot name to type code
    bool _atLeaf = false;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
