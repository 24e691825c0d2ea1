/*
 * Builds the popups for too few chips or diamonds and leads from them to the store. The buy button
 * writes the reason, the section and the missing amount into the shared StoreData before it opens
 * the store, so they are in place when the store appears. The chips notice uses the same popups,
 * but holds its message and ends it when chips are credited.
 */
#include "store/Shortage.h"

#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "store/StoreScreens.h"
#include "store/billing/IBillingService.h"
#include "store/models/PostPurchaseData.h"
#include "store/models/StoreData.h"

namespace Tessaro {

using Util::Localized;

ShortagePopups::ShortagePopups(IServiceLocator& locator, ContextLink context)
    : _context(std::move(context))
    , _storeData(locator.Require<StoreData>())
    , _hasStore(locator.Require<IBillingService>()->IsSupported()) {}

BasicPopupModel::Builder ShortagePopups::Make(const Shortage& shortage, std::string offer,
                                              std::function<void()> onDeclined) const {
    using enum PopupButtonType;
    // Without a store the offer text is dropped for a plain message about the currency, and its
    // one button runs onDeclined.
    if (!_hasStore) {
        const char* message = shortage.Currency == PaymentType::Diamond ? "shortage_diamonds" : "shortage_chips";
        return Messages::Notice(Localized(message), Messages::ClosingButton(Check, std::move(onDeclined)));
    }
    // Copies all it needs, so the button still works after the ShortagePopups that made it has
    // gone.
    const auto buy = [shortage, onDeclined, context = _context, store = _storeData] {
        // A store that is already open keeps its source, section and filter, and onDeclined
        // doesn't run.
        if (context->IsOpen<IStoreController>()) return;
        store->Source = "not_enough";
        store->NotEnoughReason = shortage.Reason;
        store->Kingdom = shortage.Kingdom;
        store->SetStoreSection(shortage.Currency);
        // An amount of 0 means that the shortage isn't known, so no minimum is set.
        if (shortage.MissingAmount > 0) store->SetMinimumAmountForFilter(shortage.MissingAmount);
        context->Open<IStoreController>();
        // The store may have no prices yet, and says so.
        if (onDeclined && !context->IsOpen<IStoreController>()) onDeclined();
    };
    return Messages::Question(std::move(offer), Messages::ClosingButton(Close, onDeclined),
                              Messages::ClosingButton(GreenWithText, buy, Localized("buy_now")));
}

BasicPopupModel::Builder ShortagePopups::Make(const Shortage& shortage) const {
    const bool isForDiamonds = shortage.Currency == PaymentType::Diamond;
    auto popup = Make(shortage, Localized(isForDiamonds ? "insufficient_diamond_error" : "chip_ticket_exchange_error"));
    if (_hasStore) popup.SetTitle(Localized(isForDiamonds ? "lobby_not_enough_diamond" : "lobby_not_enough_chips"));
    return popup;
}

// The credit handler uses this object's message. The subscription is the last member, so it is
// destroyed before the message.
NotEnoughChipsNotice::NotEnoughChipsNotice(IServiceLocator& locator, ContextLink context)
    : _popups(locator, std::move(context))
    , _message(locator.Require<IBasicPopupManager>())
    , _onCredit(locator.Require<PostPurchaseData>()->OnPostPurchase.Subscribe(
          [this](PostPurchaseData::PurchaseCurrency currency, std::int64_t) {
              // A credit in another currency leaves the message up, since it doesn't make up for
              // missing chips.
              if (currency == PostPurchaseData::PurchaseCurrency::Chip) _message.End();
          })) {}

void NotEnoughChipsNotice::Show(const Shortage& shortage) {
    const auto popup = _popups.Make(shortage).WithUniqueId("LobbyNotEnoughChips").Build();
    if (_popups.LeadToStore()) {    // it waits behind it
        popup->RightButton->IsDisposableOnAction = false;
        popup->IsOnTop = false;
    }
    _message.Show(popup);
}

}    // namespace Tessaro
