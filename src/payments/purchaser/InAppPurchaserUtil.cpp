#include "payments/purchaser/InAppPurchaserUtil.h"

#include "engine/base/bytes.h"
#include "payments/models/Reading.h"
#include "sdk_services/common/ServiceClientBase.h"

namespace Vantor::Payments::IAP::Impl {

std::optional<std::string> InAppPurchaserUtil::ComputeUserHash(const ServiceClientBase* serviceClient) {
    using Core::ErrorHandling::Preconditions::NotNull;
    if (!NotNull(serviceClient, "Invalid service client input - service client cannot be null")) return {};
    const auto session = serviceClient->Session();
    if (!NotNull(session, "Invalid service client input - session cannot be null")) return {};
    return UserHashPrefix + engine::Sha1(session->Kesh().ToString());
}

std::optional<std::string> InAppPurchaserUtil::ProductToId(const CatalogProduct* product) {
    constexpr const char* message = "InAppPurchaserUtil.ProductToId - Invalid CatalogProduct provided. Value is null";
    return Core::ErrorHandling::Preconditions::NotNull(product, message) ? product->ProductId : std::nullopt;
}

static std::optional<std::string> UnlessEmpty(std::string text) {
    return text.empty() ? std::nullopt : std::optional(std::move(text));
}

std::optional<std::string> InAppPurchaserUtil::GetProductUrl(const InAppPurchaseServiceResult& initialization) {
    return UnlessEmpty(Read::Text(initialization.Response, "product_url"));
}

std::optional<std::string> InAppPurchaserUtil::GetMicrosoftCollectionsToken(
    const InAppPurchaseServiceResult& initialization) {
    return UnlessEmpty(
        Read::Text(Read::ObjectOrEmpty(initialization.Response, "microsoft"), "collection_access_token"));
}

}    // namespace Vantor::Payments::IAP::Impl
