/*
 * Declares the billing service that the game's shop uses on phones. It owns the payments package
 * and remembers a single purchase at a time, the last one, whose request id decides which events
 * reach the callbacks. InitializeInventory has to run before PurchaseItem can succeed, and after
 * Dispose the service can't be started again.
 */
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "engine/async/task.h"
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"
#include "store/billing/IBillingService.h"
#include "store/models/PostPurchaseData.h"

namespace Vantor::Payments::IAP {
// Forward declarations keep the payments headers out of the files that include this one.
class InAppPurchaseSettings;
class InAppPurchaserBase;
struct PurchaseCompleteEventArgs;
struct PurchaseEventArgs;
struct PurchaseFailedEventArgs;
struct PurchaseRequest;
}    // namespace Vantor::Payments::IAP

namespace Tessaro {

namespace IAP = Vantor::Payments::IAP;

struct ICrashReportService;
struct IRequestService;
struct ITransitionManager;
struct IVantorPackageProvider;
class IWebService;
class KovelaIAPPackage;
class ProductsData;
class UserModel;

// Buys at the phone's store. Unfinished earlier purchases are verified and finished, too, but PurchaseItem's callbacks
// are only for its own purchase.
class MobileBillingService : public IBillingService, public IDisposable, public engine::TaskOwner {
public:
    explicit MobileBillingService(IServiceLocator& locator);
    // Defined in the .cpp, because deleting the KovelaIAPPackage needs its full type.
    ~MobileBillingService() override;

    bool IsSupported() const override;
    void InitializeInventory() override;
    bool IsVerifying() const override;
    // A new call takes the place of the previous purchase, even one still under way. That one can
    // still complete, but its callbacks aren't called.
    void PurchaseItem(const std::shared_ptr<ProductItem>& item, std::function<void(const BillingResult&)> onSuccess,
                      std::function<void(BillingStatus)> onFailure) override;
    void Dispose() override;

private:
    struct Purchase {
        // Compared with the request info of an event to tell whether it is about this purchase.
        std::string RequestId;
        std::function<void(const BillingResult&)> OnPurchaseSuccessCallback;
        std::function<void(BillingStatus)> OnPurchaseFailCallback;
        bool IsAwaited = true;    // neither callback has been called
    };

    std::shared_ptr<IAP::InAppPurchaseSettings> BuildSettings() const;
    void CreatePackage();
    void Listen(IAP::InAppPurchaserBase& purchaser);
    std::shared_ptr<IAP::InAppPurchaserBase> Purchaser() const;    // may be null
    // Both coroutines take their argument by value, so that it survives their waits.
    engine::Task<> Buy(std::shared_ptr<IAP::PurchaseRequest> request);
    engine::Task<> Finish(std::string transactionId);
    void AskForHeldOrders() const;

    bool IsOfLastPurchase(const IAP::PurchaseEventArgs& args) const;
    // Goes to the last purchase whatever has failed, so callers check IsOfLastPurchase first where
    // the failure may be another's.
    void ReportFailure(BillingStatus status);
    void StopWaitingFor(const IAP::PurchaseEventArgs& args);

    PostPurchaseData::Mark OnVerificationStarted(const std::string& productId);
    void StopAwaitingCredit(PostPurchaseData::Mark credit);
    void StopAwaitingSpin();
    void OnVerificationFailed(const IAP::PurchaseEventArgs& args, BillingStatus status);
    void OnPurchaseCompleted(const IAP::PurchaseCompleteEventArgs& args);
    void AnnounceCompletion(const IAP::PurchaseCompleteEventArgs& args);
    void KeepSoldProduct(const Vantor::Payments::IAP::PurchaseCompleteEventArgs& args);
    void OnPurchaseFailed(const IAP::PurchaseFailedEventArgs& args);
    static void LogBilling(const std::string& text);

    const std::shared_ptr<IVantorPackageProvider> _packageProvider;
    const std::shared_ptr<ProductsData> _productsData;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IWebService> _webService;
    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
    const std::shared_ptr<ICrashReportService> _crashReportService;
    const std::shared_ptr<ITransitionManager> _transitionManager;
    const std::shared_ptr<IRequestService> _requestService;
    // Null until the first InitializeInventory. Dispose takes its purchaser but leaves the object.
    std::unique_ptr<KovelaIAPPackage> _package;
    // Stays after the purchase has ended, until the next one or Dispose; IsAwaited tells whether
    // it is still open.
    std::optional<Purchase> _lastPurchase;
    // Kept in memory only, so a purchase left unfinished is announced again in the next run.
    std::set<std::string> _completedTransactions;    // the purchaser announces each until it is finished
    engine::Subscriptions _subscriptions;
};

}    // namespace Tessaro
