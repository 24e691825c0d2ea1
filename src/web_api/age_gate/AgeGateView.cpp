/*
 * Shows either the choice of an age range or the waiting panel, and passes the player's presses to
 * the listener. SetAgeRanges lays out the buttons, SetAgeGateState picks the panel, and SetTimer
 * keeps the countdown and the update button current. The view stores just the selected index; each
 * decision is left to the listener.
 */
#include "web_api/age_gate/AgeGateView.h"

#include "engine/base/format.h"
#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void AgeGateView::Describe(engine::Fields& fields) {
    using Listener = IAgeGateListener;
    BaseView::Describe(fields);
    fields.Link("rangePanel", rangePanel);
    fields.Link("waitingPanel", waitingPanel);
    fields.Link("approveButton", approveButton);
    fields.Link("updateButton", updateButton);
    fields.Link("countdownText", countdownText);
    fields.Link("playerIdText", playerIdText);
    fields.Links("rangeButtons", rangeButtons);
    fields.Links("rangeLabels", rangeLabels);
    fields.Links("selectionMarks", selectionMarks);
    fields.Value("rangesWidth", rangesWidth);
    fields.Value("rangeGap", rangeGap);
    fields.Operation("OnRangeSelected", this, &AgeGateView::OnRangeSelected);
    fields.Operation("OnApprovePressed", this, &AgeGateView::OnApprovePressed);
    fields.Operation("OnUpdatePressed", this, &AgeGateView::OnUpdatePressed);
    fields.Operation("OnPrivacyPressed", _listener, &Listener::OnPrivacyButtonPressed);
    fields.Operation("OnTermsPressed", _listener, &Listener::OnTermsOfServicePressed);
    fields.Operation("OnDeletePressed", _listener, &Listener::OnDeleteButtonClicked);
    fields.Operation("OnCustomerServicePressed", _listener, &Listener::OnCustomerServicePressed);
}

void AgeGateView::SetAgeGateState(AgeGateState state) {
    // These two states have no panel, so the view stays as it was.
    if (state == AgeGateState::None || state == AgeGateState::Approved) return;
    rangePanel->SetActive(state == AgeGateState::ApproveRequired);
    waitingPanel->SetActive(state != AgeGateState::ApproveRequired);
    // In the waiting state the button starts disabled, and SetTimer enables it when the time is
    // up.
    updateButton->SetInteractable(state == AgeGateState::NotApproved);
    // Drops an earlier choice, so the approve button stays disabled until a range is picked again.
    OnRangeSelected(NoRange);
}

void AgeGateView::SetAgeRanges(const std::vector<RegionalAgeRange>& ranges) {
    std::vector<engine::Rectangle*> shown;
    // Goes by the buttons: ranges beyond them aren't shown, and buttons without a readable range
    // are hidden. A hidden button doesn't shift the others, so a button's position remains the
    // index of its range.
    for (std::size_t i = 0; i < rangeButtons.size(); ++i) {
        const std::string text = i < ranges.size() ? ranges[i].RangeText : "";
        rangeLabels.at(i)->SetText(text);
        rangeButtons[i]->GetNode().SetActive(!text.empty());
        if (!text.empty()) shown.push_back(rangeButtons[i].Get());
    }
    // The shown buttons share the row with a gap between each two. A width of 580, a gap of 20 and
    // three buttons give 600 / 3 - 20 = 180 each. With none shown the loop doesn't run, so nothing
    // is divided by zero.
    for (engine::Rectangle* button : shown)
        button->SetSize({(rangesWidth + rangeGap) / static_cast<float>(shown.size()) - rangeGap, button->Height()});
}

void AgeGateView::SetTimer(std::int64_t seconds) {
    constexpr int minute = 60, hour = 60 * minute;
    // CooldownOver is -1 and so counts as finished, like 0.
    updateButton->SetInteractable(seconds < 1);
    if (seconds < 1) return countdownText->SetKey("age_gate_waiting_popup_content_header");
    // 3725 seconds become 01:02:05. Hours aren't carried into days, so 90000 seconds become
    // 25:00:00.
    const std::string time =
        engine::Format("{0:D2}:{1:D2}:{2:D2}", seconds / hour, seconds % hour / minute, seconds % minute);
    countdownText->SetText(Util::Localized("age_gate_waiting_popup_content_countdown_header", time));
}

void AgeGateView::SetPlayerId(const std::string& id) {
    playerIdText->SetText(Util::Localized("age_gate_waiting_popup_playerid", id));
}

void AgeGateView::OnRangeSelected(int index) {
    _selectedRange = index;
    approveButton->SetInteractable(index != NoRange);
    // NoRange equals no position, so it clears all the marks.
    for (int i = 0; const auto& mark : selectionMarks) mark->SetActive(i++ == index);
}

void AgeGateView::OnApprovePressed() {
    if (_listener && _selectedRange != NoRange) _listener->OnApprovePressed(_selectedRange);
}

void AgeGateView::OnUpdatePressed() {
    // Only asks for the change; the panels switch when SetAgeGateState is called.
    if (_listener) _listener->ChangeState(AgeGateState::ApproveRequired);
}

}    // namespace Tessaro
