/*
 * Presents the products already held in ProductsData as a catalogue for the IAP library, without a
 * request of its own. FetchProducts calls ParseProducts, which walks the product lists and has
 * CatalogRowOf turn each product into a row with its list's category. ProductsData must be filled
 * before, or the result is an error.
 */
#include "store/billing/KovelaCatalogService.h"

#include <optional>
#include <utility>
#include <vector>

#include "engine/base/clock.h"
#include "shell/logging/Logger.h"
#include "store/models/ProductsData.h"

namespace Tessaro {

static IAP::CatalogProduct CatalogRowOf(const ProductItem& product, const char* category) {
    const std::string amount = product.Amount();
    // The category is also the key: a chips product of 5000 gives chips = 5000.
    const engine::ValueMap adjustments{{category, product.AmountAsLong()}};
    // The key stays chip_amount for the other categories too; an empty amount text gives it no
    // value.
    const engine::ValueMap metadata{{"chip_amount", amount.empty() ? std::nullopt : std::optional(amount)}};
    return IAP::CatalogProduct::FromDictionary({{"product_code", product.ProductId},
                                                {"name", product.ProductId},
                                                {"product_id", product.ProductId},
                                                {"category", category},
                                                {"adjustments", adjustments},
                                                {"metadata", metadata},
                                                {"subscription", false}});
}

KovelaCatalogService::KovelaCatalogService(std::shared_ptr<ProductsData> productsData)
    : _productsData(std::move(productsData)) {
    LogBilling("Constructor: KovelaCatalogService has been created.");
}

engine::Task<IAP::FetchCatalogProductsResult> KovelaCatalogService::FetchProducts() {
    // ParseProducts ignores both arguments, so they can be empty here.
    return IAP::Finished(ParseProducts({}, /*result=*/nullptr));
}

IAP::FetchCatalogProductsResult KovelaCatalogService::ParseProducts(const std::string&,
                                                                    const Vantor::Core::Net::WebResult*) {
    // Holds pointers, so the lists aren't copied. Their order here is the order of the rows.
    const std::pair<const ProductsData::Products*, const char*> lists[] = {
        {&_productsData->Chips(), "chips"},
        {&_productsData->Diamonds, "diamonds"},
        {&_productsData->OptimizationProducts, "optimizations"},
        {&_productsData->WheelProducts, "wheels"}};
    std::vector<IAP::CatalogProduct> rows;
    std::string listed = "KovelaCatalogService.ParseProducts;\n";
    for (const auto& [products, category] : lists)
        for (const auto& product : *products) {
            // A product that stands in two lists gets two rows, one for each category.
            rows.push_back(CatalogRowOf(*product, category));
            listed += "productId: " + product->ProductId + ", category: " + category + "\n";
        }
    LogBilling("ParseProducts: " + listed);
    // No rows at all is reported as NoProducts, not as an empty catalogue.
    if (rows.empty()) return IAP::FetchCatalogProductsResult(IAP::FetchCatalogProductsError::NoProducts);
    // Stamped with the local time of this call, not with the time when ProductsData was filled.
    return {std::move(rows), engine::clock.LocalNow()};
}

void KovelaCatalogService::LogBilling(const std::string& text) { Logger::Info("KovelaCatalogService.{0}", text); }

}    // namespace Tessaro
