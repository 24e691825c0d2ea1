#pragma once
#include <string>
#include <vector>

#include "engine/base/enum_names.h"
#include "payments/models/CatalogProduct.h"
#include "payments/support/Outcomes.h"

namespace Vantor::Core::Net {
class WebResult;
}

namespace Vantor::Payments::IAP {

enum class FetchCatalogProductsError {
    RequestFailed = -2100,
    EmptyResponse = -2110,
    InvalidResponse = -2120,
    InvalidDigest = -2130,
    NoProducts = -2140
};
const engine::EnumNames& NamesOf(FetchCatalogProductsError);

struct FetchCatalogProductsResult : CodedResult<FetchCatalogProductsError> {
    using CodedResult::CodedResult;
    FetchCatalogProductsResult(std::vector<CatalogProduct> catalogProducts, engine::DateTime catalogTimestamp)
        : CatalogProducts(std::move(catalogProducts)), CatalogTimestamp(catalogTimestamp) {}

    std::vector<CatalogProduct> CatalogProducts;
    engine::DateTime CatalogTimestamp;
};

// Where the purchaser learns what is for sale.
class CatalogServiceBase {
public:
    virtual ~CatalogServiceBase() = default;

    virtual engine::Task<FetchCatalogProductsResult> FetchProducts() = 0;
    // `result` is the download that brought the text, or null.
    virtual FetchCatalogProductsResult ParseProducts(const std::string& strResponse,
                                                     const Core::Net::WebResult* result) = 0;
};

namespace Impl {
std::vector<CatalogProduct> ReadValidRows(const std::vector<engine::ValueMap>& rows);
}

}    // namespace Vantor::Payments::IAP
