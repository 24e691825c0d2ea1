/*
 * Two views make up the panel: the list of line items that a load brings in, and the payload of
 * the item picked from it. Each has its own back button, and _activeItem ties the payload view to
 * the two URL buttons.
 */
#pragma once
#include <memory>

#include "dev_scenarios/ads_menu/PeloraCell.h"
#include "dev_scenarios/ads_menu/panels/AdPanel.h"
#include "engine/ui/input_field.h"

namespace Vantor::Ads::Engine::DebugMenu {

// Loads a slot's line items, shows the payload of each, and reports clicks on an address for it.
class PeloraUICustomContentManager : public AdPanel {
public:
    PeloraUICustomContentManager() : AdPanel("PeloraUICustomContentManager") {}

    void Create() override;
    // Returns no content itself: the outcome comes through the events hooked up in Subscribe,
    // which open the list or report the error.
    void Precache() override { Manager().LoadCustomContentLoader(_slotName); }
    void Dispose() override;

    void SlotsItemPanelBackButtonPushed();
    void LineItemJSONPanelBackButtonPushed();
    void URLHandleButtonPushed();
    void URLTrackButtonPushed();

    void OnEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    void Subscribe(PeloraManager& manager) override;
    void ShowLineItems(const std::vector<std::shared_ptr<CustomContent>>& customContents);
    void OnLineItemCellSelected(const std::shared_ptr<CustomContent>& item);

    engine::Ref<engine::Node> slotsItemPanel, lineItemJSONPanel;
    engine::Ref<PeloraCellList> lineItemCells;
    engine::Ref<engine::Text> slotsItemBackLabel, lineItemBackLabel, jsonLabel;
    engine::Ref<engine::InputField> urlInputField;
    // Shared ownership keeps the item usable after the list's cells are cleared.
    std::shared_ptr<CustomContent> _activeItem;    // while its payload is shown
};

}    // namespace Vantor::Ads::Engine::DebugMenu
