/*
 * Serves the account side of the purchaser: restoring, history, the web store's region and sign-in
 * link, and subscription information. Restoring and GetQuarnData require Initialize and then wait
 * for the store, whereas history and subscription queries go straight to the purchase service. The
 * three web setters share one path that checks, stores and refetches the catalogue, and the stored
 * locale later goes into the sign-in link on request. Failures come back as results, except that
 * restoring reports them through its event.
 */
#include <algorithm>

#include "core_runtime/results/MultiPreconditions.h"
#include "engine/base/text.h"
#include "payments/models/Reading.h"
#include "payments/purchaser/InAppPurchaser.h"
#include "payments/purchaser/WebStoreLink.h"
#include "payments/support/RetryHelper.h"
#include "sdk_services/common/ServiceClientBase.h"

namespace Vantor::Payments::IAP::Impl {

void InAppPurchaser::RestorePurchases() {
    // Without a start there is nothing to wait for, so the failure is reported immediately. After
    // Dispose the same call is made, but OnPurchaseRestoredEvent drops it.
    if (_storeInit && !_isDisposed) engine::ReportIfFails(RestoreWhenReady());
    else OnPurchaseRestoredEvent(/*restored=*/false, std::nullopt);
}

engine::Task<> InAppPurchaser::RestoreWhenReady() {
    // A time-out ends this request for good: if the store becomes ready later, the game has to ask
    // again.
    const Readiness readiness = co_await WaitForStore();
    if (readiness == Readiness::Ready) ActiveStore().RestorePurchases();
    else OnPurchaseRestoredEvent(/*restored=*/false, std::nullopt);
}

void InAppPurchaser::OnPurchaseRestoredEvent(bool restored,
                                             std::optional<std::vector<IAP::PurchaseRestored>> purchases) {
    if (_isDisposed) return;
    // An exception from a game's handler stops here, so it neither reaches the store that reported
    // the restore nor prevents the count below.
    try {
        PurchaseRestored.Raise({restored, std::move(purchases)});
    } catch (...) { engine::ReportException(); }
    Track(Counts::Purchase, {.Phylum = "restored", .Class = Core::Util::TextOf(restored)});
}

engine::Task<FetchTransactionHistoryResult> InAppPurchaser::FetchTransactionHistory(TransactionHistoryRequest request) {
    const InAppPurchaseServiceResult answer =
        co_await _context.PurchaseService->FetchTransactionHistory(request.Page, request.PerPage);
    if (!answer.IsSuccessful()) co_return FetchTransactionHistoryResult(answer.ErrorInfo());
    const auto listed = Read::Objects(answer.Response, "transaction_history");
    // No list is a failure, but a list without entries passes through the loop and gives a
    // successful, empty history.
    if (!listed) co_return FetchTransactionHistoryResult(MakeFailure("History list could not be found in response"));
    std::vector<TransactionHistory> history;
    for (const auto& object : *listed) history.push_back(TransactionHistory::FromDictionary(object));
    // Newest first, and equal dates keep the server's order: days 3, 5a, 5b become 5a, 5b, 3. Only
    // the requested page is sorted, not the history across pages.
    std::ranges::stable_sort(history, std::greater(), &TransactionHistory::TransactionDate);
    co_return FetchTransactionHistoryResult(std::move(history));
}

engine::Task<FetchProductsResult> InAppPurchaser::UpdateWebCurrency(const std::string& currency) {
    return UpdateWebValue(_webCurrency, currency, "Currency");
}

engine::Task<FetchProductsResult> InAppPurchaser::UpdateWebLocale(const std::string& locale) {
    return UpdateWebValue(_webLocale, locale, "Locale");
}

engine::Task<FetchProductsResult> InAppPurchaser::UpdateWebCountry(const std::string& country) {
    return UpdateWebValue(_webCountry, country, "Country");
}

// Not a coroutine: the value is copied into the field before the function returns, so the caller's
// string needn't outlive the call.
engine::Task<FetchProductsResult> InAppPurchaser::UpdateWebValue(std::string& field, const std::string& value,
                                                                 const std::string& name) {
    // "Currency" gives "iap_update_web_currency", and an empty value is then reported with the
    // code "iap_update_web_currency_null_or_empty".
    const std::string code = "iap_update_web_" + engine::ToLower(name);
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNullOrEmpty(value, "Unable to update the Web Store's {0}. code={1}_null_or_empty", name, code);
    checks.False(Settings().IsActiveStoreMobile(),
                 "Unable to update the Locale for Mobile Stores. code={0}_unsupported", code);
    if (!checks.IsSuccessful())
        return Finished(FetchProductsResult(FetchProductsError::FetchCatalogFailed, checks.ErrorMessage()));
    // Written only after both checks have passed, and not rolled back if the fetch fails.
    field = value;
    return FetchProducts();
}

engine::Task<QuarnDataResult> InAppPurchaser::GetQuarnData(std::string deepLinkURI, bool includePlayerId,
                                                           bool includeLocale) {
    if (!_storeInit || _isDisposed) co_return QuarnDataResult(MakeFailure(NotInitializedMessage));
    LinkRequest request{.DeepLink = deepLinkURI, .IncludePlayerId = includePlayerId, .IncludeLocale = includeLocale};
    const Readiness readiness = co_await WaitForStore();
    // The store only adds currency and country. If it isn't ready, fails or exceeds
    // QuarnDataTimeout, the link is still made, with both left empty.
    if (readiness == Readiness::Ready) {
        const auto fromStore = InTime(ActiveStore().GetQuarnData(), Settings().QuarnDataTimeout, Settings());
        co_await Ended(fromStore);
        if (Succeeded(fromStore)) {
            request.Currency = fromStore.Result().Currency;
            request.Country = fromStore.Result().CountryOfPurchase;
        }
    }
    co_return GenerateAuthUrl(request);
}

QuarnDataResult InAppPurchaser::GenerateAuthUrl(const LinkRequest& request) const {
    if (request.DeepLink.empty()) return QuarnDataResult(MakeFailure("Invalid deepLinkURI"));
    // Read once, so that token and player id come from the same session. Null covers both a
    // missing client and a client without a session.
    const auto session = _serviceClient ? _serviceClient->Session() : nullptr;
    if (!session) return QuarnDataResult(MakeFailure("No session is available to sign in to the web store."));
    WebStoreLink::Buyer buyer{.Token = session->Token(), .Currency = request.Currency, .Country = request.Country};
    if (request.IncludePlayerId) buyer.PlayerId = session->PlayerId().ToString();
    if (request.IncludeLocale) buyer.Locale = _webLocale;
    // Parsing the link or building the URL may throw, which becomes a failed result. The count
    // comes after both, so only links that were made are counted, and the token isn't part of it.
    try {
        const WebStoreLink link(request.DeepLink);
        const std::string url = link.For(Settings().VantorStoreBaseUrl(), buyer);
        Track(Counts::QuarnData, {.Phylum = request.Country,
                                  .Class = request.Currency,
                                  .Family = link.Parameter("tv"),
                                  .Genus = link.Parameter("duuid"),
                                  .Milestone = _sessionId});
        return {url, request.Country, request.Currency};
    } catch (const std::exception& error) {
        return QuarnDataResult(MakeFailure(error.what(), std::current_exception()));
    }
}

void InAppPurchaser::GetSubscriptionIntroductoryPricingEligibility() {
    // Nobody awaits this task; the game reads the outcome from
    // SubscriptionIntroductoryPricingEligibility().
    if (!_isDisposed) engine::ReportIfFails(FetchIntroPricingEligibility());
}

engine::Task<> InAppPurchaser::FetchIntroPricingEligibility() {
    // The retrier lives in the coroutine's frame until the last try is over, and the lambda sends
    // a new request for each try.
    const RetryHelper<InAppPurchaseServiceResult> retrier(
        [this] { return _context.PurchaseService->GetSubscriptionIntroductoryPricingStatus(); },
        Settings().IntroPricingEligibilitySchedule(), Settings().ThreadDispatcher);
    const InAppPurchaseServiceResult answer = co_await retrier.RunTask();
    if (answer.IsSuccessful()) _introPricingEligibility = answer.Response;
}

engine::Task<UserSubscriptionsResult> InAppPurchaser::GetUserSubscriptionsInformation(bool active) {
    return _context.PurchaseService->GetUserSubscriptionsInformation(active);
}

// Also works before Initialize, when IsStoreInitialized is false. The cast is needed because
// braces don't allow narrowing from size_t to int.
DiagnosticInfo InAppPurchaser::GetDiagnosticInfo() const {
    return {.ActiveStoreName = Settings().ActiveStoreName(),
            .IsActiveStoreMobile = Settings().IsActiveStoreMobile(),
            .IsStoreInitialized = IsStoreInitialized(),
            .PendingSave = ActiveStore().TransactionFactory().GetSaveRetryingCount(),
            .PendingComplete = static_cast<int>(_transactionsPendingCompletion.size())};
}

}    // namespace Vantor::Payments::IAP::Impl
