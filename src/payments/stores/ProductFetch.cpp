/*
 * Builds the list of purchasable items in two awaited steps, catalogue rows first and then store
 * products for the ids in those rows, and joins the two by product id. A step that fails is
 * reported to telemetry and the fetch goes on with less: rows taken from items the purchaser
 * already holds, or the store data known before. Overlapping callers share one task kept in the
 * object. An exception that escapes either step becomes a FetchCatalogFailed result.
 */
#include "payments/stores/ProductFetch.h"

#include <algorithm>

#include "payments/purchaser/InAppPurchaserUtil.h"
#include "payments/support/RetryHelper.h"

namespace Vantor::Payments::IAP::Impl {

// `source` is "catalog_products" or "store_products".
template <class T> static Count FetchFailure(const std::string& source, const engine::Task<T>& fetch) {
    // The order of the checks matters: Result() is read only once a fault and a cancellation are
    // ruled out. A cancelled store fetch, for example, is counted as "store_products_canceled".
    if (const auto message = FaultMessage(fetch))
        return {.Phylum = "failed", .Class = source + "_exception", .Family = message};
    if (!fetch.IsCompleted()) return {.Phylum = "failed", .Class = source + "_canceled"};
    return {
        .Phylum = "failed", .Class = source + "_not_found", .Family = engine::EnumName(fetch.Result().ErrorValue())};
}

engine::Task<FetchProductsResult> ProductFetch::Run() {
    // A finished task is replaced, so a call after the end fetches anew instead of getting the old
    // result.
    if (!_fetchProductsTask || _fetchProductsTask->IsDone()) _fetchProductsTask = Fetch();
    return *_fetchProductsTask;
}

engine::Task<FetchProductsResult> ProductFetch::Fetch() {
    try {
        Rows rows = co_await FetchCatalog();
        // Awaited inside the try, so an exception from the store step is caught here too.
        co_return co_await StoreFetchProducts(std::move(rows));
    } catch (const std::exception&) {
        co_return FetchProductsResult(FetchProductsError::FetchCatalogFailed, {}, /*innerError=*/nullptr,
                                      std::current_exception());
    }
}

engine::Task<ProductFetch::Rows> ProductFetch::FetchCatalog() {
    const auto catalog = _context.CatalogService->FetchProducts();
    co_await Ended(catalog);
    if (Succeeded(catalog)) co_return catalog.Result().CatalogProducts;

    _context.Telemetry.Send(Counts::GetProducts, FetchFailure("catalog_products", catalog));
    // Before any item is known this stays empty, and the store step then runs with no ids.
    Rows known;
    for (const auto& item : _context.Purchaser.PurchasableItems())
        if (item->CatalogInfo) known.push_back(*item->CatalogInfo);
    co_return known;
}

engine::Task<FetchProductsResult> ProductFetch::StoreFetchProducts(Rows rows) {
    std::vector<std::string> productIds;
    // One entry for each row, in row order; a row that yields no id adds an empty text.
    for (const CatalogProduct& row : rows) productIds.push_back(InAppPurchaserUtil::ProductToId(&row).value_or(""));
    // The lambda refers to the local list, which lives in the coroutine frame while the retries
    // are awaited.
    const RetryHelper<FetchStoreProductsResult> retrier([&] { return _store.FetchStoreProducts(productIds); },
                                                        _context.Settings->StoreCatalogSchedule(),
                                                        _context.Settings->ThreadDispatcher);
    const auto products = retrier.RunTask();
    co_await Ended(products);
    if (Succeeded(products))
        co_return PopulateItems(rows, products.Result().StoreProducts, PurchasableItemsStatus::Successful);

    Count failure = FetchFailure("store_products", products);
    // Only a completed task has a result to take the message from.
    if (products.IsCompleted()) failure.Genus = products.Result().ErrorInfo()->Message;
    _context.Telemetry.Send(Counts::GetProducts, failure);
    // With no fresh products each row takes the fallback in PopulateItems, so all the ids are
    // listed as invalid too.
    co_return PopulateItems(rows, {}, PurchasableItemsStatus::StoreProductsNotFetched);
}

FetchProductsResult ProductFetch::PopulateItems(const Rows& rows, const std::vector<StoreProduct>& fresh,
                                                PurchasableItemsStatus status) const {
    PurchasableItemList items;
    std::vector<std::string> invalidIds;
    int priced = 0;
    for (const CatalogProduct& row : rows) {
        std::optional<StoreProduct> product;
        if (const auto found = std::ranges::find(fresh, row.ProductId, &StoreProduct::ProductId);
            found != fresh.end()) {
            product = *found;
        } else {
            // An id goes on this list when the fresh answer lacks it, even if older store data is
            // found for it next.
            invalidIds.push_back(row.ProductId.value_or(""));
            if (const auto known = _context.Purchaser.FindByProductId(invalidIds.back())) product = known->StoreInfo;
        }
        if (product) ++priced;
        items.push_back(std::make_shared<PurchasableItem>(row, product));
    }
    // With 5 rows, 3 of them in the fresh answer and 1 more known from before, this sends "5", "3"
    // and "4".
    _context.Telemetry.Send(Counts::GetProducts, {.Phylum = "succeed",
                                                  .Class = std::to_string(rows.size()),
                                                  .Family = std::to_string(rows.size() - invalidIds.size()),
                                                  .Genus = std::to_string(priced)});
    return {std::move(items), std::move(invalidIds), status};
}

}    // namespace Vantor::Payments::IAP::Impl
