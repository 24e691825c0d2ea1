#include "social/tournament/TournamentMessages.h"

#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"

namespace Tessaro::TournamentMessages {

using enum PopupButtonType;
using Messages::ClosingButton;
using Util::Localized;

static Model Once(const Messages::Popup& popup) {
    const Model model = popup.Build();
    model->UniqueId = model->Message;
    return model;
}

// Doesn't dim the screen below.
static Model Bright(const Messages::Popup& popup) {
    const Model model = Once(popup);
    model->CanShowBackground = false;
    return model;
}

Model Notice(const std::string& text) {
    const std::string message = text.empty() ? Localized("tournament_general_error") : text;
    return Once(Messages::Notice(message, ClosingButton(Close)));
}

Model Inactive() {
    const Model notice = Notice(Localized("tournament_inactive_error"));
    notice->UniqueId = OverId;
    return notice;
}

Model RunLost() {
    const Model notice = Notice(Localized("tournament_lose_popup_text"));
    notice->ComesUnasked = true;
    return notice;
}

Model LevelTooLow(int minLevel) {
    return Bright(Messages::Notice(Localized("tournament_level_warning_text", minLevel)));
}

Model LimitReached() { return Once(Messages::Notice(Localized("tournament_attend_limit"))); }

Model LastChance(Action giveUp) {
    return Bright(Messages::Question(Localized("tournament_last_chance_text"), ClosingButton(Close),
                                     ClosingButton(Check, std::move(giveUp))));
}

Model Draw() {
    return Bright(Messages::Notice(Localized("tournament_draw_text")).WithForegroundClick().ComingUnasked());
}

Model ConfirmLeaving(Action leave) {
    const auto yes = ClosingButton(GreenWithText, std::move(leave), Localized("playscreen_menu_leave_table"));
    return Bright(
        Messages::Question(Localized("tournament_leave_table_text"), ClosingButton(Close), yes).WithForegroundClick());
}

}    // namespace Tessaro::TournamentMessages
