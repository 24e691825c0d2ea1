#pragma once
#include <optional>
#include <string>

#include "payments/models/CatalogProduct.h"
#include "payments/service/ServiceResults.h"

namespace Vantor::Orvik::Services::Common {
class ServiceClientBase;
}

namespace Vantor::Payments::IAP::Impl {

using Orvik::Services::Common::ServiceClientBase;

namespace InAppPurchaserUtil {

inline constexpr const char* UserHashPrefix = "u-";

// Tells a store that two purchases are of one user, without saying who. None without a session.
std::optional<std::string> ComputeUserHash(const ServiceClientBase* serviceClient);

// The product's id in the store; none without a product.
std::optional<std::string> ProductToId(const CatalogProduct* product);

// The address in the purchase server's answer before a purchase; none when it is empty.
std::optional<std::string> GetProductUrl(const InAppPurchaseServiceResult& initialization);
std::optional<std::string> GetMicrosoftCollectionsToken(const InAppPurchaseServiceResult& initialization);

}    // namespace InAppPurchaserUtil

}    // namespace Vantor::Payments::IAP::Impl
