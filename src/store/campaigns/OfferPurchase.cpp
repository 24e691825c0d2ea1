#include "store/campaigns/OfferPurchase.h"

#include <utility>

#include "store/models/ProductsData.h"
#include "web_api/events/store/PurchaseFlowEvent.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

OfferPurchase::OfferPurchase(IServiceLocator& locator)
    : _locator(locator), _loadingController(locator.Require<ILoadingController>()) {}

void OfferPurchase::Start(const ProductItem& product, std::function<void()> onSucceeded,
                          std::function<void(const Error&)> onFailed) {
    _hold = _loadingController->Hold();
    _locator.Require<ProductsData>()->SetSelectedProduct(product.ProductId);
    const auto flow = std::make_shared<PurchaseFlowEvent>(_locator);
    _onSucceeded = flow->OnSucceeded.Subscribe([this, onSucceeded = std::move(onSucceeded)] {
        _hold = nullptr;
        onSucceeded();
    });
    _onFailed = flow->OnFailed.Subscribe([this, onFailed = std::move(onFailed)](const Error& error) {
        _hold = nullptr;
        onFailed(error);
    });
    _locator.Require<IEventExecutor>()->Enqueue(flow);
}

void OfferPurchase::Abandon() {
    _onSucceeded.Cancel();
    _onFailed.Cancel();
    _hold = nullptr;
}

AnalyticsEvent OfferPurchase::TakePurchaseEvent(const ProductItem& product, const std::string& campaignName) const {
    const std::string transactionId =
        std::exchange(_locator.Require<PostPurchaseData>()->LastPurchaseTransactionId, {});
    return {.Counter = "purchase",
            .Phylum = campaignName,
            .Class = "offer",
            .Family = product.ProductId,
            .Value = product.AmountAsLong(),
            .Attribute = product.PriceTaxonomy() + (transactionId.empty() ? "" : ":" + transactionId)};
}

}    // namespace Tessaro
