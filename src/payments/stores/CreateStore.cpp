#include "payments/stores/CreateStore.h"

#include "payments/stores/AppleStore.h"
#include "payments/stores/SimulationStore.h"
#include "payments/stores/android/AmazonStore.h"
#include "payments/stores/android/GooglePlayStore.h"

namespace Vantor::Payments::IAP::Impl {

std::unique_ptr<StoreBase> CreateStore(const StoreContext& context) {
    using AppleType = AppleStore::AppleStoreType;
    switch (context.Settings->Store()) {
        case Store::GooglePlay: return std::make_unique<GooglePlayStore>(context);
        case Store::Amazon: return std::make_unique<AmazonStore>(context);
        case Store::Apple:
            return std::make_unique<AppleStore>(context, AppleStoreAdapter::CreateInstance(), AppleType::IOS);
        case Store::AppleMac:
            return std::make_unique<AppleStore>(context, AppleStoreAdapter::CreateInstance(), AppleType::MAC);
        default: return std::make_unique<SimulationStore>(context);
    }
}

}    // namespace Vantor::Payments::IAP::Impl
