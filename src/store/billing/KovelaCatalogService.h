#pragma once
#include <memory>
#include <string>

#include "payments/catalog/CatalogServiceBase.h"

namespace Tessaro {

namespace IAP = Vantor::Payments::IAP;

class ProductsData;

// Tells the payments package what is for sale: the products that the game backend sent last.
class KovelaCatalogService : public IAP::CatalogServiceBase {
public:
    explicit KovelaCatalogService(std::shared_ptr<ProductsData> productsData);

    engine::Task<IAP::FetchCatalogProductsResult> FetchProducts() override;
    IAP::FetchCatalogProductsResult ParseProducts(const std::string& strResponse,
                                                  const Vantor::Core::Net::WebResult* result) override;

private:
    static void LogBilling(const std::string& text);

    const std::shared_ptr<ProductsData> _productsData;
};

}    // namespace Tessaro
