#include "lobby/home/HomeShortages.h"

#include "lobby/home/HomeMessages.h"
#include "lobby/home/HomeScreen.h"
#include "store/StoreScreens.h"
#include "store/models/StoreData.h"

namespace Tessaro {

HomeShortages::HomeShortages(HomeScreen& screen) : _screen(screen), _storeData(screen.Locator->Require<StoreData>()) {}

void HomeShortages::ShowNotEnough(EStoreSection currency, const std::string& reason) const {
    const auto buy = [store = _storeData, openStore = WayToStore(currency, reason)] {
        store->Kingdom = "super_wheel";
        openStore();
    };
    _screen.ShowPopup(currency == EStoreSection::Diamonds ? HomeMessages::NotEnoughDiamonds(buy)
                                                          : HomeMessages::NotEnoughChips(buy));
}

void HomeShortages::ShowOutOfChipsAtTable(const std::string& winnerName, const std::string& reason) const {
    _screen.ShowPopup(HomeMessages::OutOfChipsAtTable(winnerName, WayToStore(EStoreSection::Chips, reason)));
}

std::function<void()> HomeShortages::WayToStore(EStoreSection section, const std::string& reason) const {
    return [store = _storeData, context = _screen.Context, section, reason] {
        store->Source = "not_enough";
        store->NotEnoughReason = reason;
        store->SetStoreSection(section);
        context->Open<IStoreController>();
    };
}

}    // namespace Tessaro
