#include "store/Shortage.h"

#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "store/StoreScreens.h"
#include "store/models/PostPurchaseData.h"
#include "store/models/StoreData.h"

namespace Tessaro {

using Util::Localized;

std::function<void()> Shortage::WayToStore(ContextLink context, std::shared_ptr<StoreData> store) const {
    return [shortage = *this, context = std::move(context), store = std::move(store)] {
        if (context->IsOpen<IStoreController>()) return;
        store->Source = "not_enough";
        store->NotEnoughReason = shortage.Reason;
        store->Kingdom = shortage.Kingdom;
        store->SetStoreSection(shortage.Currency);
        if (shortage.MissingAmount > 0) store->SetMinimumAmountForFilter(shortage.MissingAmount);
        context->Open<IStoreController>();
    };
}

BasicPopupModel::Builder OfferToBuy(std::string message, std::function<void()> buy) {
    using enum PopupButtonType;
    return Messages::Question(std::move(message), Messages::ClosingButton(Close),
                              Messages::ClosingButton(GreenWithText, std::move(buy), Localized("buy_now")));
}

BasicPopupModel::Builder NotEnoughChipsPopup(std::function<void()> buy) {
    return OfferToBuy(Localized("chip_ticket_exchange_error"), std::move(buy))
        .SetTitle(Localized("lobby_not_enough_chips"));
}

NotEnoughChipsNotice::NotEnoughChipsNotice(IServiceLocator& locator)
    : _message(locator.Require<IBasicPopupManager>())
    , _onCredit(locator.Require<PostPurchaseData>()->OnPostPurchase.Subscribe(
          [this](PostPurchaseData::PurchaseCurrency currency, std::int64_t) {
              if (currency == PostPurchaseData::PurchaseCurrency::Chip) _message.End();
          })) {}

void NotEnoughChipsNotice::Show(std::function<void()> buy) {
    const auto popup = NotEnoughChipsPopup(std::move(buy)).WithUniqueId("LobbyNotEnoughChips").Build();
    popup->RightButton->IsDisposableOnAction = false;
    popup->IsOnTop = false;    // it waits behind the store
    _message.Show(popup);
}

}    // namespace Tessaro
