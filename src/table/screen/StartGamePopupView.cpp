#include "table/screen/StartGamePopupView.h"

#include "engine/base/text.h"
#include "engine/scene/fields.h"
#include "shell/utils/LiveText.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void StartGamePopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("titleText", titleText);
    fields.Link("infoText", infoText);
    fields.Link("betText", betText);
    fields.Link("safeText", safeText);
    fields.Link("typeText", typeText);
    fields.Link("pair", pair);
    fields.Link("single", single);
    fields.Link("leaveButton", leaveButton);
    fields.Operation("OnClickLeaveTable", this, &StartGamePopupView::OnClickLeaveTable);
}

void StartGamePopupView::Show(std::int64_t bet, std::int64_t safe, bool isPair, int remainingPlayers, bool isTableFull,
                              float totalTime) {
    _totalTime = _remainingTime = static_cast<int>(totalTime);
    infoText->GetNode().SetActive(isTableFull);
    const char* waiting = remainingPlayers == 1 ? "start_popup_waiting_one" : "start_popup_waiting_plural";
    SetLiveText(*titleText, [=] {
        return isTableFull ? Util::Localized("start_popup_fulltable_title")
                           : Util::Localized(waiting, remainingPlayers);
    });
    SetLiveChips(*betText, bet);
    SetLiveChips(*safeText, safe);
    pair->GetNode().SetActive(isPair);
    single->GetNode().SetActive(!isPair);
    typeText->SetKey(isPair ? "pairs_capital" : "singles_capital");
    _isStartedTime = isTableFull;
    Show();
}

void StartGamePopupView::Show() {
    BaseView::Show();
    ResetTime();
}

void StartGamePopupView::Hide() {
    _isStartedTime = false;
    ResetTime();
    BaseView::Hide();
}

void StartGamePopupView::ResetTime() {
    _updatedTime = 0;
    _remainingTime = _totalTime;
}

void StartGamePopupView::OnUpdate(float seconds) {
    if (const bool canLeave = _updatedTime < static_cast<float>(_totalTime - 1);
        canLeave != leaveButton->IsInteractable())
        leaveButton->SetInteractable(canLeave);
    if (_isStartedTime && _remainingTime >= 1) {
        _updatedTime += seconds;
        _remainingTime = _totalTime - static_cast<int>(_updatedTime);
        infoText->SetText(engine::ToUpper(Util::Localized("autostart", _remainingTime), engine::Culture::Current()));
    }
    if (_remainingTime < 1) _isStartedTime = false;
}

void StartGamePopupView::OnClickLeaveTable() {
    _updatedTime = 0;
    _isStartedTime = false;
    if (_listener) _listener->OnClickLeaveTable();
}

}    // namespace Tessaro
