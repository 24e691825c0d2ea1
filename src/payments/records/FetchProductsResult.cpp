/*
 * Supplies the table that pairs each product fetching error with its text. It is built at the
 * first call and shared by later ones.
 */
#include "payments/records/FetchProductsResult.h"

namespace Vantor::Payments::IAP {

// The argument has no name because its type alone picks the overload; its value is never read.
const engine::EnumNames& NamesOf(FetchProductsError) {
    using enum FetchProductsError;
    static const auto names = engine::MakeEnumNames<FetchProductsError>(
        {{NotInitialized, "NotInitialized"},
         {FetchingProductsAlreadyInProgress, "FetchingProductsAlreadyInProgress"},
         {FetchCatalogFailed, "FetchCatalogFailed"},
         {FetchStoreProductsFailed, "FetchStoreProductsFailed"}});
    return names;
}

}    // namespace Vantor::Payments::IAP
