#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/event.h"
#include "shell/contexts/IContext.h"
#include "shell/screens/HeldMessage.h"
#include "social/models/TournamentUserModel.h"

namespace Tessaro {

class StoreData;

// What the player has too little of, and for what.
struct Shortage {
    PaymentType Currency = PaymentType::Chip;
    std::string Reason, Kingdom = {};    // for analytics
    std::int64_t MissingAmount = 0;      // when known, smaller packages can't be chosen
};

// The popups that tell of a shortage. They offer the way to the store, unless this device has none. Every button closes
// them.
class ShortagePopups {
public:
    ShortagePopups(IServiceLocator& locator, ContextLink context);

    bool LeadToStore() const { return _hasStore; }
    BasicPopupModel::Builder Make(const Shortage& shortage) const;
    // With another message than the usual one where there is a store. If he doesn't get there, `onDeclined` runs.
    BasicPopupModel::Builder Make(const Shortage& shortage, std::string offer,
                                  std::function<void()> onDeclined = nullptr) const;

private:
    const ContextLink _context;
    const std::shared_ptr<StoreData> _storeData;
    const bool _hasStore;
};

// The same popup for chips, but it stays open below the store until they have come.
class NotEnoughChipsNotice {
public:
    NotEnoughChipsNotice(IServiceLocator& locator, ContextLink context);
    void Show(const Shortage& shortage);

private:
    const ShortagePopups _popups;
    HeldMessage _message;
    engine::Subscription _onCredit;
};

}    // namespace Tessaro
