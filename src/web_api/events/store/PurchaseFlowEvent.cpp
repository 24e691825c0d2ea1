#include "web_api/events/store/PurchaseFlowEvent.h"

#include "web_api/events/store/FraudCheckEvent.h"
#include "web_api/events/store/PaymentInfoEvent.h"
#include "web_api/events/store/PurchaseEvent.h"

namespace Tessaro {

PurchaseFlowEvent::PurchaseFlowEvent(IServiceLocator& locator)
    : _refreshPaymentInfo(std::make_shared<PaymentInfoEvent>(locator)) {
    Enqueue(std::make_shared<FraudCheckEvent>(locator));
    Enqueue(std::make_shared<PurchaseEvent>(locator));
    Enqueue(std::make_shared<PostPurchaseInformEvent>());
}

}    // namespace Tessaro
