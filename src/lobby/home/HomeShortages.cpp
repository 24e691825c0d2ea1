#include "lobby/home/HomeShortages.h"

#include "lobby/home/HomeScreen.h"
#include "shell/utils/Util.h"
#include "store/Shortage.h"
#include "store/models/StoreData.h"

namespace Tessaro {

using Util::Localized;

static constexpr char ChipsPopupId[] = "lobby_not_enough_chips";

HomeShortages::HomeShortages(HomeScreen& screen) : _screen(screen), _storeData(screen.Locator->Require<StoreData>()) {}

void HomeShortages::ShowNotEnough(PaymentType currency, const std::string& reason) const {
    const Shortage shortage{.Currency = currency, .Reason = reason, .Kingdom = "super_wheel"};
    const auto buy = shortage.WayToStore(_screen.Context, _storeData);
    if (currency == PaymentType::Chip) return _screen.ShowPopup(NotEnoughChipsPopup(buy).WithUniqueId(ChipsPopupId));
    _screen.ShowPopup(OfferToBuy(Localized("insufficient_diamond_error"), buy)
                          .SetTitle(Localized("lobby_not_enough_diamond"))
                          .WithUniqueId("lobby_not_enough_diamond"));
}

void HomeShortages::ShowOutOfChipsAtTable(const std::string& message, const std::string& reason) const {
    const auto buy = Shortage{.Reason = reason}.WayToStore(_screen.Context, _storeData);
    _screen.ShowPopup(NotEnoughChipsPopup(buy).SetMessage(message).WithUniqueId(ChipsPopupId));
}

}    // namespace Tessaro
