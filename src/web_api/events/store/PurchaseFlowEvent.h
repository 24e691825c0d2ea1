#pragma once
#include <memory>

#include "shell/events/ChainEvent.h"
#include "shell/events/QueueableEvent.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

struct ProductItem;

// The last step of a purchase. It has nobody to inform, as the game server pushes the chips by itself.
class PostPurchaseInformEvent : public QueueableEvent {
public:
    void Execute() override { OnEventSucceeded(); }
};

// The whole purchase of a product. Whoever runs it keeps it until it has reported.
class PurchaseFlowEvent : public ChainEvent {
public:
    PurchaseFlowEvent(IServiceLocator& locator, std::shared_ptr<ProductItem> product);

private:
    void OnChainCompleted() override { _refreshPaymentInfo->Execute(); }

    const std::shared_ptr<QueueableEvent> _refreshPaymentInfo;
};

}    // namespace Tessaro
