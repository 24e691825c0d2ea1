#include "table/screen/StartGamePopupView.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/scene/fields.h"
#include "shell/utils/LiveText.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void StartGamePopupView::Describe(engine::Fields& fields) {
    BetweenGamesPopupView::Describe(fields);
    fields.Link("titleText", titleText);
    fields.Link("betText", betText);
    fields.Link("safeText", safeText);
    fields.Link("typeText", typeText);
    fields.Link("pair", pair);
    fields.Link("single", single);
}

void StartGamePopupView::Show(std::int64_t bet, std::int64_t safe, bool isPair, int remainingPlayers, bool isTableFull,
                              float totalTime, float timePassed) {
    _totalTime = static_cast<int>(totalTime);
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
    _isStartedTime = isTableFull && _totalTime > 0;
    Show();
    _updatedTime = std::min(timePassed, totalTime);
}

void StartGamePopupView::Show() {
    BaseView::Show();
    _updatedTime = 0;
}

std::string StartGamePopupView::CountdownText(int secondsLeft) const {
    return engine::ToUpper(Util::Localized("autostart", secondsLeft), engine::Culture::Current());
}

void StartGamePopupView::LeaveTable() {
    if (_listener) _listener->OnClickLeaveTable();
}

}    // namespace Tessaro
