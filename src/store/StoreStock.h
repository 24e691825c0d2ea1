#pragma once
#include <memory>

#include "shell/events/KnownState.h"
#include "shell/locator/IServiceLocator.h"
#include "store/IStoreStock.h"

namespace Tessaro {

struct IBillingService;

// Asks for the catalogue and the partners' campaigns until they come. Then not again in this sign-in, since each
// catalogue starts the offers' countdowns anew.
class StoreStock : public IStoreStock, public IClearable {
public:
    explicit StoreStock(IServiceLocator& locator);

    void Fetch() override;
    void FetchMissing() override;
    void Clear() override;

private:
    const std::shared_ptr<IBillingService> _billingService;
    KnownState _catalogue, _partners;
};

}    // namespace Tessaro
