#include "store/billing/ProductPurchase.h"

#include <utility>

#include "store/models/ProductsData.h"
#include "web_api/events/store/PurchaseFlowEvent.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

void ProductPurchase::Start(const std::shared_ptr<ProductItem>& product,
                            std::function<void(AnalyticsEvent)> onSucceeded,
                            std::function<void(const Error&)> onFailed) {
    _hold = _locator.Require<ILoadingController>()->Hold();
    _locator.Require<ProductsData>()->SetSelectedProduct(product->ProductId);
    const auto flow = std::make_shared<PurchaseFlowEvent>(_locator, product);
    _onSucceeded = flow->OnSucceeded.Subscribe([this, product, onSucceeded = std::move(onSucceeded)] {
        _hold = nullptr;
        onSucceeded(TakeEvent(*product));
    });
    _onFailed = flow->OnFailed.Subscribe([this, onFailed = std::move(onFailed)](const Error& error) {
        _hold = nullptr;
        onFailed(error);
    });
    _locator.Require<IEventExecutor>()->Enqueue(flow);
}

void ProductPurchase::Abandon() {
    _onSucceeded.Cancel();
    _onFailed.Cancel();
    _hold = nullptr;
}

// Takes the transaction's id away, so no later purchase is counted with it.
AnalyticsEvent ProductPurchase::TakeEvent(const ProductItem& product) const {
    const std::string transactionId =
        std::exchange(_locator.Require<PostPurchaseData>()->LastPurchaseTransactionId, {});
    return {.Counter = "purchase",
            .Family = product.ProductId,
            .Value = product.AmountAsLong(),
            .Attribute = product.PriceTaxonomy() + (transactionId.empty() ? "" : ":" + transactionId)};
}

}    // namespace Tessaro
