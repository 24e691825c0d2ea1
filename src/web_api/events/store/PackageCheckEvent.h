#pragma once
#include <memory>

#include "shell/events/QueueableEvent.h"
#include "shell/locator/IServiceLocator.h"
#include "store/models/Buyer.h"

namespace Tessaro {

class FetchProductsEvent;
struct IBasicPopupManager;
struct ProductItem;
class ProductsData;

// Asks, before the player pays, whether the store still sells the package with at least what he read. If not, it tells
// him, and the store shows what there is now. Without an answer the purchase goes on. It doesn't ask about offers with
// a countdown, which the backend may list only once.
class PackageCheckEvent : public QueueableEvent {
public:
    PackageCheckEvent(IServiceLocator& locator, std::shared_ptr<ProductItem> package);
    void Execute() override;

private:
    void OnCatalogue();

    const std::shared_ptr<ProductItem> _package;
    const Buyer _buyer;
    const std::shared_ptr<ProductsData> _products;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::shared_ptr<FetchProductsEvent> _fetch;
    engine::Subscription _onFetched, _onFailed;
};

}    // namespace Tessaro
