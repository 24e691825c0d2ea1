#pragma once
#include <functional>
#include <string>

#include "shell/screens/BasicPopupModel.h"

// The message popups of the home screen. Each of their buttons closes them.
namespace Tessaro::HomeMessages {

using Popup = BasicPopupModel::Builder;
using Action = std::function<void()>;

Popup Notice(std::string message, Action onRead = nullptr);    // with one check button
Popup NotEnoughChips(Action buy);
Popup NotEnoughDiamonds(Action buy);
Popup OutOfChipsAtTable(const std::string& winnerName, Action buy);
Popup ConfirmQuitting(Action quit);

}    // namespace Tessaro::HomeMessages
