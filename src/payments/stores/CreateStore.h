#pragma once
#include <memory>

#include "payments/stores/StoreBase.h"

namespace Vantor::Payments::IAP::Impl {

// The adapter for the store that the settings name. A store without one gets the simulation store.
std::unique_ptr<StoreBase> CreateStore(const StoreContext& context);

}    // namespace Vantor::Payments::IAP::Impl
