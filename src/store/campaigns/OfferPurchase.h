#pragma once
#include <functional>
#include <memory>
#include <string>

#include "analytics/game/AnalyticsEvent.h"
#include "engine/base/event.h"
#include "shell/events/Error.h"
#include "shell/screens/ILoadingController.h"

namespace Tessaro {

struct ProductItem;

// Buys an offer's product behind the loading overlay, one at a time. Keep it as a member; its callbacks end with it.
class OfferPurchase {
public:
    explicit OfferPurchase(IServiceLocator& locator);

    bool IsRunning() const { return _hold != nullptr; }
    void Start(const ProductItem& product, std::function<void()> onSucceeded,
               std::function<void(const Error&)> onFailed);
    void Abandon();    // the purchase goes on unwatched, and its overlay doesn't cover the next context
    // Without kingdom and genus. It uses up the id of the last transaction.
    AnalyticsEvent TakePurchaseEvent(const ProductItem& product, const std::string& campaignName) const;

private:
    IServiceLocator& _locator;
    const std::shared_ptr<ILoadingController> _loadingController;
    LoadingHold _hold;    // while it runs
    engine::Subscription _onSucceeded, _onFailed;
};

}    // namespace Tessaro
