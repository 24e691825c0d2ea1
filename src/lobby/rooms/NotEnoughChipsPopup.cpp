#include "lobby/rooms/NotEnoughChipsPopup.h"

#include "store/StoreScreens.h"
#include "store/models/StoreData.h"
#include "table/screen/TableMessages.h"

namespace Tessaro {

std::shared_ptr<BasicPopupModel> NotEnoughChipsPopup(ContextLink context, std::shared_ptr<StoreData> storeData,
                                                     std::string reason) {
    const auto popup = TableMessages::NotEnoughChips([=] {
        if (context->IsOpen<IStoreController>()) return;
        storeData->Source = "not_enough";
        storeData->NotEnoughReason = reason;
        context->Open<IStoreController>();
    });
    popup->UniqueId = "LobbyNotEnoughChips";    // one popup for two quick presses
    return popup;
}

}    // namespace Tessaro
