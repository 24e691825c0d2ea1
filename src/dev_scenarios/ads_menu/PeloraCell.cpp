/*
 * Creates and removes the rows of a selection list. Add() loads a row beneath the scroll area's
 * content and connects its button, through OnCellSelected, to the caller's function; Clear()
 * undoes both for all rows.
 */
#include "dev_scenarios/ads_menu/PeloraCell.h"

#include "engine/scene/view_file.h"

namespace Vantor::Ads::Engine::DebugMenu {

void PeloraCell::Describe(engine::Fields& fields) {
    fields.Link("primaryLabel", primaryLabel);
    fields.Operation("OnCellSelectionButtonPushed", this, &PeloraCell::OnCellSelectionButtonPushed);
}

PeloraCell& PeloraCellList::Add(const std::string& id, const std::string& label,
                                std::function<void(PeloraCell&)> onSelected) {
    PeloraCell& cell = *engine::LoadView("AdsMenuCell", &ScrollArea().Content()->GetNode())->Get<PeloraCell>();
    // The label also names the node, while the id is what a handler can compare.
    cell.GetNode().SetName(label);
    cell.id = id;
    cell.primaryLabel->SetText(label);
    _onSelected.Add(cell.OnCellSelected, std::move(onSelected));
    return cell;
}

void PeloraCellList::Clear() {
    // The subscriptions go before the cells whose events they listen to.
    _onSelected.Clear();
    for (const auto& cell : ScrollArea().Content()->GetNode().Children()) cell->Destroy();
    ScrollArea().SetVerticalPosition(1);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
