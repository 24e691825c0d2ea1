/*
 * Plays a store without calling a plug-in: products come from the purchase service, and the end of
 * a purchase comes from a controller. A purchase and the replay of an unconsumed item after
 * initialization both go through Simulate, which waits for the decision, turns it into transaction
 * data and saves that through the transaction factory. It does so directly, so the purchase waits
 * of StoreCommon aren't used here. A decision that fails or is cancelled becomes a failed or
 * cancelled transaction.
 */
#include "payments/stores/SimulationStore.h"

#include "core_runtime/util/TimeUtil.h"
#include "engine/base/guid.h"
#include "payments/models/Reading.h"

namespace Vantor::Payments::IAP::Impl {

// The controller is read from the base's _context, as the parameter has been moved from by then.
SimulationStore::SimulationStore(StoreContext context)
    : StoreCommon(std::move(context)), _controller(_context.Settings->SimulatorStoreController) {}

bool SimulationStore::PostInitialize() {
    if (const auto& items = _context.Purchaser.PurchasableItems(); !items.empty()) {
        const PurchaseRequest request(items.front());
        // Nobody waits for this simulation, and true is returned whatever its outcome. Simulate
        // takes the request by value, since this local may be gone before the task ends.
        engine::ReportIfFails(Simulate(_controller->OnUnconsumed(request), request));
    }
    return true;
}

engine::Task<FetchStoreProductsResult> SimulationStore::FetchStoreProducts(std::vector<std::string> productIds) {
    const auto asked = _context.PurchaseService->FetchProducts(productIds, std::nullopt, std::nullopt);
    const InAppPurchaseServiceResult answer = co_await asked;
    if (!answer.IsSuccessful()) co_return FetchStoreProductsResult(FetchStoreProductsError::InvalidResponse);
    // A response without the key is an error, while an empty list under it is a success with no
    // products.
    if (!answer.Response.Has("products"))
        co_return FetchStoreProductsResult(FetchStoreProductsError::InvalidResponse,
                                           "Unable to parse FetchProduct result to List of Products");
    std::vector<StoreProduct> products;
    for (const auto& object : Read::ObjectsOrEmpty(answer.Response, "products"))
        products.push_back(StoreProduct::FromDictionary(object, SimulationStoreProductKeySchema));
    co_return FetchStoreProductsResult(products);
}

engine::Task<PlainResult> SimulationStore::Purchase(const PurchaseRequest& request,
                                                    const AdditionalPurchaseParams& params) {
    // Counted before the controller is asked, so the start is on record even when the decision
    // fails.
    CountPurchaseCallback();
    return Simulate(Started([&] { return _controller->OnPurchase(request, params); }), request);
}

static TransactionData SimulatedTransaction(const SimulatorPurchaseConfig& config, const std::string& productId) {
    using Factory = TransactionFactoryBase;
    const engine::DateTime now = Core::Util::TimeUtil::CurrentDateTime();
    // A new random id each time keeps two purchases of the same product apart.
    Factory::PurchaseData purchase{.TransactionId = engine::Guid::Random().ToText(),
                                   .ReceiptData = "",
                                   .Date = InAppPurchaseServiceBase::FormatDateTime(now)};
    if (config.DelayDuration) purchase.Simulator = {.DelayedUntil = now + *config.DelayDuration};
    // A delay overrides the configured status. With a delay of 30 seconds at 12:00:00, a config
    // that says Failed still gives a complete transaction, with DelayedUntil at 12:00:30.
    switch (config.DelayDuration ? SimulatorPurchaseStatus::Success : config.Status) {
        case SimulatorPurchaseStatus::Success: return Factory::CreateComplete(productId, purchase);
        case SimulatorPurchaseStatus::Failed:
            return Factory::CreateFailed(productId, Factory::ErrorType::PurchaseError, "Simulated Failure");
        case SimulatorPurchaseStatus::Cancelled: return Factory::CreateCancelled(productId);
        case SimulatorPurchaseStatus::PurchaseWarning: return Factory::CreateWarning(productId, purchase);
        case SimulatorPurchaseStatus::PurchasePendingApproval:
            return Factory::CreatePendingApproval(productId, purchase);
        default: return Factory::CreateUnknown(productId);
    }
}

engine::Task<PlainResult> SimulationStore::Simulate(engine::Task<SimulatorPurchaseConfig> decision,
                                                    PurchaseRequest request) {
    using State = Transaction::TransactionState;
    co_await Ended(decision);
    // Stands in for a decision that never came: a fault gives Failed, a cancellation Cancelled. A
    // completed decision replaces it as a whole.
    SimulatorPurchaseConfig config{.Status = decision.Error() ? SimulatorPurchaseStatus::Failed
                                                              : SimulatorPurchaseStatus::Cancelled};
    if (decision.IsCompleted()) config = decision.Result();
    const TransactionData transaction = SimulatedTransaction(config, request.ProductId);
    // An unknown outcome is neither saved nor counted.
    if (transaction.State == State::Unknown) co_return PlainResult();

    // Without metadata the transaction is saved with no request attached, as if its record were
    // lost.
    const Passthrough record = config.DropMetadata ? std::nullopt : Factory::CreatePassthroughData(request);
    TransactionFactory().Save(transaction, record, transaction.State == State::Warning ? "Simulated Warning" : "");
    const auto count = [&](const char* family) {
        _context.Telemetry.Send(Counts::Purchase, {.Phylum = "purchase_callback",
                                                   .Class = transaction.SanitizedProductId(),
                                                   .Family = family,
                                                   .Genus = _context.Purchaser.SessionId(),
                                                   .Milestone = request.RequestId});
    };
    count("simulator_store");
    // A completed purchase sends two events, "simulator_store" and then "complete"; other outcomes
    // send just the first.
    if (transaction.State == State::Completed) count("complete");
    co_return PlainResult();
}

engine::Task<QuarnDataResult> SimulationStore::GetQuarnData() {
    // Ready at once, from what the purchaser holds; no service is asked.
    return Finished(QuarnDataResult("", _context.Purchaser.WebCountry(), _context.Purchaser.WebCurrency()));
}

}    // namespace Vantor::Payments::IAP::Impl
