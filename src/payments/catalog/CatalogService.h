#pragma once
#include <memory>
#include <optional>
#include <string>

#include "payments/catalog/CatalogServiceBase.h"
#include "payments/settings/InAppPurchaseSettings.h"

namespace Vantor::Core::Net {
class WebClientBase;
}

namespace Vantor::Payments::IAP::Impl {

// Downloads the catalogue as a static document, and accepts it only with the right HMAC.
class CatalogService : public CatalogServiceBase, public engine::TaskOwner {
public:
    CatalogService(std::shared_ptr<Core::Net::WebClientBase> webClient, std::string url, engine::TimeSpan timeout,
                   std::optional<std::string> sharedKey,
                   std::shared_ptr<const InAppPurchaseSettings> inAppPurchaseSettings);

    engine::Task<FetchCatalogProductsResult> FetchProducts() override;
    FetchCatalogProductsResult ParseProducts(const std::string& strResponse,
                                             const Core::Net::WebResult* result) override;
    static PlainResult VerifyCatalog(const std::string& data, const std::optional<std::string>& digest,
                                     const std::optional<std::string>& key);

private:
    const std::shared_ptr<Core::Net::WebClientBase> _webClient;
    const std::shared_ptr<const InAppPurchaseSettings> _inAppPurchaseSettings;
    const std::string _url;
    const engine::TimeSpan _timeout;
    const std::optional<std::string> _sharedKey;
};

}    // namespace Vantor::Payments::IAP::Impl
