/*
 * Builds the usual popups from one another: Question extends Notice, and ShowOnTop builds a Notice
 * and shows it at once. The others return a button or a builder, so a caller can still adapt it.
 */
#include "shell/screens/Messages.h"

namespace Tessaro::Messages {

BasicPopupButton ClosingButton(PopupButtonType type, Action action, std::string text) {
    return {
        .Type = type, .ButtonText = std::move(text), .ButtonAction = std::move(action), .IsDisposableOnAction = true};
}

Popup Notice(std::string message, BasicPopupButton button) {
    return Popup().SetMessage(std::move(message)).SetRightButton(std::move(button)).WithBackground().WithOnTop();
}

Popup Question(std::string message, BasicPopupButton left, BasicPopupButton right) {
    // The right button takes the place of Notice's single one, so both kinds share background and
    // order.
    return Notice(std::move(message), std::move(right)).SetLeftButton(std::move(left));
}

void ShowOnTop(IBasicPopupManager& popups, std::string message, PopupButtonType button) {
    popups.CreateBasicPopup(Notice(std::move(message), ClosingButton(button)).Build());
}

}    // namespace Tessaro::Messages
