#pragma once
#include <memory>

#include "shell/events/KnownState.h"
#include "shell/locator/IServiceLocator.h"
#include "store/IStoreStock.h"

namespace Tessaro {

struct IBillingService;
class ProductsData;
class UserModel;

// Asks for the catalogue, the partners' campaigns and the player's points in the loyalty club until they come. The
// store asks again when it opens, the club too, and after each purchase or credit, which may earn points.
class StoreStock : public IStoreStock, public IClearable {
public:
    explicit StoreStock(IServiceLocator& locator);

    void Fetch() override;
    void FetchMissing() override;
    void FetchAnew() override;
    void FetchPoints() override;
    void Clear() override;

private:
    const std::shared_ptr<IBillingService> _billingService;
    const std::shared_ptr<ProductsData> _products;
    KnownState _catalogue, _partners, _club;
    const std::shared_ptr<UserModel> _userModel;
    engine::Subscription _onItemPurchased, _onCredit;
};

}    // namespace Tessaro
