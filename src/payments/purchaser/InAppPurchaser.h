/*
 * Holds the purchaser's state and declares the steps that work on it. Calls from the game and
 * reports from the store both arrive through the overridden methods, while the private coroutines
 * behind them do the waiting. The result of the store's start is kept in one task source, which
 * account operations such as restoring consult before they touch the store. The store is reached
 * through ActiveStore(), so a replacement in OverrideStore applies to the inline methods here too.
 * Initialize must come before operations that need the store, and after Dispose no more events go
 * out.
 */
#pragma once
#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "payments/catalog/CatalogSerializer.h"
#include "payments/purchaser/InAppPurchaserUtil.h"
#include "payments/stores/StoreBase.h"

namespace Vantor::Payments::IAP::Impl {

// A declaration is enough, because the class holds the helper only through shared pointers.
template <class T> class RetryHelper;

// An aggregate, so callers can name just the fields they set; a pointer left out is null. Without
// a ServiceClient there is no session, and GenerateAuthUrl answers with a failure.
struct PurchaserParts {
    std::shared_ptr<CatalogServiceBase> CatalogService;
    std::shared_ptr<InAppPurchaseServiceBase> PurchaseService;
    std::shared_ptr<TrackServiceBase> TrackService;
    std::shared_ptr<const InAppPurchaseSettings> Settings;
    std::shared_ptr<CatalogSerializerBase> CatalogSerializer;
    std::shared_ptr<Core::Util::PreferencesBase> Preferences;
    std::shared_ptr<ServiceClientBase> ServiceClient = {};    // with one, the store starts once a user is signed in
    bool ForceInMemoryStorage = false;
};

// Takes a purchase from the request through fraud check, store and validation to the game, and keeps the catalogue
// fresh. Its operations stand in three files: InAppPurchaser.cpp (start, catalogue, end), InAppPurchaserBuying.cpp and
// InAppPurchaserAccount.cpp (restore, history, web store, subscriptions).
class InAppPurchaser : public InAppPurchaserBase,
                       public engine::TaskOwner,
                       public std::enable_shared_from_this<InAppPurchaser> {
public:
    using ResourceFinder = std::function<std::optional<std::string>(const std::string& path)>;

    static constexpr const char *SessionIDPrefex = "s-", *UserHashingDisabled = "UserHashingDisabled",
                                *DefaultCatalogDirectory = "IAP";

    // For tests: the store that every purchaser uses instead of its own.
    inline static std::shared_ptr<StoreBase> OverrideStore;

    // These two functions also initialise the purchaser, unless the settings say no. The first CatalogUpdated is then
    // raised before anybody can subscribe; the store's prices come with the next.
    static std::shared_ptr<InAppPurchaser> CreateWithCatalogFromFile(
        PurchaserParts parts, const std::string& directory = DefaultCatalogDirectory,
        const ResourceFinder& finder = FindResource);
    static std::shared_ptr<InAppPurchaser> CreateWithCatalogJSON(PurchaserParts parts, const std::string& catalogJson);
    static std::optional<std::string> FindResource(const std::string& path);

    // Made with std::make_shared. It doesn't initialise itself.
    explicit InAppPurchaser(PurchaserParts parts, std::optional<CachedCatalog> initialCatalog = {});
    ~InAppPurchaser() override;

    // Hands out the member itself, not a copy. Whoever keeps the reference or an iterator across a
    // catalogue update must expect the contents to change.
    const PurchasableItemList& PurchasableItems() const override { return _items; }
    // The return type needs its IAP:: prefix, because inside the class the plain name means this
    // method and not the enum.
    IAP::PurchasableItemsStatus PurchasableItemsStatus() const override {
        return _itemsStatus.value_or(IAP::PurchasableItemsStatus::CatalogAndStoreProductsNotFetched);
    }
    // PurchasableItemsById in the base class returns this map too, so "Id" there means the product
    // code and not the product id.
    const ItemMap& PurchasableItemsByProductCode() const override { return _itemsByProductCode; }
    const ItemMap& PurchasableItemsByProductId() const override { return _itemsByProductId; }
    // Empty until a fetch of the eligibility has succeeded; a later failed fetch leaves the
    // previous answer in place.
    const std::optional<engine::ValueMap>& SubscriptionIntroductoryPricingEligibility() const override {
        return _introPricingEligibility;
    }
    const std::string& SessionId() const override { return _sessionId; }
    const StoreContext& GetStoreContext() const { return _context; }
    // Dereferences without a check, so the context must have been built with a repository. The
    // result can be modified although the method is const, since constness doesn't pass through
    // the pointer.
    IPassthroughDataRepository& GetPassthroughDataRepository() const { return *_context.PassthroughDataRepository; }

    // Returned by value: a snapshot that doesn't follow later completions.
    std::map<std::string, std::pair<TransactionData, Passthrough>> GetPendingCompletion() const;    // by transaction id
    bool HasCompleted(const std::string& transactionId) const override;
    std::vector<Passthrough> PurchasesInValidation() const override {
        return ActiveStore().TransactionFactory().SavesUnderWay();
    }

    void Dispose() override;
    void OnResume() override;
    engine::Task<PlainResult> Initialize() override;
    engine::Task<FetchProductsResult> FetchProducts() override;

    engine::Task<PlainResult> Purchase(std::shared_ptr<PurchaseRequest> request) override;
    // The id is taken by value so that a coroutine can keep it in its frame; a reference could
    // dangle after the first suspension.
    engine::Task<PlainResult> FinishTransaction(std::string transactionId) override;
    void OnPurchaseWarningEvent(const TransactionData& transaction, const Passthrough& passthrough,
                                const std::string& message) override;
    void OnPurchaseCompletedEvent(const TransactionData& transaction, const Passthrough& passthrough) override;
    void OnPurchaseCancelledEvent(const TransactionData& transaction, const Passthrough& passthrough) override;
    void OnPurchaseFailedEvent(const TransactionData& transaction, const Passthrough& passthrough) override;
    void OnPurchasePendingApprovalEvent(const TransactionData& transaction, const Passthrough& passthrough) override;
    void OnPurchasePendingEvent(const TransactionData& transaction, const Passthrough& passthrough,
                                bool willComplete) override;

    void OnStoreConnected() override;
    void RestorePurchases() override;
    void OnPurchaseRestoredEvent(bool restored, std::optional<std::vector<IAP::PurchaseRestored>> purchases) override;
    engine::Task<FetchTransactionHistoryResult> FetchTransactionHistory(TransactionHistoryRequest request) override;
    engine::Task<FetchProductsResult> UpdateWebCurrency(const std::string& currency) override;
    engine::Task<FetchProductsResult> UpdateWebLocale(const std::string& locale) override;
    engine::Task<FetchProductsResult> UpdateWebCountry(const std::string& country) override;
    engine::Task<QuarnDataResult> GetQuarnData(std::string deepLinkURI, bool includePlayerId,
                                               bool includeLocale) override;
    void GetSubscriptionIntroductoryPricingEligibility() override;
    engine::Task<UserSubscriptionsResult> GetUserSubscriptionsInformation(bool active) override;
    void SubscriptionManualReclaim() override { ActiveStore().SubscriptionManualReclaim(); }
    DiagnosticInfo GetDiagnosticInfo() const override;

protected:
    virtual bool ShouldBlockBasedOnScreenCache();
    virtual void CacheScreenResult(const engine::ValueMap& verdict);

private:
    using ErrorType = PurchaseFailedEventArgs::ErrorType;
    // What a wait for the store can come to. Restoring and GetQuarnData treat TimedOut and Failed
    // alike: they don't call the store.
    enum class Readiness { Ready, TimedOut, Failed };

    struct Completion {
        TransactionData Transaction;
        Passthrough Record;

        // Needs a transaction whose Purchase is set, and returns a reference into that purchase,
        // so it mustn't be kept longer than the purchase lives.
        const std::string& Id() const { return Transaction.Purchase->TransactionId; }
    };

    // GetQuarnData sets the first three fields from its arguments. Currency and Country stay empty
    // unless the store is ready and answers in time.
    struct LinkRequest {
        std::string DeepLink;
        bool IncludePlayerId, IncludeLocale;
        std::string Currency = {}, Country = {};
    };

    static constexpr const char* NotInitializedMessage = "InAppPurchaser was not initialized";

    static std::shared_ptr<InAppPurchaser> Create(PurchaserParts parts, std::optional<CachedCatalog> initialCatalog);
    const InAppPurchaseSettings& Settings() const { return *_context.Settings; }
    // Looks at OverrideStore on every call, so a change there takes effect with the next call.
    // Don't keep the returned reference across a wait if the override may be replaced.
    StoreBase& ActiveStore() const { return OverrideStore ? *OverrideStore : *_store; }
    void Track(const CountArea& area, const Count& count) const { _context.Telemetry.Send(area, count); }

    void CountInitialization(const char* phylum, std::optional<std::string> reason = {}) const;
    CachedCatalog ChooseInitialCatalog() const;
    void PopulateCatalog(const CachedCatalog& catalog, IAP::PurchasableItemsStatus status);
    engine::Task<> BeginStoreInitialization();
    engine::Task<PlainResult> InitializeStore();
    // The test of _storeInit comes first because Task() may not be called on an empty optional.
    // Before Initialize the answer is therefore false.
    bool IsStoreInitialized() const { return _storeInit && Succeeded(_storeInit->Task()); }
    engine::Task<Readiness> WaitForStore();
    engine::Task<FetchProductsResult> FetchProductsInternal(engine::TimeSpan currentDelay);
    IAP::PurchasableItemsStatus ReportFailedFetch(const engine::Task<FetchProductsResult>& fetch) const;
    engine::Task<> KickOffCatalogRefresh(engine::TimeSpan currentDelay, bool succeeded);

    PlainResult CheckRequest(const PurchaseRequest* request) const;
    engine::Task<bool> IsRiskPurchaseRejected(InAppPurchaseServiceResult initialization);
    static bool IsPrePurchaseRejected(const InAppPurchaseServiceResult& initialization);
    // Both arguments are copies owned by the coroutine, so the caller may change or drop its own
    // request while the purchase is running.
    engine::Task<PlainResult> PurchaseInternal(PurchaseRequest request, engine::ValueMap prePurchaseAnswer);
    PlainResult RefuseInflight(const PurchaseRequest& request);
    PlainResult Refuse(const PurchaseRequest& request, ErrorType error, const std::string& message);
    void CountRequest(const PurchaseRequest& request, const char* phylum, std::optional<std::string> family,
                      std::optional<std::string> genus = {}) const;
    Count TransactionCount(const char* phylum, const TransactionData& transaction,
                           const Passthrough& passthrough) const;
    void StartCompletionPass();
    void OnCompletionSubscribed();
    PlainResult CompleteTransaction();
    engine::Task<PlainResult> Finish(Completion completion);
    engine::Task<> FinishTaken(std::optional<std::string> productId);    // null: of all products

    engine::Task<> RestoreWhenReady();
    engine::Task<FetchProductsResult> UpdateWebValue(std::string& field, const std::string& value,
                                                     const std::string& name);
    QuarnDataResult GenerateAuthUrl(const LinkRequest& request) const;
    engine::Task<> FetchIntroPricingEligibility();

    const std::string _sessionId;
    const std::shared_ptr<CatalogSerializerBase> _catalogSerializer;
    const std::shared_ptr<ServiceClientBase> _serviceClient;
    const std::optional<CachedCatalog> _initialCatalog;
    // Must stay above _store: members are initialised in this order and destroyed in reverse, so
    // the context is there for the store's whole life.
    const StoreContext _context;
    const std::unique_ptr<StoreBase> _store;
    // Checked again when a store reports a restore, not only when one is requested, because
    // Dispose can run while a coroutine is waiting.
    bool _isDisposed = false;

    PurchasableItemList _items;
    // The maps share ownership of their items, so an item that a caller has looked up stays valid
    // after the maps are filled anew.
    ItemMap _itemsByProductCode, _itemsByProductId;
    std::optional<IAP::PurchasableItemsStatus> _itemsStatus;    // none before the first population
    std::optional<engine::ValueMap> _introPricingEligibility;

    // GetDiagnosticInfo reports the size of this list as PendingComplete.
    std::vector<Completion> _transactionsPendingCompletion;
    // Being sets, they count a transaction once even if its id is entered again.
    std::set<std::string> _takenTransactions, _finishedTransactions;    // taken: the game wants them finished
    // Subscribing to PurchaseCompleted is allowed off the main thread and raises Subscribed on the
    // subscriber's thread, so a counter reached from there has to be atomic.
    std::atomic<int> _completionPasses = 0;

    // While this is empty there is no start to wait for, so RestorePurchases and GetQuarnData
    // answer at once with a failure.
    std::optional<engine::TaskSource<PlainResult>> _storeInit;    // none before Initialize
    engine::CancellationSource _refreshCancelSource;
    std::shared_ptr<RetryHelper<PlainResult>> _storeInitRetryer, _transactionCompleteRetryer;
    // The last member and so the first destroyed: the subscription is released before the state
    // above it goes away.
    engine::Subscription _onCompletionSubscribed;
};

}    // namespace Vantor::Payments::IAP::Impl
