#include "payments/catalog/CatalogServiceBase.h"

namespace Vantor::Payments::IAP {

const engine::EnumNames& NamesOf(FetchCatalogProductsError) {
    using enum FetchCatalogProductsError;
    static const auto names = engine::MakeEnumNames<FetchCatalogProductsError>({{RequestFailed, "RequestFailed"},
                                                                                {EmptyResponse, "EmptyResponse"},
                                                                                {InvalidResponse, "InvalidResponse"},
                                                                                {InvalidDigest, "InvalidDigest"},
                                                                                {NoProducts, "NoProducts"}});
    return names;
}

std::vector<CatalogProduct> Impl::ReadValidRows(const std::vector<engine::ValueMap>& rows) {
    std::vector<CatalogProduct> products;
    for (const auto& row : rows)
        if (auto product = CatalogProduct::FromDictionary(row); product.IsValid())
            products.push_back(std::move(product));
    return products;
}

}    // namespace Vantor::Payments::IAP
