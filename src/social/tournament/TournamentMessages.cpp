#include "social/tournament/TournamentMessages.h"

#include "shell/utils/Util.h"

namespace Tessaro::TournamentMessages {
namespace {

using enum PopupButtonType;
using Util::Localized;

BasicPopupModel::Builder Saying(const std::string& text) {
    return BasicPopupModel::Builder().SetMessage(text).WithUniqueId(text);
}

BasicPopupButton Closing(PopupButtonType type, Action action = nullptr, std::string label = "") {
    return {
        .Type = type, .ButtonText = std::move(label), .ButtonAction = std::move(action), .IsDisposableOnAction = true};
}

BasicPopupModel::Builder Asking(const char* key, BasicPopupButton yes) {
    return Saying(Localized(key)).SetLeftButton(Closing(Close)).SetRightButton(std::move(yes));
}

}    // namespace

Model Notice(const std::string& text) {
    return Saying(text.empty() ? Localized("tournament_general_error") : text)
        .SetRightButton(Closing(Close))
        .WithBackground()
        .Build();
}

Model LevelTooLow(int minLevel) {
    return Saying(Localized("tournament_level_warning_text", minLevel)).SetRightButton(Closing(Check)).Build();
}

Model LimitReached() {
    return Saying(Localized("tournament_attend_limit"))
        .SetRightButton(Closing(Check))
        .WithOnTop()
        .WithBackground()
        .Build();
}

Model NotEnough(const char* messageKey, Action buy) {
    return Asking(messageKey, Closing(GreenWithText, std::move(buy), Localized("buy_now"))).WithBackground().Build();
}

Model LastChance(Action giveUp) {
    return Asking("tournament_last_chance_text", Closing(Check, std::move(giveUp))).Build();
}

Model Draw() {
    return Saying(Localized("tournament_draw_text")).SetRightButton(Closing(Check)).WithForegroundClick().Build();
}

Model ConfirmLeaving(Action leave) {
    const BasicPopupButton yes = Closing(GreenWithText, std::move(leave), Localized("playscreen_menu_leave_table"));
    return Asking("tournament_leave_table_text", yes).WithForegroundClick().Build();
}

}    // namespace Tessaro::TournamentMessages
