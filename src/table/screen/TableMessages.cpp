#include "table/screen/TableMessages.h"

#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"

namespace Tessaro::TableMessages {

using Util::Localized;

Model ConfirmLeaving(std::int64_t gameCost, LeaveOrStay choice) {
    BasicPopupModel::Builder popup;
    popup.SetMessage(Localized("exit", gameCost)).WithBackground();
    popup.SetLeftButton({PopupButtonType::Close, "", std::move(choice.Stay)});
    popup.SetRightButton({PopupButtonType::Check, "", std::move(choice.Leave)});
    return popup.Build();
}

Model NoTilesLeft(std::int64_t gameCost, LeaveOrStay choice) {
    BasicPopupModel::Builder popup;
    popup.SetMessage(Localized("empty_library", gameCost));
    popup.SetLeftButton(
        {PopupButtonType::RedWithText, Localized("playscreen_menu_leave_table"), std::move(choice.Leave)});
    popup.SetRightButton({PopupButtonType::GreenWithText, Localized("popup_continue"), std::move(choice.Stay)});
    return popup.Build();
}

Model NotEnoughChips(Action buy) {
    BasicPopupModel::Builder popup;
    popup.SetTitle(Localized("lobby_not_enough_chips")).SetMessage(Localized("chip_ticket_exchange_error"));
    popup.SetLeftButton({PopupButtonType::Close, "", nullptr, true});
    popup.SetRightButton({PopupButtonType::GreenWithText, Localized("buy_now"), std::move(buy)});
    return popup.Build();
}

Model SeatRefused(int errorCode, Action close) {
    BasicPopupModel::Builder popup;
    popup.SetMessage(Localized(
        errorCode <= Constants::Error::MaxSitError ? "sit_table_error_" + std::to_string(errorCode) : "generic_error"));
    popup.SetRightButton({PopupButtonType::Check, "", std::move(close)});
    return popup.Build();
}

Model ChipsBought(std::int64_t amount) {
    BasicPopupModel::Builder popup;
    popup.SetMessage(Localized("spectator_purchase_alert", Util::ChipFormat(amount), Localized("chip_key")));
    popup.SetRightButton({PopupButtonType::Check, "", nullptr, true});
    return popup.Build();
}

}    // namespace Tessaro::TableMessages
