#pragma once
#include "shell/screens/BasicPopupModel.h"

// The usual message popups, which dim the screen below, whichever it is. Each can be adapted:
//
//     Messages::Notice(Util::Localized("seat_lost")).ComingUnasked().Build()
namespace Tessaro::Messages {

using Popup = BasicPopupModel::Builder;
using Action = std::function<void()>;

BasicPopupButton ClosingButton(PopupButtonType type, Action action = nullptr, std::string text = "");

Popup Notice(std::string message, BasicPopupButton button = ClosingButton(PopupButtonType::Check));
Popup Question(std::string message, BasicPopupButton left, BasicPopupButton right);

void ShowOnTop(IBasicPopupManager& popups, std::string message, PopupButtonType button);

}    // namespace Tessaro::Messages
