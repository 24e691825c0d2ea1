#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "shell/contexts/IContext.h"
#include "shell/screens/BasicPopupModel.h"
#include "social/models/TournamentUserModel.h"

namespace Tessaro {

class StoreData;

// What the player has too little of, and for what.
struct Shortage {
    PaymentType Currency = PaymentType::Chip;
    std::string Reason, Kingdom = {};    // for analytics
    std::int64_t MissingAmount = 0;      // when known, smaller packages can't be chosen

    // The action of a button that leads to the store. When that is open, it stays as it is.
    std::function<void()> WayToStore(ContextLink context, std::shared_ptr<StoreData> store) const;
};

// The popups that say it. Both buttons close them.
BasicPopupModel::Builder OfferToBuy(std::string message, std::function<void()> buy);
BasicPopupModel::Builder NotEnoughChipsPopup(std::function<void()> buy);

}    // namespace Tessaro
