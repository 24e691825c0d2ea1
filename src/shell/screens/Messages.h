#pragma once
#include "shell/screens/BasicPopupModel.h"

// The usual message popups, which dim the screen below. Each can be adapted:
//
//     Messages::Notice(Util::Localized("video_not_ready_message")).WithOnTop().Build()
namespace Tessaro::Messages {

using Popup = BasicPopupModel::Builder;
using Action = std::function<void()>;

BasicPopupButton ClosingButton(PopupButtonType type, Action action = nullptr, std::string text = "");

Popup Notice(std::string message, BasicPopupButton button = ClosingButton(PopupButtonType::Check));
Popup Question(std::string message, BasicPopupButton left, BasicPopupButton right);

// Above screens that lie on the top layer themselves, and dims them.
void ShowOnTop(IBasicPopupManager& popups, std::string message, PopupButtonType button);

}    // namespace Tessaro::Messages
