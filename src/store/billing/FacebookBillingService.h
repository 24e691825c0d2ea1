/*
 * Declares the billing service for the Facebook canvas. PurchaseItem hands over to the coroutine
 * Buy, which calls VerifyTransaction once the payment is made.
 */
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/async/task.h"
#include "shell/locator/IServiceLocator.h"
#include "store/billing/IBillingService.h"

namespace Tessaro {

class IWebService;
class PostPurchaseData;
class ProductsData;
class UserModel;

// Buys inside the Facebook canvas. The phone's client registers MobileBillingService instead.
class FacebookBillingService : public IBillingService, public engine::TaskOwner {
public:
    explicit FacebookBillingService(IServiceLocator& locator);

    bool IsSupported() const override { return true; }
    // Does nothing, so StoreStock can ask for prices without knowing which billing service it has.
    void InitializeInventory() override {}
    bool IsVerifying() const override { return false; }
    void PurchaseItem(const std::shared_ptr<ProductItem>& item, std::function<void(const BillingResult&)> onSuccess,
                      std::function<void(BillingStatus)> onFailure) override;
    static int GenerateRequestId();

private:
    // Takes its arguments by value, since the coroutine still uses them after PurchaseItem has
    // returned.
    engine::Task<> Buy(std::shared_ptr<ProductItem> item, std::function<void(const BillingResult&)> onSuccess,
                       std::function<void(BillingStatus)> onFailure);
    // Buy keeps the payment and the item in its own frame until the answer has come, so references
    // are enough.
    engine::Task<bool> VerifyTransaction(const BillingResult& payment, const std::string& productId) const;

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IWebService> _webService;
    const std::shared_ptr<ProductsData> _productsData;
    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
};

}    // namespace Tessaro
