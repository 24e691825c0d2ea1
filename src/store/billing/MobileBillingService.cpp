/*
 * Sells the game's products through the payments package. The first InitializeInventory builds the
 * package and listens to its purchaser; later calls refresh the prices. PurchaseItem remembers its
 * callbacks with a request id and hands the request over, and the outcome comes back through the
 * purchaser's events or the verification callbacks, which use that id to tell this purchase from
 * earlier ones. Completed purchases are announced once and then finished. Marks in
 * PostPurchaseData track the credits still expected, and orders held by the store are asked for on
 * resume and after login.
 */
#include "store/billing/MobileBillingService.h"

#include <algorithm>
#include <utility>

#include "core_runtime/tasks/Outcomes.h"
#include "engine/base/format.h"
#include "payments/purchaser/InAppPurchaser.h"
#include "payments/stores/android/AndroidStoreCommon.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/logging/ICrashReportService.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Exceptions.h"
#include "store/billing/KovelaCatalogService.h"
#include "store/billing/KovelaIAPPackage.h"
#include "store/billing/KovelaIAPService.h"
#include "store/models/Buyer.h"
#include "store/models/ProductsData.h"
#include "web_api/http/IWebService.h"
#include "web_api/kit/IVantorPackageProvider.h"

namespace Tessaro {

namespace Tasks = Vantor::Core::Tasks;

MobileBillingService::MobileBillingService(IServiceLocator& locator)
    : _packageProvider(locator.Require<IVantorPackageProvider>())
    , _productsData(locator.Require<ProductsData>())
    , _userModel(locator.Require<UserModel>())
    , _webService(locator.Require<IWebService>())
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _crashReportService(locator.Require<ICrashReportService>())
    , _transitionManager(locator.Require<ITransitionManager>())
    , _requestService(locator.Require<IRequestService>()) {
    // May fire before InitializeInventory has run; AskForHeldOrders then finds no purchaser and
    // does nothing.
    _subscriptions.Add(locator.Require<IApplicationEventHandler>()->ApplicationPause, [this](bool isPaused) {
        if (!isPaused) AskForHeldOrders();
    });
}

// May follow an explicit Dispose. The package then has no purchaser left to dispose.
MobileBillingService::~MobileBillingService() { MobileBillingService::Dispose(); }

void MobileBillingService::Dispose() {
    EndTasks();
    // Before the package is disposed, so that events the purchaser raises while it shuts down
    // don't reach the handlers here.
    _subscriptions.Clear();
    _lastPurchase.reset();
    // The package object stays, without a purchaser. So a later InitializeInventory returns early
    // and builds no second one.
    if (_package) _package->Dispose();
}

bool MobileBillingService::IsSupported() const {
    return IAP::Impl::AndroidStoreCommon::HasPlugin(BuildInfo::GetAndroidStore());
}

void MobileBillingService::InitializeInventory() {
    LogBilling("InitializeInventory");
    // Only the first call builds and listens. A second Listen would handle each event twice.
    if (!_package) return CreatePackage();
    const auto purchaser = Purchaser();
    if (!purchaser) return;
    // The new catalogue has the last known prices until the phone's store answers.
    if (_productsData->IsMobileProductsReady) _productsData->UpdateProductsPrices(purchaser->PurchasableItems());
    // New prices arrive through CatalogUpdated. A failure is only reported.
    engine::ReportIfFails(purchaser->FetchProducts());
}

std::shared_ptr<IAP::InAppPurchaseSettings> MobileBillingService::BuildSettings() const {
    const bool isProduction = BuildInfo::Environment == Web::Environment::Production;
    IAP::InAppPurchaseSettings::Builder settings;
    settings.VantorAppId = _packageProvider->AppId();
    settings.GameVersion = std::to_string(BuildInfo::BuildNumber());
    settings.ThreadDispatcher = _packageProvider->ThreadDispatcher();
    settings.GooglePublicKey = Constants::GooglePublicKey();
    // Local stands for every environment that isn't Production.
    settings.Environment = isProduction ? IAP::Environment::Production : IAP::Environment::Local;
    settings.TransactionRetryInitialDelay = engine::TimeSpan::FromSeconds(Constants::BillingService::RetryInitialDelay);
    settings.TransactionMaxRetryDelay = engine::TimeSpan::FromSeconds(Constants::BillingService::MaxRetryDelay);
    settings.TransactionRetryIntervalMultiplier = Constants::BillingService::RetryIntervalMultiplier;
    // The same store whose plugin IsSupported looks for.
    settings.AndroidStoreOverride = BuildInfo::GetAndroidStore();
    return settings.Build();
}

void MobileBillingService::CreatePackage() {
    const auto settings = BuildSettings();
    const auto catalogService = std::make_shared<KovelaCatalogService>(_productsData);
    // The verification service reports through these three callbacks. They hold a plain this, so
    // they don't keep this object alive.
    const auto verificationService = std::make_shared<KovelaIAPService>(
        _userModel, _webService, _transitionManager,
        KovelaIAPService::Callbacks{std::bind_front(&MobileBillingService::OnVerificationStarted, this),
                                    std::bind_front(&MobileBillingService::OnVerificationFailed, this),
                                    std::bind_front(&MobileBillingService::StopAwaitingCredit, this)});
    // CatalogSerializer can be null here because KovelaIAPPackage puts in its own before it
    // creates the purchaser.
    _package = std::make_unique<KovelaIAPPackage>(
        IAP::Impl::PurchaserParts{.CatalogService = catalogService,
                                  .PurchaseService = verificationService,
                                  .TrackService = _packageProvider->TrackService(),
                                  .Settings = settings,
                                  .CatalogSerializer = nullptr,
                                  .Preferences = _packageProvider->Preferences(),
                                  .ServiceClient = _packageProvider->ServicesCommon()});
    // Only after _package is set, since Purchaser() reads it. The package creates its purchaser in
    // its constructor, so there is one by now.
    Listen(*Purchaser());
}

void MobileBillingService::Listen(IAP::InAppPurchaserBase& purchaser) {
    _subscriptions.Add(purchaser.PurchaseCompleted, std::bind_front(&MobileBillingService::OnPurchaseCompleted, this));
    // A warning ends the wait of the last purchase, not the purchase itself, which may still
    // complete and be credited.
    _subscriptions.Add(purchaser.PurchaseWarningOccurred, [this](const IAP::PurchaseWarningEventArgs& args) {
        LogBilling("OnPurchaseWarningOccurred: " + args.ToString());
        StopWaitingFor(args);
    });
    _subscriptions.Add(purchaser.PurchaseFailed, std::bind_front(&MobileBillingService::OnPurchaseFailed, this));
    _subscriptions.Add(purchaser.PurchaseCancelled, [this](const IAP::PurchaseCanceledEventArgs& args) {
        LogBilling("OnPurchaseCancelled: " + args.ToString());
        ReportFailure(BillingStatus::Cancel);    // only the dialog of the last purchase can be open
    });
    // Only logged, so the purchase is still awaited. The approval event below is what ends the
    // wait.
    _subscriptions.Add(purchaser.PurchasePending, [](const IAP::PurchasePendingEventArgs& args) {
        LogBilling(engine::Format("OnPurchasePending: WillComplete: {0}, {1}", args.WillComplete, args.ToString()));
    });
    _subscriptions.Add(purchaser.PurchasePendingApprovalOccurred,
                       [this](const IAP::PurchasePendingApprovalEventArgs& args) {
                           LogBilling("OnPurchasePendingApprovalOccurred: " + args.ToString());
                           StopWaitingFor(args);
                       });
    _subscriptions.Add(purchaser.PurchaseRestored, [](const IAP::PurchaseRestoredEventArgs& args) {
        LogBilling(engine::Format("OnPurchaseRestored: HasRestored: {0}", args.Restored));
    });
    // Purchaser() needs no check here: the event comes from it, and Dispose removes this handler
    // before it lets the purchaser go.
    _subscriptions.Add(purchaser.CatalogUpdated, [this](const IAP::CatalogEventArgs&) {
        _productsData->UpdateProductsPrices(Purchaser()->PurchasableItems());
    });

    _subscriptions.Add(_postPurchaseData->OnPostPurchase, [this](PostPurchaseData::PurchaseCurrency currency, auto) {
        // The balance that brings diamonds may bring chips too, and those weren't shown.
        if (currency == PostPurchaseData::PurchaseCurrency::Diamond) _requestService->SendUserRefreshChips();
    });
    // CreateTransaction turns a purchase down while its buyer is away, so his login is the time to
    // ask for it again.
    _subscriptions.Add(_userModel->OnAuthenticated, [this] { AskForHeldOrders(); });
}

// The phone's store holds what was paid until it is credited.
void MobileBillingService::AskForHeldOrders() const {
    if (const auto purchaser = Purchaser()) purchaser->OnResume();
}

bool MobileBillingService::IsVerifying() const {
    const auto purchaser = Purchaser();
    // A purchase of someone else doesn't count. If player 7's purchase is in validation while
    // player 8 is signed in, the result is false.
    return purchaser && std::ranges::any_of(purchaser->PurchasesInValidation(), [this](const auto& request) {
               return KovelaIAPService::IsBuyerSignedIn(*_userModel, request);
           });
}

std::shared_ptr<IAP::InAppPurchaserBase> MobileBillingService::Purchaser() const {
    // Null before the first InitializeInventory and again after Dispose.
    return _package ? _package->InAppPurchaser() : nullptr;
}

void MobileBillingService::PurchaseItem(const std::shared_ptr<ProductItem>& item,
                                        std::function<void(const BillingResult&)> onSuccess,
                                        std::function<void(BillingStatus)> onFailure) {
    Logger::Info("PurchaseItem: item: {0}", item->ToString());
    // The buyer's id goes along in the metadata, so the purchase is verified only while this
    // player is signed in, even if others have played meanwhile.
    const auto request = std::make_shared<IAP::PurchaseRequest>(
        item->ProductId, engine::ValueMap{{KovelaIAPService::BuyerKey, _userModel->UserId}});
    // The Buyer is made now, when the order is given, and not each time IsWanted is called.
    request->IsWanted = [buyer = Buyer(_userModel)] { return buyer.IsSignedIn(); };
    // Set before the purchaser is asked, as the handlers and ReportFailure look here. It replaces
    // an earlier purchase, whose callbacks aren't called from then on.
    _lastPurchase = Purchase{request->RequestId, std::move(onSuccess), std::move(onFailure)};
    if (!Purchaser()) return ReportFailure(BillingStatus::NotInitialized);
    engine::ReportIfFails(Buy(request));
}

// The request is taken by value because it is still needed after the wait, when the caller's
// reference could be gone.
engine::Task<> MobileBillingService::Buy(std::shared_ptr<IAP::PurchaseRequest> request) {
    const auto handedOver = Purchaser()->Purchase(request);
    co_await Tasks::Ended(handedOver);
    // Success means only that the request was handed over; how the purchase ends is told by the
    // events.
    if (Tasks::Succeeded(handedOver)) co_return;
    LogBilling("PurchaseItem: " + Tasks::FailureMessage(handedOver));
    // During the wait another PurchaseItem may have replaced the purchase, or Dispose removed it.
    // This failure then has no one to go to.
    if (!_lastPurchase || _lastPurchase->RequestId != request->RequestId) co_return;
    // No event will come. A store that didn't answer may have been paid all the same, so the player hears of no
    // failure.
    const bool isSilent = handedOver.Status() == engine::TaskStatus::Cancelled;
    // A cancelled task gives NetworkFailed, the status StopWaitingFor also uses to end a purchase
    // without a message. Any other failure gives NotInitialized.
    ReportFailure(isSilent ? BillingStatus::NetworkFailed : BillingStatus::NotInitialized);
}

bool MobileBillingService::IsOfLastPurchase(const IAP::PurchaseEventArgs& args) const {
    // An event without request info never matches. If the last request is "b", an event for "a"
    // doesn't match either.
    return _lastPurchase && args.PurchaseRequestInfo && args.PurchaseRequestInfo->RequestId == _lastPurchase->RequestId;
}

void MobileBillingService::ReportFailure(BillingStatus status) {
    if (!_lastPurchase) return;
    // Must precede the callback. One that buys again replaces _lastPurchase, and clearing the flag
    // afterwards would end the wait of the new purchase.
    _lastPurchase->IsAwaited = false;
    // a copy, as the callback may buy again
    if (const auto callback = _lastPurchase->OnPurchaseFailCallback) callback(status);
}

// A payment in cash may take days. A verification may wait for the next login, which itself waits in the event queue
// for the end of this purchase. So the purchase ends without a message, and is credited later.
void MobileBillingService::StopWaitingFor(const IAP::PurchaseEventArgs& args) {
    // The flag keeps a second event quiet: if a warning is followed by a pending approval, only
    // the warning calls the callback.
    if (IsOfLastPurchase(args) && _lastPurchase->IsAwaited) ReportFailure(BillingStatus::NetworkFailed);
}

PostPurchaseData::Mark MobileBillingService::OnVerificationStarted(const std::string& productId) {
    // A product that is already selected is kept; the purchased one is put in only if there is
    // none, as may happen with a purchase from an earlier run.
    if (!_productsData->SelectedProductItem) _productsData->SetSelectedProduct(productId);
    // The verification service keeps this mark and passes it to StopAwaitingCredit if no credit
    // will follow.
    return _postPurchaseData->SetPurchaseType(_productsData->Find(productId).Type);
}

void MobileBillingService::StopAwaitingCredit(PostPurchaseData::Mark credit) {
    // A mark that is no longer awaited changes nothing, so a late failure can't disturb the wait
    // for another purchase.
    if (!_postPurchaseData->IsAwaited(credit)) return;
    // Before TakeBack, because it depends on the purchase type that is still recorded.
    StopAwaitingSpin();
    _postPurchaseData->TakeBack(credit);
}

// A spin of the wheel brings no new balance, which would end the wait for the credit. A balance that came meanwhile
// wasn't shown.
void MobileBillingService::StopAwaitingSpin() {
    if (_postPurchaseData->PurchaseType() != PostPurchaseData::PurchaseCurrency::Wheel) return;
    _postPurchaseData->Clear();
    // The refresh makes up for a balance that wasn't shown, and without a signed-in player there
    // is none to show.
    if (_userModel->IsSignedIn()) _requestService->SendUserRefreshChips();
}

void MobileBillingService::OnVerificationFailed(const IAP::PurchaseEventArgs& args, BillingStatus status) {
    Logger::Info("OnVerificationFailed: BillingStatus: {0}", engine::EnumName(status));
    // The failure of an earlier purchase is only logged, as its callbacks are no longer held.
    if (IsOfLastPurchase(args)) ReportFailure(status);
}

void MobileBillingService::OnPurchaseCompleted(const IAP::PurchaseCompleteEventArgs& args) {
    LogBilling("OnPurchaseCompleted: " + args.ToString());
    // insert reports true only for a new id. If "T1" arrives twice, the first event announces and
    // finishes it, and the second only tries to finish it again.
    if (_completedTransactions.insert(args.TransactionId).second) AnnounceCompletion(args);
    engine::ReportIfFails(Finish(args.TransactionId));
}

// The catalogue may no longer list what he bought in an earlier run, but others ask for its price.
void MobileBillingService::KeepSoldProduct(const IAP::PurchaseCompleteEventArgs& args) {
    // Without request info there is no PurchasableItem to keep, and a product still listed mustn't
    // be replaced by this sparse one.
    if (!args.PurchaseRequestInfo || _productsData->Find(args.ProductId).Item) return;
    const auto sold = std::make_shared<ProductItem>();
    sold->ProductId = args.ProductId;
    sold->PurchasableItem = args.PurchaseRequestInfo->PurchasableItem;
    _productsData->AddProducts({sold});
}

void MobileBillingService::AnnounceCompletion(const IAP::PurchaseCompleteEventArgs& args) {
    StopAwaitingSpin();
    // Before OnItemPurchased is raised, so that its listeners can already find the product.
    KeepSoldProduct(args);
    _postPurchaseData->LastPurchaseTransactionId = args.TransactionId;
    // Listeners hear nothing of a purchase whose named buyer is away, but it is still finished
    // afterwards.
    if (KovelaIAPService::IsBuyerSignedIn(*_userModel, args.PurchaseRequestInfo))
        OnItemPurchased.RaiseGuarded(args.ProductId);
    if (!IsOfLastPurchase(args)) return;
    // Before the callback, for the same reason as in ReportFailure.
    _lastPurchase->IsAwaited = false;
    BillingResult result;
    result.BillingStatus = BillingStatus::Ok;
    // A copy here too: a new purchase from inside the callback would otherwise destroy the
    // function while it runs.
    if (const auto callback = _lastPurchase->OnPurchaseSuccessCallback) callback(result);
}

// After a failure the purchaser tries again by itself, at the latest in the next run.
engine::Task<> MobileBillingService::Finish(std::string transactionId) {
    // The callbacks that ran during the announcement may have disposed of the purchaser.
    if (!Purchaser()) co_return;
    const auto finished = Purchaser()->FinishTransaction(std::move(transactionId));
    co_await Tasks::Ended(finished);
    // The id stays in _completedTransactions, so when the event comes again the purchase is
    // finished without a second announcement.
    if (!Tasks::Succeeded(finished)) LogBilling("FinishTransaction: " + Tasks::FailureMessage(finished));
}

void MobileBillingService::OnPurchaseFailed(const IAP::PurchaseFailedEventArgs& args) {
    using enum IAP::PurchaseFailedEventArgs::ErrorType;
    LogBilling("OnPurchaseFailed: " + args.ToString());
    // Ahead of the checks below, so failures of earlier purchases are recorded as well.
    _crashReportService->LogException(std::make_exception_ptr(PurchaseFailedException(engine::EnumName(args.Error))));
    if (args.Error == FinishRetryExceeded) AskForHeldOrders();    // the order is delivered again, with new tries
    // Only a verification can fail for an earlier purchase.
    const bool isOfVerification = args.Error == ReceiptValidationError || args.Error == FinishRetryExceeded;
    // If verification fails for "a" while "b" is the last purchase, b's callback stays untouched.
    // Other errors are taken to be about the last purchase, even without request info.
    if (isOfVerification && !IsOfLastPurchase(args)) return;
    ReportFailure(args.Error == NotInitialized ? BillingStatus::NotInitialized : BillingStatus::TransactionError);
}

void MobileBillingService::LogBilling(const std::string& text) { Logger::Info("MobileBillingService.{0}", text); }

}    // namespace Tessaro
