/*
 * Defines what a product fetch reports: a result with items, rejected ids and a status, or an
 * error code, and the arguments of a catalogue change event. The error codes get their texts from
 * NamesOf.
 */
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/enum_names.h"
#include "payments/models/PurchasableItem.h"
#include "payments/support/Outcomes.h"

namespace Vantor::Payments::IAP {

enum class PurchasableItemsStatus {
    CatalogAndStoreProductsNotFetched,
    StoreProductsNotFetched,
    CatalogProductsNotFetched,
    Successful,
    Unknown
};

enum class FetchProductsError {
    NotInitialized = -1000,
    FetchingProductsAlreadyInProgress = -2000,
    FetchCatalogFailed = -2100,
    FetchStoreProductsFailed = -2200
};
const engine::EnumNames& NamesOf(FetchProductsError);

// The inherited constructors touch none of the fields below, so a result made by one has empty
// lists and the status CatalogAndStoreProductsNotFetched. The three-argument constructor sets all
// three.
struct FetchProductsResult : CodedResult<FetchProductsError> {
    using CodedResult::CodedResult;
    FetchProductsResult(PurchasableItemList items, std::vector<std::string> invalidProductIds,
                        PurchasableItemsStatus status)
        : PurchasableItems(std::move(items)), InvalidProductIds(std::move(invalidProductIds)), Status(status) {}

    PurchasableItemList PurchasableItems;
    std::vector<std::string> InvalidProductIds;    // those that the store didn't return
    PurchasableItemsStatus Status = PurchasableItemsStatus::CatalogAndStoreProductsNotFetched;
};

// No old list and an empty old list mean different things, so test the optional before its
// contents.
struct CatalogEventArgs {
    std::optional<PurchasableItemList> OldPurchasableItems;    // none at the first update
    PurchasableItemList NewPurchasableItems;
    PurchasableItemsStatus Status;
};

}    // namespace Vantor::Payments::IAP
