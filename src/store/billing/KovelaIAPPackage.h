#pragma once
#include <memory>

#include "payments/purchaser/InAppPurchaserBase.h"
#include "payments/settings/InAppPurchaseSettings.h"

namespace Vantor::Payments::IAP::Impl {
struct PurchaserParts;
}

namespace Tessaro {

namespace IAP = Vantor::Payments::IAP;

// Owns the payments package's purchaser, which starts the store once a user is signed in.
class KovelaIAPPackage {
public:
    explicit KovelaIAPPackage(IAP::Impl::PurchaserParts parts);    // adds the catalogue's serializer to the parts

    const std::shared_ptr<IAP::InAppPurchaserBase>& InAppPurchaser() const {
        return _purchaser;
    }    // null once disposed
    const IAP::InAppPurchaseSettings& Settings() const { return *_settings; }
    void Dispose();

private:
    const std::shared_ptr<const IAP::InAppPurchaseSettings> _settings;
    std::shared_ptr<IAP::InAppPurchaserBase> _purchaser;
};

}    // namespace Tessaro
