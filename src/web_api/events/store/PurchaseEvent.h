#pragma once
#include <memory>

#include "shell/events/QueueableEvent.h"
#include "shell/locator/IServiceLocator.h"
#include "store/billing/IBillingService.h"

namespace Tessaro {

struct IBasicPopupManager;
struct IThirdPartyTrackService;
struct ProductItem;
class ProductsData;

// Buys the selected product. It reports once, though the billing service calls back for each retry of a verification.
class PurchaseEvent : public QueueableEvent {
public:
    explicit PurchaseEvent(IServiceLocator& locator);
    void Execute() override;

private:
    void OnPurchased(const BillingResult& result);
    void OnPurchaseFailed(BillingStatus status);

    const std::shared_ptr<IBillingService> _billingService;
    const std::shared_ptr<ProductsData> _productsData;
    const std::shared_ptr<IBasicPopupManager> _popupManager;
    const std::shared_ptr<IThirdPartyTrackService> _thirdPartyTrackService;
    std::shared_ptr<ProductItem> _product;
    bool _hasReported = false;
};

}    // namespace Tessaro
