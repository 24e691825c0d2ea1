#include "web_api/events/store/PurchaseFlowEvent.h"

#include <utility>

#include "web_api/events/store/FraudCheckEvent.h"
#include "web_api/events/store/PackageCheckEvent.h"
#include "web_api/events/store/PaymentInfoEvent.h"
#include "web_api/events/store/PurchaseEvent.h"

namespace Tessaro {

PurchaseFlowEvent::PurchaseFlowEvent(IServiceLocator& locator, std::shared_ptr<ProductItem> product)
    : _refreshPaymentInfo(std::make_shared<PaymentInfoEvent>(locator)) {
    Enqueue(std::make_shared<FraudCheckEvent>(locator));
    Enqueue(std::make_shared<PackageCheckEvent>(locator, product));
    Enqueue(std::make_shared<PurchaseEvent>(locator, std::move(product)));
    Enqueue(std::make_shared<PostPurchaseInformEvent>());
}

}    // namespace Tessaro
