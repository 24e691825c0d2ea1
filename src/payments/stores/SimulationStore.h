/*
 * Declares a store adapter whose initialization and finishing end at once, while products come
 * from the purchase service and purchase outcomes from a controller.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "payments/stores/ISimulatorStoreController.h"
#include "payments/stores/StoreCommon.h"

namespace Vantor::Payments::IAP::Impl {

// A store that takes no money: a controller decides how each purchase ends, and from there it goes the usual way.
class SimulationStore : public StoreCommon {
public:
    // The keys under which FetchStoreProducts looks for a product's fields in the service's
    // answer.
    static constexpr StoreProductKeySchema SimulationStoreProductKeySchema{"product_id",    "name",     "description",
                                                                           "display_price", "currency", "price_amount"};

    explicit SimulationStore(StoreContext context);
    // Runs before _controller and the base members are destroyed, so Dispose still finds them
    // whole.
    ~SimulationStore() override { StoreCommon::Dispose(); }

    std::string StorePrefix() const override { return "simulation_"; }
    engine::Task<PlainResult> Initialize() override { return Finished(PlainResult()); }
    bool PostInitialize() override;
    engine::Task<FetchStoreProductsResult> FetchStoreProducts(std::vector<std::string> productIds) override;
    engine::Task<PlainResult> Purchase(const PurchaseRequest& request, const AdditionalPurchaseParams& params) override;
    engine::Task<PlainResult> FinishPurchase(const TransactionData&) override { return Finished(PlainResult()); }
    engine::Task<QuarnDataResult> GetQuarnData() override;

private:
    // Both arguments are taken by value, because they are used after the coroutine's first wait.
    engine::Task<PlainResult> Simulate(engine::Task<SimulatorPurchaseConfig> decision, PurchaseRequest request);

    // Read from the settings once, at construction, and shared, so it lives at least as long as
    // the store.
    const std::shared_ptr<ISimulatorStoreController> _controller;
};

}    // namespace Vantor::Payments::IAP::Impl
