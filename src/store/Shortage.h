#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/event.h"
#include "shell/contexts/IContext.h"
#include "shell/locator/IServiceLocator.h"
#include "shell/screens/HeldMessage.h"
#include "social/models/TournamentUserModel.h"

namespace Tessaro {

class StoreData;

// What the player has too little of, and for what.
struct Shortage {
    PaymentType Currency = PaymentType::Chip;
    std::string Reason, Kingdom = {};    // for analytics
    std::int64_t MissingAmount = 0;      // when known, smaller packages can't be chosen

    // The action of a button that leads to the store. It does nothing when the store is open.
    std::function<void()> WayToStore(ContextLink context, std::shared_ptr<StoreData> store) const;
};

// The popups that tell of a shortage. Both buttons close them.
BasicPopupModel::Builder OfferToBuy(std::string message, std::function<void()> buy);
BasicPopupModel::Builder NotEnoughChipsPopup(std::function<void()> buy);

// The same popup, but it stays open below the store until chips have come.
class NotEnoughChipsNotice {
public:
    explicit NotEnoughChipsNotice(IServiceLocator& locator);
    void Show(std::function<void()> buy);

private:
    HeldMessage _message;
    engine::Subscription _onCredit;
};

}    // namespace Tessaro
