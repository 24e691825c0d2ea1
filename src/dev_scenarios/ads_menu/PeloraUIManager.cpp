/*
 * Drives the ads debug menu as a walk through a tree of slots read from a JSON file. _depth holds
 * the path from the root, and BuildCells() turns the node at its end into either a list of cells
 * or, at a slot, the ad panel of its type. Choosing a cell lengthens the path and the back button
 * shortens it until the menu closes. Slots added by hand live beside the tree in _customConfig,
 * which is filled from the preferences at creation and extended by the add panel.
 */
#include "dev_scenarios/ads_menu/PeloraUIManager.h"

#include <algorithm>

#include "core_runtime/json/Json.h"
#include "dev_scenarios/ads_menu/PeloraUIImpressionDataManager.h"
#include "dev_scenarios/ads_menu/panels/AdPanel.h"
#include "engine/base/console.h"
#include "engine/base/text.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"

namespace Vantor::Ads::Engine::DebugMenu {

namespace {

// The types for which a slot can be added by hand. Each code is also the preferences key under
// which its slot names are stored, so changing one loses sight of the names saved before.
constexpr const char* CustomSlotTypes[] = {PeloraUIManager::BANNER_KEY, PeloraUIManager::PRESTITIAL_KEY,
                                           PeloraUIManager::INTERSTITIAL_KEY, PeloraUIManager::REWARDED_KEY,
                                           PeloraUIManager::CUSTOM_CONTENT_KEY};
constexpr const char *RootMember = "ad_slots", *SlotNameMember = "ad_slot_name", *TypeMember = "type";

// A missing member and one that isn't text both give an empty string; as a type, that opens no
// panel.
std::string MemberText(const engine::ValueMap& node, const char* member) {
    const engine::Value* value = node.Find(member);
    return value && value->Text() ? *value->Text() : "";
}

void TogglePanel(engine::Node& panel) { panel.SetActive(!panel.IsActive()); }

}    // namespace

void PeloraUIManager::Describe(engine::Fields& fields) {
    fields.Value("configJSONFile", configJSONFile);
    fields.Value("pauseSprite", pauseSprite);
    fields.Value("playSprite", playSprite);
    fields.Link("versionPanel", versionPanel);
    fields.Link("layoutPanel", layoutPanel);
    fields.Link("navigationPanel", navigationPanel);
    fields.Link("titleLabel", titleLabel);
    fields.Link("managerControlImage", managerControlImage);
    fields.Link("selectionsPanel", selectionsPanel);
    fields.Link("settingsPanel", settingsPanel);
    fields.Link("impressionDataPanel", impressionDataPanel);
    fields.Link("privacyDataPanel", privacyDataPanel);
    fields.Link("rewardedAdPanel", rewardedAdPanel);
    fields.Link("rewardedAdMultiplePanel", rewardedAdMultiplePanel);
    fields.Link("bannerAdPanel", bannerAdPanel);
    fields.Link("prestitialAdPanel", prestitialAdPanel);
    fields.Link("interstitialAdPanel", interstitialAdPanel);
    fields.Link("dynamicAdPlacementPanel", dynamicAdPlacementPanel);
    fields.Link("customContentPanel", customContentPanel);
    fields.Link("customAdSlotsPanel", customAdSlotsPanel);
    fields.Link("customAdSlotType", customAdSlotType);
    fields.Link("customAdSlotName", customAdSlotName);
    fields.Operation("ShowMenu", this, &PeloraUIManager::ShowMenu);
    fields.Operation("OnBackButtonPressed", this, &PeloraUIManager::OnBackButtonPressed);
    fields.Operation("OnPauseButtonPressed", this, &PeloraUIManager::OnPauseButtonPressed);
    fields.Operation("OnSettingsButtonPressed", this, &PeloraUIManager::OnSettingsButtonPressed);
    fields.Operation("OnImpressionDataButtonPressed", this, &PeloraUIManager::OnImpressionDataButtonPressed);
    fields.Operation("OnPrivacyDataButtonPressed", this, &PeloraUIManager::OnPrivacyDataButtonPressed);
    fields.Operation("OnCustomAdSlotAddButtonPressed", this, &PeloraUIManager::OnCustomAdSlotAddButtonPressed);
}

// If the file is missing or holds no object, _config stays empty and the menu opens with an empty
// list.
void PeloraUIManager::OnCreated() {
    if (engine::files::FileExists(configJSONFile))
        if (const auto tree = Core::JsonUtil::Json::Deserialize(engine::files::ReadText(configJSONFile)).Map())
            _config = *tree;
    selectionsPanel->GetNode().SetActive(false);
    LoadCustomSlots();
}

// --- opening and closing

void PeloraUIManager::ShowMenu() {
    GetNode().SetActive(true);
    engine::console.Plain("setting PresentSelectionsPanel");
    for (const NodeRef& panel : {versionPanel, layoutPanel, navigationPanel}) panel->SetActive(true);
    // Each opening begins at the root, whatever path was open before.
    _depth = {RootMember};
    BuildCells();
}

void PeloraUIManager::DismissMenu() {
    selectionsPanel->Clear();
    selectionsPanel->GetNode().SetActive(false);
    for (const NodeRef& panel : {versionPanel, layoutPanel, navigationPanel}) panel->SetActive(false);
}

// Closes one thing per press, and shortens the path only when no overlay is open. With both
// settings and privacy data open, the first press closes privacy data and the second the settings.
void PeloraUIManager::OnBackButtonPressed() {
    versionPanel->SetActive(true);
    if (settingsPanel->IsActive() && !privacyDataPanel->IsActive()) return settingsPanel->SetActive(false);
    if (impressionDataPanel->IsActive()) return impressionDataPanel->SetActive(false);
    if (privacyDataPanel->IsActive()) return privacyDataPanel->SetActive(false);
    _atLeaf = false;
    // From ad_slots/Custom this leads back to ad_slots; from ad_slots alone it empties the path,
    // which closes the menu.
    if (!_depth.empty()) _depth.pop_back();
    if (_depth.empty()) return DismissMenu();
    // Which panel is open isn't recorded, so all of them are hidden.
    for (const auto& [type, panel] : AdPanels()) panel->SetActive(false);
    customAdSlotsPanel->SetActive(false);
    BuildCells();
}

// --- the tree

// A path element that names no branch is skipped.
engine::ValueMap PeloraUIManager::CurrentNode() const {
    // Walks by pointer within _config and copies only the node it ends at.
    const engine::ValueMap* node = &_config;
    for (const std::string& element : _depth)
        if (const engine::Value* member = node->Find(element); member && member->Map()) node = member->Map().get();
    return *node;
}

// Leaves out the root: ad_slots, Custom, Mine gives "Custom/Mine". The path must not be empty,
// since the range starts at its second element.
void PeloraUIManager::ShowTitle() { titleLabel->SetText(engine::Join({_depth.begin() + 1, _depth.end()}, "/")); }

void PeloraUIManager::BuildCells() {
    ShowTitle();
    selectionsPanel->Clear();
    const engine::ValueMap node = CurrentNode();
    // A node with a slot name is a slot, not a branch: its panel opens at once, and the list stays
    // cleared.
    _atLeaf = node.Has(SlotNameMember);
    if (_atLeaf) return displayAdd(MemberText(node, TypeMember), MemberText(node, SlotNameMember));

    std::vector<std::string> names;
    for (const auto& [name, member] : node) names.push_back(name);
    // Anywhere below a Custom branch, the entry for adding comes first, then the branch's own
    // names, then the slots added by hand.
    if (std::find(_depth.begin() + 1, _depth.end(), CUSTOM_KEY) != _depth.end()) {
        names.insert(names.begin(), CUSTOM_ADD_SLOT_KEY);
        for (const auto& [name, type] : _customConfig) names.push_back(name);
    }
    constexpr engine::Color blue{0, 0, 1, 1}, black{0, 0, 0, 1};
    selectionsPanel->GetNode().SetActive(true);
    for (const std::string& name : names) {
        // Matches the letters anywhere and in either case, so "iOS_Banner" gets no cell. Slots
        // added by hand are filtered too.
        if (engine::ToLower(name).find("ios") != std::string::npos) continue;
        PeloraCell& cell =
            selectionsPanel->Add(name, name, [this](PeloraCell& selected) { HandleOnCellSelected(selected); });
        cell.primaryLabel->SetColor(name == CUSTOM_KEY || name == CUSTOM_ADD_SLOT_KEY ? blue : black);
    }
}

void PeloraUIManager::HandleOnCellSelected(PeloraCell& cell) {
    engine::console.Plain("HandleOnCellSelected: " + cell.GetNode().Name());
    // The walk goes on below, so this entry becomes a path element as well. CurrentNode() skips it
    // as long as the tree has no such branch, and one press of back then returns from the add
    // panel to the Custom list.
    if (cell.id == CUSTOM_ADD_SLOT_KEY) customAdSlotsPanel->SetActive(true);
    // A slot added by hand has no node in the tree, so its type comes from the map and its panel
    // opens without BuildCells(). The name still joins the path, for the title and for the way
    // back.
    if (const auto custom = _customConfig.find(cell.id); custom != _customConfig.end()) {
        _depth.push_back(cell.id);
        ShowTitle();
        displayAdd(custom->second, cell.id);
    } else if (!_atLeaf) {
        _depth.push_back(cell.id);
        BuildCells();
    }
}

std::map<std::string, PeloraUIManager::NodeRef> PeloraUIManager::AdPanels() const {
    return {{REWARDED_KEY, rewardedAdPanel},
            {REWARDED_MULTIPLE_KEY, rewardedAdMultiplePanel},
            {BANNER_KEY, bannerAdPanel},
            {PRESTITIAL_KEY, prestitialAdPanel},
            {INTERSTITIAL_KEY, interstitialAdPanel},
            {DAP_KEY, dynamicAdPlacementPanel},
            {CUSTOM_CONTENT_KEY, customContentPanel}};
}

void PeloraUIManager::displayAdd(const std::string& type, const std::string& slotName) {
    selectionsPanel->GetNode().SetActive(false);
    // Tells the impression form which kind to show; DAP counts as a banner here.
    PeloraUIImpressionDataManager::isBanner = type == BANNER_KEY || type == DAP_KEY;
    // The map is a temporary, so the reference is copied out of it. An unknown type yields a null
    // reference, and no panel opens.
    const NodeRef panel = AdPanels()[type];
    if (!panel) return;
    panel->SetActive(true);
    panel->GetInChildren<IPeloraAdPanel>()->SetSlotName(slotName);
}

// --- custom slots, stored under their type code as ":first:second"

void PeloraUIManager::LoadCustomSlots() {
    for (const char* type : CustomSlotTypes) {
        // ":first:second" splits into an empty text, "first" and "second", so the names start at
        // index 1. A name stored under two types ends up with the one later in CustomSlotTypes.
        const std::vector<std::string> names = engine::Split(engine::preferences.GetText(type), ":");
        for (std::size_t i = 1; i < names.size(); ++i) _customConfig[names[i]] = type;
    }
}

void PeloraUIManager::OnCustomAdSlotAddButtonPressed() {
    const std::string type = customAdSlotType->GetText(), name = customAdSlotName->GetText();
    // The colon separates the stored names: "a:b" would come back as two slots.
    if (name.find(':') != std::string::npos) {
        Commons::ShowDebugUI(Commons::DebugUIType::Toast, "A slot name can't contain ':'.");
    } else if (std::ranges::find(CustomSlotTypes, type) != std::end(CustomSlotTypes)) {
        // The map serves the running menu, as LoadCustomSlots() runs only at creation; the
        // preferences serve the next one. The type must be exactly one of the codes, such as
        // "BAN"; with another, nothing is stored.
        _customConfig[name] = type;
        engine::preferences.SetText(type, engine::preferences.GetText(type) + ":" + name);
        customAdSlotType->SetText("");
        customAdSlotName->SetText("");
    }
    // Runs after a refused entry too. It hides the add panel, takes its element off the path and
    // rebuilds the Custom list, where a new slot then shows. An open overlay would be closed first
    // instead.
    OnBackButtonPressed();
}

// --- the bar

void PeloraUIManager::OnPauseButtonPressed() {
    const auto manager = PeloraManager::Instance();
    // Read once before the switch, so that the picture and the call follow the same state.
    const bool wasPaused = manager->IsPaused();
    managerControlImage->SetSprite(wasPaused ? playSprite : pauseSprite);
    if (wasPaused) manager->Resume();
    else manager->Pause();
}

void PeloraUIManager::OnSettingsButtonPressed() { TogglePanel(*settingsPanel); }
void PeloraUIManager::OnPrivacyDataButtonPressed() { TogglePanel(*privacyDataPanel); }

void PeloraUIManager::OnImpressionDataButtonPressed() {
    // The version panel makes way for the form; the back button and the form's own OnClose() show
    // it again.
    versionPanel->SetActive(false);
    TogglePanel(*impressionDataPanel);
}

// Only reports to the console, as does the failure handler below; neither touches the path or the
// panels.
void PeloraUIManager::OnSessionStartReceived(AdsRunner::SDK sdk, const std::string&) {
    engine::console.Plain(engine::EnumName(sdk) + " started successfully!");
}

void PeloraUIManager::OnSessionStartFailed(AdsRunner::SDK sdk, const std::string& message) {
    engine::console.Error(engine::EnumName(sdk) + " failed to start. Error: " + message);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
