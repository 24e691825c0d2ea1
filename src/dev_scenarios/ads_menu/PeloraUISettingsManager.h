/*
 * Declares the menu component that edits the ads settings, along with the keys and static readers
 * that let code without an instance use the stored values. The static part turns stored text into
 * enumeration values and hands settings to the manager, while the instance part holds the controls
 * and their subscriptions. Both use the same keys, so what a control writes is what the static
 * functions read later.
 */
#pragma once
#include "dev_scenarios/ads_menu/Commons.h"
#include "engine/scene/fields.h"
#include "shell/ui/DropDown.h"
#include "shell/ui/ToggleButton.h"

namespace Vantor::Ads::Engine::DebugMenu {

// The settings of the ads debug menu. They stay in the engine's preferences; an unknown stored name counts as the
// default.
class PeloraUISettingsManager : public engine::Component {
public:
    // Changing the text of a key cuts the setting off from the value already stored under the old
    // text.
    static constexpr const char* DevelopmentModeEnabledKey = "PELORA.DevelopmentModeEnabled";
    static constexpr const char* ContinueLoadingI12Key = "PELORA.ContinueLoadingI12";
    static constexpr const char* MediatorKey = "PELORA.Mediator";
    // Holds the environment's name, not its row number.
    static constexpr const char* EnvironmentDropDownValueKey = "PELORA.EnvironmentDropDownValue";
    static constexpr const char* AutomatedInAppPurchaseTrackingEnabledKey =
        "PELORA.AutomatedInAppPurchaseTrackingEnabled";
    static constexpr const char* AutomationDialogEnabledKey = "PELORA.AutomationDialogEnabled";
    static constexpr const char* UseSafeAreaOnlyForBannersKey = "PELORA.UseSafeAreaOnlyForBannersEnabled";
    static constexpr const char* NetworksTestModeEnabledKey = "PELORA.NetworksTestModeEnabled";
    static constexpr const char* PeloraSDKEnabledKey = "PELORA.PeloraSDKEnabled";

    static void SetSettingsFromPrefs();    // gives the manager the stored ones
    static bool isPeloraSDKEnabled();
    // Falls back to production, as MediatorFromString does to gam.
    static AdsRunner::NuvoEnvironment EnvironmentFromString(const std::string& name);
    static AdsRunner::Mediator MediatorFromString(const std::string& name);

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    using Toggle = engine::Ref<Tessaro::ToggleButton>;

    // A mirror that is not null follows the toggle and must stay valid as long as the handler kept
    // in _onToggles.
    void Bind(const Toggle& toggle, const char* key, bool* mirror = nullptr, bool isOnByDefault = true);
    void OnSettingsEnvironmentSelected(int index);
    void OnMediatorSelected(int index);
    void OnSettingsBannerLocationSelected(int index);

    engine::Ref<Tessaro::DropDown> nuvoEnvironmentDropdown, mediatorDropdown;
    Toggle developmentModeToggle, continueLoadingI12Toggle, automatedInAppPurchaseTrackingEnabledToggle,
        automationDialogEnabledToggle, useSafeAreaOnlyForBannersToggle, networksTestModeEnabledToggle,
        peloraSDKEnabledToggle;
    engine::Subscriptions _onToggles;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
