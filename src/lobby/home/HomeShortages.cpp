#include "lobby/home/HomeShortages.h"

#include "lobby/home/HomeScreen.h"

namespace Tessaro {

static std::string PopupId(PaymentType currency) { return "not_enough_" + engine::EnumName(currency); }

HomeShortages::HomeShortages(HomeScreen& screen) : _screen(screen), _popups(*screen.Locator, screen.Context) {}

void HomeShortages::ShowNotEnough(PaymentType currency, const std::string& reason) const {
    const Shortage shortage{.Currency = currency, .Reason = reason, .Kingdom = "super_wheel"};
    _screen.ShowPopup(_popups.Make(shortage).WithUniqueId(PopupId(currency)));
}

void HomeShortages::ShowOutOfChipsAtTable(const std::string& message, const std::string& reason) const {
    _screen.ShowPopup(_popups.Make({.Reason = reason}).SetMessage(message).WithUniqueId(PopupId(PaymentType::Chip)));
}

}    // namespace Tessaro
