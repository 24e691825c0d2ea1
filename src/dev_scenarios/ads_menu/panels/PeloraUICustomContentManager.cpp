/*
 * Runs the custom content loader of one slot from a debug panel. A loaded event fills a list with
 * one cell per line item, and selecting a cell makes that item the active one and opens its JSON
 * payload. The URL buttons send the text of the input field to the active item, so they do nothing
 * until an item is selected. Closing the payload drops the active item, while closing the list
 * drops only the cells.
 */
#include "dev_scenarios/ads_menu/panels/PeloraUICustomContentManager.h"

#include "engine/base/console.h"

namespace Vantor::Ads::Engine::DebugMenu {

void PeloraUICustomContentManager::Describe(engine::Fields& fields) {
    AdPanel::Describe(fields);
    fields.Link("slotsItemPanel", slotsItemPanel);
    fields.Link("slotsItemBackLabel", slotsItemBackLabel);
    fields.Link("lineItemCells", lineItemCells);
    fields.Link("lineItemJSONPanel", lineItemJSONPanel);
    fields.Link("lineItemBackLabel", lineItemBackLabel);
    fields.Link("jsonLabel", jsonLabel);
    fields.Link("urlInputField", urlInputField);
    fields.Operation("SlotsItemPanelBackButtonPushed", this,
                     &PeloraUICustomContentManager::SlotsItemPanelBackButtonPushed);
    fields.Operation("LineItemJSONPanelBackButtonPushed", this,
                     &PeloraUICustomContentManager::LineItemJSONPanelBackButtonPushed);
    fields.Operation("URLHandleButtonPushed", this, &PeloraUICustomContentManager::URLHandleButtonPushed);
    fields.Operation("URLTrackButtonPushed", this, &PeloraUICustomContentManager::URLTrackButtonPushed);
}

void PeloraUICustomContentManager::OnEnabled() {
    AdPanel::OnEnabled();
    // Goes through the back button's handler so that an item left active by an earlier visit is
    // released along with its text. The list is merely hidden below, since ShowLineItems clears
    // the cells before it refills them.
    LineItemJSONPanelBackButtonPushed();
    slotsItemPanel->SetActive(false);
    buttons.EnableOnly(SlotButtons::Precache);
}

void PeloraUICustomContentManager::Create() {
    Manager().CreateCustomContentLoader(_slotName);
    buttons.EnableOnly(SlotButtons::Precache | SlotButtons::Dispose);
}

void PeloraUICustomContentManager::Dispose() {
    Manager().DestroyCustomContentLoader(_slotName);
    buttons.EnableOnly(SlotButtons::Precache);
}

void PeloraUICustomContentManager::Subscribe(PeloraManager& manager) {
    using Content = CustomContentLoader::ContentLoadedEventArgs;
    using Click = CustomContentLoader::ClickEventArgs;
    // The event carries the slot it belongs to, and IsOwn decides whether this panel reacts; the
    // other three handlers test it the same way.
    Listen(manager.OnCustomContentLoaded, [this](AdObject&, const Content& content) {
        if (IsOwn(content.adSlotName)) ShowLineItems(content.customContents);
    });
    // Failure arrives with the same argument type as success; here errorMessage is read instead of
    // customContents.
    Listen(manager.OnCustomContentFailedToLoad, [this](AdObject&, const Content& content) {
        if (IsOwn(content.adSlotName)) Report("HandleContentFailedToLoad", "Error message: " + content.errorMessage);
    });
    Listen(manager.OnCustomContentFailedHandleClick, [this](AdObject&, const Click& click) {
        if (IsOwn(click.adSlotName)) Report("HandleFailedClickHandle", "Failed to handle click: " + click.urlString);
    });
    Listen(manager.OnCustomContentHandledClick, [this](AdObject&, const Click& click) {
        if (IsOwn(click.adSlotName))
            Report("HandleSucceededClickHandle", "Successfully handled click: " + click.urlString);
    });
}

void PeloraUICustomContentManager::ShowLineItems(const std::vector<std::shared_ptr<CustomContent>>& customContents) {
    slotsItemPanel->SetActive(true);
    // The heading takes its slot name from the first item, so an empty result must be caught
    // before front() is called. It then shows "< (Unknown)" above a list without cells.
    slotsItemBackLabel->SetText("< " + (customContents.empty() ? "(Unknown)" : customContents.front()->slotName));
    lineItemCells->Clear();
    for (std::size_t i = 0; i < customContents.size(); ++i) {
        // Copies the pointer because the cell's callback captures it and runs after this call has
        // returned, when the event's vector may be gone. Two items get the keys "0" and "1".
        const std::shared_ptr<CustomContent> item = customContents[i];
        lineItemCells->Add(std::to_string(i), "Line item: " + item->lineItemId,
                           [this, item](PeloraCell&) { OnLineItemCellSelected(item); });
    }
}

void PeloraUICustomContentManager::OnLineItemCellSelected(const std::shared_ptr<CustomContent>& item) {
    _activeItem = item;
    lineItemJSONPanel->SetActive(true);
    lineItemBackLabel->SetText("< " + item->slotName);
    jsonLabel->SetText(item->JSONPayloadString);
}

void PeloraUICustomContentManager::SlotsItemPanelBackButtonPushed() {
    // Leaves _activeItem alone; only the payload's own back button releases it.
    lineItemCells->Clear();
    slotsItemPanel->SetActive(false);
}

void PeloraUICustomContentManager::LineItemJSONPanelBackButtonPushed() {
    _activeItem.reset();
    jsonLabel->SetText("");
    lineItemJSONPanel->SetActive(false);
}

void PeloraUICustomContentManager::URLHandleButtonPushed() {
    // Without a selected item there is no address to report for, so neither the log nor the item
    // is touched.
    if (!_activeItem) return;
    engine::console.Plain("handling: " + urlInputField->GetText());
    _activeItem->TrackAndHandleClicked(urlInputField->GetText());
}

void PeloraUICustomContentManager::URLTrackButtonPushed() {
    if (!_activeItem) return;
    engine::console.Plain("tracking: " + urlInputField->GetText());
    // Calls TrackClicked alone, where the handler above calls TrackAndHandleClicked.
    _activeItem->TrackClicked(urlInputField->GetText());
}

}    // namespace Vantor::Ads::Engine::DebugMenu
