#pragma once
#include <optional>
#include <vector>

#include "payments/stores/StoreBase.h"

namespace Vantor::Payments::IAP::Impl {

// Asks the catalogue source for its rows and the store for their prices, and merges the two. Where either fails, what
// the purchaser knew before stands in.
class ProductFetch : public engine::TaskOwner {
public:
    ProductFetch(StoreBase& store, const StoreContext& context) : _store(store), _context(context) {}

    engine::Task<FetchProductsResult> Run();    // joins the one under way
    void Dispose() { EndTasks(); }

private:
    using Rows = std::vector<CatalogProduct>;

    engine::Task<FetchProductsResult> Fetch();
    engine::Task<Rows> FetchCatalog();
    engine::Task<FetchProductsResult> StoreFetchProducts(Rows rows);
    FetchProductsResult PopulateItems(const Rows& rows, const std::vector<StoreProduct>& fresh,
                                      PurchasableItemsStatus status) const;

    StoreBase& _store;
    const StoreContext& _context;
    std::optional<engine::Task<FetchProductsResult>> _fetchProductsTask;
};

}    // namespace Vantor::Payments::IAP::Impl
