#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/base/enum_names.h"
#include "payments/models/StoreProduct.h"
#include "payments/support/Outcomes.h"

namespace Vantor::Payments::IAP::Impl {

enum class FetchStoreProductsError {
    EmptyResponse = -2210,
    InvalidResponse = -2220,
    CouldNotReachStore = -2230,
    InvalidRequest = -2240
};
const engine::EnumNames& NamesOf(FetchStoreProductsError);

struct FetchStoreProductsResult : CodedResult<FetchStoreProductsError> {
    using CodedResult::CodedResult;
    explicit FetchStoreProductsResult(const std::vector<StoreProduct>& products);    // splits them by IsValid

    std::vector<StoreProduct> StoreProducts, InvalidStoreProducts;

    std::string ToString() const;
};

// The products of a FetchStoreProductsResult by their ids.
struct FetchDictionaryStoreProductsResult : CodedResult<FetchStoreProductsError> {
    using Products = std::map<std::string, StoreProduct>;
    using CodedResult::CodedResult;
    FetchDictionaryStoreProductsResult(Products valid, Products invalid)
        : StoreProducts(std::move(valid)), InvalidStoreProducts(std::move(invalid)) {}

    Products StoreProducts, InvalidStoreProducts;
};

}    // namespace Vantor::Payments::IAP::Impl
