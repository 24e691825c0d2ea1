/*
 * Declares the service that stands between the payments package and the game backend. Real work
 * enters through CreateTransaction, and one Validation carries each purchase from there to
 * OnAnswer, OnError and Fail. The owner hears of the start, the failure and a credit that won't
 * come through the three Callbacks, so the service needs to know nothing about purchase dialogs or
 * balances.
 */
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/async/callback_owner.h"
#include "payments/service/InAppPurchaseServiceBase.h"
#include "store/billing/IBillingService.h"
#include "store/models/PostPurchaseData.h"

namespace Tessaro {

namespace IAP = Vantor::Payments::IAP;

struct ITransitionManager;
class IWebService;
class UserModel;
// Used here only within a reference parameter, so the incomplete type is enough; the .cpp includes
// the full one.
struct MobilePurchaseVerificationResponse;
struct WebError;

// The payments package's purchase server. The game backend verifies each purchase; everything else has a fixed answer.
class KovelaIAPService : public IAP::InAppPurchaseServiceBase, public engine::CallbackOwner<KovelaIAPService> {
    template <class T> using Task = engine::Task<T>;

public:
    // In a request's metadata: the id of the player who pays. The purchase is verified only while he is signed in.
    static constexpr const char* BuyerKey = "buyer";

    // All three are called without a check, so each must be set: an empty std::function throws
    // when it is called.
    struct Callbacks {
        // Called once for each request, just before it is sent. The returned mark is what
        // StopAwaiting may get later.
        std::function<PostPurchaseData::Mark(const std::string& productId)> OnVerificationStarted;
        // Not called when CreateTransaction turns a purchase down before any request, as it does
        // while another player is signed in.
        std::function<void(const IAP::PurchaseEventArgs& purchase, BillingStatus status)> OnVerificationFailed;
        std::function<void(PostPurchaseData::Mark credit)> StopAwaiting;    // no credit follows this verification
    };

    KovelaIAPService(std::shared_ptr<UserModel> userModel, std::shared_ptr<IWebService> webService,
                     std::shared_ptr<ITransitionManager> transitionManager, Callbacks callbacks);

    // A purchase whose record names no buyer goes to whoever is signed in.
    static bool IsBuyerSignedIn(const UserModel& userModel, const engine::ValueMap& metadata);
    template <class Record>
    static bool IsBuyerSignedIn(const UserModel& userModel, const std::optional<Record>& record) {
        // A missing record is treated like one that names no buyer, so it passes as soon as
        // someone is signed in. Record can be any type whose Metadata is a ValueMap.
        return IsBuyerSignedIn(userModel, record ? record->Metadata : engine::ValueMap());
    }

    Answer InitializePurchase(const IAP::PurchaseRequest&, const IAP::WebPurchaseOptions&) override;
    // The task is finished at once if the purchase can't be verified now, and otherwise when the
    // backend's answer or error arrives.
    Task<IAP::CreateTransactionResult> CreateTransaction(const IAP::Impl::TransactionData& transactionData,
                                                         const IAP::Impl::Passthrough& passthroughData) override;

    // From here to the last override no argument is read and no request is sent.
    Answer FetchProducts(const std::vector<std::string>&, const OptionalText&, const OptionalText&) override;
    Task<IAP::FetchCatalogProductsResult> FetchCatalogProducts(const std::vector<IAP::Impl::StoreProduct>&) override;
    Answer FailedTransaction(const IAP::Impl::TransactionData&, const IAP::Impl::Passthrough&) override;
    Answer FetchTransactionHistory(int, int) override;
    Task<IAP::FetchUnconsumedResult> FetchUnconsumed(const std::string&) override;
    Task<IAP::ConsumeResult> Consume(const std::string&, bool) override;
    Task<IAP::PlainResult> SubscriptionReclaim(const std::string&) override;
    Task<IAP::PlainResult> SubscriptionReclaim(const Receipts&) override;
    Task<IAP::RestorePurchasesResult> Reclaim(const OptionalText&, const std::optional<Receipts>&) override;
    Answer GetSubscriptionIntroductoryPricingStatus() override;
    Task<IAP::UserSubscriptionsResult> GetUserSubscriptionsInformation(bool) override;
    Answer ScreenUser(const std::string&, std::optional<double>) override;
    Task<IAP::WebPurchaseOutcome> MakeWebPurchase(const IAP::WebPurchase&) override;
    Answer GetConfig() override;
    Task<SavedCards> DeleteSavedCard(const std::vector<std::string>&) override;
    Task<IAP::QuarnDataResult> GetCountryOfPurchase(const std::string&, const std::string&) override;

private:
    // The state of one verification, held by both web handlers through a shared pointer.
    struct Validation {
        // Holds the product id and, if there was passthrough data, the request info by which the
        // owner knows its purchase.
        IAP::PurchaseEventArgs Purchase;
        std::string TransactionId;
        // NoMark until OnVerificationStarted has returned, which is before the request goes out.
        PostPurchaseData::Mark Credit = PostPurchaseData::NoMark;
        engine::TaskSource<IAP::CreateTransactionResult> Result = {};
        bool IsSettled = false;    // the web service calls the failure handler, too, if the success handler throws
    };

    Task<IAP::CreateTransactionResult> ValidateTransaction(const IAP::Impl::TransactionData& transactionData,
                                                           const IAP::Impl::Passthrough& passthroughData);
    void OnAnswer(Validation& validation, const std::optional<MobilePurchaseVerificationResponse>& answer) const;
    void OnError(Validation& validation, const WebError& error) const;
    // Does nothing once the validation is settled. Otherwise it hands the mark back, tells the
    // owner and then completes the task, in this order.
    void Fail(Validation& validation, BillingStatus status, IAP::CreateTransactionError error) const;
    static void LogBilling(const std::string& text);

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IWebService> _webService;
    const std::shared_ptr<ITransitionManager> _transitionManager;
    const Callbacks _callbacks;
};

}    // namespace Tessaro
