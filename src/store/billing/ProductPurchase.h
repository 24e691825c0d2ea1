#pragma once
#include <functional>
#include <memory>

#include "analytics/game/AnalyticsEvent.h"
#include "engine/base/event.h"
#include "shell/events/Error.h"
#include "shell/screens/ILoadingController.h"

namespace Tessaro {

struct ProductItem;

// Buys a product for money behind the loading overlay, one at a time. Keep it as a member; its callbacks end with it.
// The messages that a failure needs come from its steps.
class ProductPurchase {
public:
    explicit ProductPurchase(IServiceLocator& locator) : _locator(locator) {}

    bool IsRunning() const { return _hold != nullptr; }
    // `onSucceeded` gets the purchase's analytics event, to which the caller adds where it was made.
    void Start(const std::shared_ptr<ProductItem>& product, std::function<void(AnalyticsEvent)> onSucceeded,
               std::function<void(const Error&)> onFailed);
    void Abandon();    // ends the callbacks and the overlay, but not the purchase

private:
    AnalyticsEvent TakeEvent(const ProductItem& product) const;

    IServiceLocator& _locator;
    LoadingHold _hold;    // while it runs
    engine::Subscription _onSucceeded, _onFailed;
};

}    // namespace Tessaro
