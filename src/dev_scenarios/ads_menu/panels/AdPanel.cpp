/*
 * Holds what the ad panels share: it wires the buttons to the operations, sets which of them can
 * be pressed and reports events. Click handlers are added once at creation, while manager events
 * are subscribed on each enabling and dropped on disabling.
 */
#include "dev_scenarios/ads_menu/panels/AdPanel.h"

#include "engine/base/console.h"

namespace Vantor::Ads::Engine::DebugMenu {

// Each button is one bit, so a sum names a set: Precache | Show | Dispose is 2 + 4 + 16 = 22,
// which enables those three and disables Create and Hide. A button that the panel lacks is
// skipped.
void SlotButtons::EnableOnly(int buttons) const {
    const auto set = [buttons](const engine::Ref<Tessaro::UiButton>& button, Button which) {
        if (button) button->SetInteractable(buttons & which);
    };
    set(createButton, Create);
    set(precacheButton, Precache);
    set(showButton, Show);
    set(hideButton, Hide);
    set(disposeButton, Dispose);
}

void SlotButtons::Describe(engine::Fields& fields) {
    fields.Link("createButton", createButton, engine::Need::Optional);
    fields.Link("precacheButton", precacheButton, engine::Need::Optional);
    fields.Link("showButton", showButton, engine::Need::Optional);
    fields.Link("hideButton", hideButton, engine::Need::Optional);
    fields.Link("disposeButton", disposeButton, engine::Need::Optional);
}

void AdPanel::Describe(engine::Fields& fields) {
    fields.Value("autoCreate", autoCreate, engine::Need::Optional);
    fields.Link("slotNameLabel", slotNameLabel, engine::Need::Optional);
    buttons.Describe(fields);
}

void AdPanel::OnCreated() {
    OnClick(buttons.createButton, [this] { Create(); });
    OnClick(buttons.precacheButton, [this] { Precache(); });
    OnClick(buttons.showButton, [this] { Show(); });
    OnClick(buttons.hideButton, [this] { Hide(); });
    OnClick(buttons.disposeButton, [this] { Dispose(); });
}

void AdPanel::OnEnabled() {
    buttons.EnableOnly(SlotButtons::Create);
    if (PeloraManager::Instance()) Subscribe(Manager());
}

void AdPanel::OnDisabled() {
    // Unsubscribing comes first, so events raised during the disposal are not reported.
    _onEvents.Clear();
    if (PeloraManager::Instance()) Dispose();
}

void AdPanel::SetSlotName(const std::string& slotName) {
    // Stored before Create runs, so that the new ad can be made under this name. With autoCreate
    // on, setting a name is enough to create an ad without a click.
    _slotName = slotName;
    if (slotNameLabel) slotNameLabel->SetText(slotName);
    if (autoCreate) Create();
}

void AdPanel::OnClick(const engine::Ref<Tessaro::UiButton>& button, std::function<void()> action) {
    if (button) _onClicks.Add(button->AddOnClickListener(std::move(action)));
}

void AdPanel::Report(const char* eventName, const std::string& message, Kind kind) const {
    engine::console.Plain(engine::Format("{0}: {1} {2}", _className, eventName, message));
    ShowReport(message, kind);
}

void AdPanel::ShowReport(const std::string& message, Kind kind) {
    Commons::ShowDebugUI(kind == Kind::Toast ? Commons::DebugUIType::Toast : Commons::GetAutomationUIType(), message);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
