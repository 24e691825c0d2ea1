#include "table/screen/BetweenGamesPopupView.h"

#include <cmath>

#include "engine/scene/fields.h"

namespace Tessaro {

void BetweenGamesPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("infoText", infoText);
    fields.Link("leaveButton", leaveButton);
    fields.Operation("OnClickLeaveTable", this, &BetweenGamesPopupView::OnClickLeaveTable);
}

void BetweenGamesPopupView::Hide() {
    _isStartedTime = false;
    _updatedTime = 0;
    BaseView::Hide();
}

void BetweenGamesPopupView::OnUpdate(float seconds) {
    if (const bool canLeave = _updatedTime < static_cast<float>(_totalTime - 1);
        canLeave != leaveButton->IsInteractable())
        leaveButton->SetInteractable(canLeave);
    if (!_isStartedTime) return;
    _updatedTime += seconds;
    const int secondsLeft = _totalTime - static_cast<int>(std::floor(_updatedTime));
    infoText->SetText(CountdownText(secondsLeft));
    if (secondsLeft > 0) return;
    _isStartedTime = false;
    OnCountdownOver();
}

void BetweenGamesPopupView::OnClickLeaveTable() {
    _updatedTime = 0;
    _isStartedTime = false;
    LeaveTable();
}

}    // namespace Tessaro
