#pragma once
#include <memory>

#include "payments/stores/StoreBase.h"

namespace Vantor::Payments::IAP::Impl {

// The adapter for the store of the settings. Those that the package has none for get the simulation store.
std::unique_ptr<StoreBase> CreateStore(const StoreContext& context);

}    // namespace Vantor::Payments::IAP::Impl
