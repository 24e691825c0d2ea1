#include "lobby/home/HomeMessages.h"

#include "shell/utils/Util.h"

namespace Tessaro::HomeMessages {

using Util::Localized;

static BasicPopupButton Closing(PopupButtonType type, Action action = nullptr, std::string text = "") {
    return {
        .Type = type, .ButtonText = std::move(text), .ButtonAction = std::move(action), .IsDisposableOnAction = true};
}

static Popup OfferToBuy(const char* titleTerm, std::string message, Action buy) {
    return Popup()
        .SetTitle(Localized(titleTerm))
        .SetMessage(std::move(message))
        .SetRightButton(Closing(PopupButtonType::GreenWithText, std::move(buy), Localized("buy_now")))
        .SetLeftButton(Closing(PopupButtonType::Close))
        .WithOnTop()
        .WithUniqueId(titleTerm);
}

Popup Notice(std::string message, Action onRead) {
    return Popup().SetMessage(std::move(message)).SetRightButton(Closing(PopupButtonType::Check, std::move(onRead)));
}

Popup NotEnoughChips(Action buy) {
    return OfferToBuy("lobby_not_enough_chips", Localized("chip_ticket_exchange_error"), std::move(buy));
}

Popup NotEnoughDiamonds(Action buy) {
    return OfferToBuy("lobby_not_enough_diamond", Localized("insufficient_diamond_error"), std::move(buy));
}

Popup OutOfChipsAtTable(const std::string& winnerName, Action buy) {
    return OfferToBuy("lobby_not_enough_chips", Localized("kicked_1", winnerName), std::move(buy));
}

Popup ConfirmQuitting(Action quit) {
    return Popup()
        .SetMessage(Localized("game_exit"))
        .SetRightButton(Closing(PopupButtonType::Close))
        .SetLeftButton(Closing(PopupButtonType::Check, std::move(quit)))
        .WithBackground()
        .WithUniqueId("exit");
}

}    // namespace Tessaro::HomeMessages
