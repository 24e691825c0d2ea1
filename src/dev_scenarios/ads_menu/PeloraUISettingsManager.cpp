/*
 * Ties the controls of the settings menu to the stored preferences. OnCreated fills the controls
 * from storage, and later changes are written back under the same keys. The environment and
 * mediator handlers also tell the manager at once if there is one, whereas a toggle only stores
 * its value and updates a flag in Commons where one is bound. SetSettingsFromPrefs is the way by
 * which stored values reach the manager. The banner location is the exception: it goes to a static
 * of PeloraUIBannerManager and is not stored.
 */
#include "dev_scenarios/ads_menu/PeloraUISettingsManager.h"

#include "dev_scenarios/ads_menu/panels/PeloraUIBannerManager.h"
#include "engine/storage/preferences.h"

namespace Vantor::Ads::Engine::DebugMenu {

using engine::preferences;

namespace {

// Compares whole names, case included, and returns the first match. The argument otherwise has two
// uses: its type selects the enumeration to search, and its value is the result when no name fits,
// so an outdated name still yields a valid choice.
template <class Choice> Choice ChoiceNamed(const std::string& name, Choice otherwise) {
    for (const auto& member : NamesOf(otherwise).Members())
        if (member.name == name) return static_cast<Choice>(member.value);
    return otherwise;
}

// The values of NuvoEnvironment and Mediator count from 0, as the rows do.
template <class Choice> void FillDropDown(Tessaro::DropDown& dropDown, Choice selected) {
    std::vector<std::string> names;
    for (const auto& member : NamesOf(selected).Members()) names.push_back(member.name);
    // The rows go in before SetIndex refers to one of them. The selected value doubles as the row
    // number, so an enumeration with gaps in its values would not fit here.
    dropDown.UpdateItems(names, /*updateSelectedField=*/false);
    dropDown.SetIndex(static_cast<int>(selected));
}

}    // namespace

void PeloraUISettingsManager::Describe(engine::Fields& fields) {
    fields.Link("nuvoEnvironmentDropdown", nuvoEnvironmentDropdown);
    fields.Link("mediatorDropdown", mediatorDropdown);
    fields.Link("developmentModeToggle", developmentModeToggle);
    fields.Link("continueLoadingI12Toggle", continueLoadingI12Toggle);
    fields.Link("automatedInAppPurchaseTrackingEnabledToggle", automatedInAppPurchaseTrackingEnabledToggle);
    fields.Link("automationDialogEnabledToggle", automationDialogEnabledToggle);
    fields.Link("useSafeAreaOnlyForBannersToggle", useSafeAreaOnlyForBannersToggle);
    fields.Link("networksTestModeEnabledToggle", networksTestModeEnabledToggle);
    fields.Link("peloraSDKEnabledToggle", peloraSDKEnabledToggle);
    fields.Operation("OnSettingsEnvironmentSelected", this, &PeloraUISettingsManager::OnSettingsEnvironmentSelected);
    fields.Operation("OnMediatorSelected", this, &PeloraUISettingsManager::OnMediatorSelected);
    fields.Operation("OnSettingsBannerLocationSelected", this,
                     &PeloraUISettingsManager::OnSettingsBannerLocationSelected);
}

AdsRunner::NuvoEnvironment PeloraUISettingsManager::EnvironmentFromString(const std::string& name) {
    return ChoiceNamed(name, AdsRunner::NuvoEnvironment::production);
}

AdsRunner::Mediator PeloraUISettingsManager::MediatorFromString(const std::string& name) {
    return ChoiceNamed(name, AdsRunner::Mediator::gam);
}

// The default of 1 has to agree with the on-by-default binding of peloraSDKEnabledToggle in
// OnCreated; otherwise the toggle and this answer would differ until the key is first stored.
bool PeloraUISettingsManager::isPeloraSDKEnabled() { return preferences.GetInt(PeloraSDKEnabledKey, 1) != 0; }

// Needs an existing manager, as the pointer is dereferenced at once. A key that was never stored
// is skipped, so the manager then keeps its own value instead of receiving the default that the
// menu displays.
void PeloraUISettingsManager::SetSettingsFromPrefs() {
    PeloraManager& manager = *PeloraManager::Instance();
    if (preferences.Has(EnvironmentDropDownValueKey))
        manager.SetEnvironment(EnvironmentFromString(preferences.GetText(EnvironmentDropDownValueKey)));
    if (preferences.Has(MediatorKey)) manager.SetDefaultMediator(MediatorFromString(preferences.GetText(MediatorKey)));
    // Toggles are stored as integers, and a value other than 0 counts as on.
    const auto apply = [&](const char* key, void (PeloraManager::*set)(bool)) {
        if (preferences.Has(key)) (manager.*set)(preferences.GetInt(key) != 0);
    };
    apply(ContinueLoadingI12Key, &PeloraManager::SetContinueLoadingI12Enabled);
    apply(AutomatedInAppPurchaseTrackingEnabledKey, &PeloraManager::SetAutomatedInAppPurchaseTrackingEnabled);
    apply(NetworksTestModeEnabledKey, &PeloraManager::SetNetworksTestModeEnabled);
}

void PeloraUISettingsManager::OnCreated() {
    FillDropDown(*nuvoEnvironmentDropdown, EnvironmentFromString(preferences.GetText(EnvironmentDropDownValueKey)));
    FillDropDown(*mediatorDropdown, MediatorFromString(preferences.GetText(MediatorKey)));
    Bind(developmentModeToggle, DevelopmentModeEnabledKey);
    Bind(continueLoadingI12Toggle, ContinueLoadingI12Key);
    // The one toggle that starts off when nothing is stored; the others take the default of Bind.
    Bind(automatedInAppPurchaseTrackingEnabledToggle, AutomatedInAppPurchaseTrackingEnabledKey, /*mirror=*/nullptr,
         /*isOnByDefault=*/false);
    Bind(networksTestModeEnabledToggle, NetworksTestModeEnabledKey);
    Bind(automationDialogEnabledToggle, AutomationDialogEnabledKey, &Commons::ShowAutomationDialog);
    Bind(useSafeAreaOnlyForBannersToggle, UseSafeAreaOnlyForBannersKey, &Commons::UseSafeAreaForBanners);
    Bind(peloraSDKEnabledToggle, PeloraSDKEnabledKey, &Commons::PeloraSDKEnabled);
}

// Sets the toggle before subscribing, so the initial value does not pass through this handler and
// nothing is stored until a later change. That is also why the mirror is first set by hand. For
// example, with nothing under PeloraSDKEnabledKey, GetInt gives 1, the toggle goes on and
// Commons::PeloraSDKEnabled becomes true, yet the key stays absent.
void PeloraUISettingsManager::Bind(const Toggle& toggle, const char* key, bool* mirror, bool isOnByDefault) {
    toggle->SetValue(preferences.GetInt(key, isOnByDefault) != 0);
    if (mirror) *mirror = toggle->Value();
    // The handler outlives this call, so it captures both pointers by value. They must point to
    // static storage, as the key constants and the Commons flags do.
    _onToggles.Add(toggle->onToggle.Add([key, mirror](bool isOn) {
        if (mirror) *mirror = isOn;
        preferences.SetInt(key, isOn);
        preferences.Save();
    }));
}

void PeloraUISettingsManager::OnSettingsEnvironmentSelected(int index) {
    const auto environment = static_cast<AdsRunner::NuvoEnvironment>(index);
    // The name is stored, not the number, so a reordered enumeration does not change the meaning
    // of a stored choice. EnumName must give the spelling that ChoiceNamed looks up.
    preferences.SetText(EnvironmentDropDownValueKey, engine::EnumName(environment));
    if (const auto manager = PeloraManager::Instance()) manager->SetEnvironment(environment);
    Commons::ShowDebugUI(Commons::DebugUIType::Toast, "Environment changed to " + engine::EnumName(environment));
}

void PeloraUISettingsManager::OnMediatorSelected(int index) {
    const auto mediator = static_cast<AdsRunner::Mediator>(index);
    // Choosing the stored mediator again does nothing, so no restart is asked for. An unknown
    // stored name reads as gam, so choosing gam then returns here too and leaves that name in
    // place.
    if (mediator == MediatorFromString(preferences.GetText(MediatorKey))) return;
    preferences.SetText(MediatorKey, engine::EnumName(mediator));
    preferences.Save();
    if (const auto manager = PeloraManager::Instance()) manager->SetDefaultMediator(mediator);
    Commons::ShowDebugUI(Commons::DebugUIType::Toast, "Mediator changed to " + engine::EnumName(mediator) +
                                                          ". Restart the app to use the new mediator.");
}

// Row numbers have to match the values of BannerPosition, since no list of names is built for this
// control. The banner panel reads the new position when its SetBannerPosition next runs.
void PeloraUISettingsManager::OnSettingsBannerLocationSelected(int index) {
    PeloraUIBannerManager::bannerPosition = static_cast<BannerRectangle::BannerPosition>(index);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
