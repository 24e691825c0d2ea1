#pragma once
#include <memory>

#include "shell/events/QueueableEvent.h"
#include "shell/locator/IServiceLocator.h"
#include "store/billing/IBillingService.h"
#include "store/models/Buyer.h"

namespace Tessaro {

struct IBasicPopupManager;
struct ProductItem;

// Buys a product for the player who was signed in when this was made. It reports once, though the billing service calls
// back for each retry of a verification.
class PurchaseEvent : public QueueableEvent {
public:
    PurchaseEvent(IServiceLocator& locator, std::shared_ptr<ProductItem> product);
    void Execute() override;

private:
    void OnPurchased(const BillingResult& result);
    void OnPurchaseFailed(BillingStatus status);

    const std::shared_ptr<ProductItem> _product;
    const Buyer _buyer;
    const std::shared_ptr<IBillingService> _billingService;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    bool _hasReported = false;
};

}    // namespace Tessaro
