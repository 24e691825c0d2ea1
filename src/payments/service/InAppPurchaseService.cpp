/*
 * Sends the purchase calls to the server and turns the replies into typed results. A typical
 * method checks its preconditions, lets PurchaseBodies build the body, sends it through Get, Post
 * or PostForText, and hands the reply to a reader in PurchaseReplies. A failed precondition gives
 * a finished task with an error, and no request goes out. The three senders add the service name
 * for the environment and the options made at construction.
 */
#include "payments/service/InAppPurchaseService.h"

#include <algorithm>

#include "core_runtime/platform/DeviceInfo.h"
#include "core_runtime/tasks/QueloExtensions.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/base/web_text.h"
#include "payments/models/Reading.h"
#include "payments/service/PurchaseReplies.h"
#include "payments/support/PackageInfo.h"

namespace Vantor::Payments::IAP::Impl {

namespace Common = Orvik::Services::Common;
using Core::Net::WebMethod;
using Core::Tasks::QueloExtensions::Callback;

// Each path starts with a slash because the senders put the bare service name before it: "iap" and
// this path give "iap/v3/products".
static constexpr const char* ProductsResource = "/v3/products";
// One path serves two calls: CreateTransaction posts to it, and FetchTransactionHistory reads from
// it with a query.
static constexpr const char* TransactionsResource = "/v3/transactions";
static constexpr const char* FailedTransactionResource = "/v3/failed_transactions";
static constexpr const char* InitializePurchaseResource = "/v3/transactions/initialize";
static constexpr const char* UnconsumedResource = "/v3/transactions/unconsumed";
// The first placeholder is empty or a store name with its own leading slash. Transaction T1 gives
// unconsumed/T1/consume, and with store S it gives unconsumed/S/T1/consume.
static constexpr const char* ConsumeResource = "/v3/transactions/unconsumed{0}/{1}/consume";
static constexpr const char* WebPurchaseResource = "/v3/purchases";
static constexpr const char* DeleteResource = "/v3/cards";
static constexpr const char* WebConfigResource = "/v3/config";
static constexpr const char* ReclaimResource = "/v3/reclaim";
static constexpr const char* IOSReclaimResource = "/v3/subscriptions/ios/reclaim";
static constexpr const char* AndroidReclaimResource = "/v3/subscriptions/google_play/reclaim";
static constexpr const char* SubscriptionIntroductoryPricingEligibilityResource =
    "/v3/subscriptions/{0}/getSubscriptionIntroPriceEligible";
static constexpr const char* UserSubscriptionInformation = "/v3/subscriptions/getUserSubscriptions?active={0}";
static constexpr const char* CountryOfPurchaseResource = "/v3/getCountryOfPurchase";
static constexpr const char* ScreenResource = "/v3/screen";

static std::string ServiceName(const InAppPurchaseSettings& settings) {
    switch (settings.Environment) {
        case Environment::Staging: return "iap-staging";
        case Environment::Smoke: return "iap-smoke";
        case Environment::Smoke2: return "iap-smoke-2";
        case Environment::Smoke3: return "iap-smoke-3";
        case Environment::Smoke4: return "iap-smoke-4";
        case Environment::Dev:
            // Slice 1 has no number in its name, while slice 2 becomes "iap-dev-2".
            return settings.DevEnvironmentSlice == 1 ? "iap-dev"
                                                     : engine::Format("iap-dev-{0}", settings.DevEnvironmentSlice);
        // Local ends up here too: it keeps the plain service name, and RequestOptionsFor changes
        // the host instead.
        default: return "iap";
    }
}

// Makes the options that go with each request. Only the Local environment with an address set, and
// a client that has settings, gets a different host; otherwise the options carry just the user
// agent header.
static Common::RequestOptions RequestOptionsFor(const Common::ServiceClientBase& client,
                                                const InAppPurchaseSettings& settings) {
    Common::RequestOptions options{.Headers = {{"IAP-User-Agent", std::string("IAP/") + PackageInfo::PackageVersion}}};
    const std::string& address = settings.LocalEnvironmentIp;
    if (settings.Environment == Environment::Local && !address.empty() && client.Settings()) {
        // The builder starts from the client's settings, so whatever isn't overridden here stays
        // as the client has it.
        Common::ServicesSettings::Builder local(*client.Settings());
        local.AllowCustomServiceUrl = true;
        // The setting may be a bare host, as the catalogue's address needs it.
        local.VantorServiceUrl =
            (address.find("://") == address.npos ? "https://" : "") + address + (address.ends_with('/') ? "" : "/");
        options.Settings = local.Build();
    }
    return options;
}

// Form encoding writes a space as a plus, which a path would take literally, so it becomes %20. A
// real plus is already %2B by then and isn't touched: "a b+c" ends as "a%20b%2Bc".
static std::string Escaped(const std::string& text) { return engine::Replace(engine::FormEncode(text), "+", "%20"); }

// Wraps a message as a finished failure, so callers await a refusal just like a reply from the
// server.
static InAppPurchaseServiceBase::Answer Refused(const std::string& message) {
    return Finished(InAppPurchaseServiceResult(MakeFailure(message)));
}

static Failure FailureWithReason(const std::string& message, const char* reason) {
    // The exception is only stored as the failure's cause; nothing is thrown here.
    return MakeFailure(message, std::make_exception_ptr(std::runtime_error(reason)));
}

static Failure NotAuthorized() {
    return FailureWithReason("Client does not have user authentication.", "Not Authorized");
}

// The parameters are moved into the first two members, so the body builder and the options are
// made from the members. The client and the settings must not be null, since both are dereferenced
// here. The options are fixed from now on: a later change of the local address has no effect on
// them, while the service name is worked out anew for each request.
InAppPurchaseService::InAppPurchaseService(std::shared_ptr<ServiceClientBase> serviceClient,
                                           std::shared_ptr<const InAppPurchaseSettings> settings,
                                           const std::shared_ptr<Core::Platform::DeviceInfoBase>& deviceInfo)
    : _serviceClient(std::move(serviceClient))
    , _settings(std::move(settings))
    , _bodies(_settings, deviceInfo ? *deviceInfo : *Core::Platform::DeviceInfo::Instance())
    , _options(RequestOptionsFor(*_serviceClient, *_settings)) {}

engine::Task<Common::JsonResult> InAppPurchaseService::Get(const std::string& resource) const {
    return _serviceClient->RequestJson(ServiceName(*_settings) + resource, WebMethod::Get, {}, _options);
}

engine::Task<Common::JsonResult> InAppPurchaseService::Post(const std::string& resource,
                                                            const engine::ValueMap& body) const {
    return _serviceClient->RequestJson(ServiceName(*_settings) + resource, WebMethod::Post, body, _options);
}

// Like Post, but the reply comes back as text instead of parsed JSON, for the consume and
// subscription reclaim calls.
engine::Task<Common::TextResult> InAppPurchaseService::PostForText(const std::string& resource,
                                                                   const engine::ValueMap& body) const {
    return _serviceClient->RequestString(ServiceName(*_settings) + resource, WebMethod::Post, body, _options);
}

// The parameters are taken by value because the coroutine can suspend before it uses them, when
// references to a caller's temporaries would be dangling.
InAppPurchaseService::Answer InAppPurchaseService::PostWhenReady(std::string resource, engine::ValueMap body) {
    co_await _serviceClient->WaitForReady();
    co_return co_await Callback(Post(resource, body), PurchaseReplies::Forwarded);
}

InAppPurchaseService::Answer InAppPurchaseService::InitializePurchase(const PurchaseRequest& request,
                                                                      const WebPurchaseOptions& options) {
    // The session is checked first, so without one the body isn't even built.
    if (!_serviceClient->HasUserAuth()) return Refused("No session is available to screen the user for risk.");
    return Callback(Post(InitializePurchaseResource, _bodies.Initialization(request, options)),
                    PurchaseReplies::Forwarded);
}

InAppPurchaseService::Answer InAppPurchaseService::FetchProducts(const std::vector<std::string>& productIds,
                                                                 const OptionalText& currency,
                                                                 const OptionalText& locale) {
    // This may be called before the client is ready, as the request waits for it. The body is
    // built now, not after the wait.
    return PostWhenReady(ProductsResource, _bodies.Products(productIds, currency, locale));
}

engine::Task<FetchCatalogProductsResult> InAppPurchaseService::FetchCatalogProducts(
    const std::vector<StoreProduct>& storeProducts) {
    // The parentheses matter: the slash must join the std::string first, since two character
    // pointers can't be added.
    const std::string resource = ProductsResource + ("/" + _settings->ActiveStoreName());
    return Callback(Post(resource, PurchaseBodies::StoreProducts(storeProducts)), PurchaseReplies::CatalogProducts);
}

engine::Task<CreateTransactionResult> InAppPurchaseService::CreateTransaction(const TransactionData& transactionData,
                                                                              const Passthrough& passthroughData) {
    // The session is tested before the purchase, so a call that lacks both reports NoUserAuth.
    if (!_serviceClient->HasUserAuth()) return Finished(CreateTransactionResult(CreateTransactionError::NoUserAuth));
    if (!Core::ErrorHandling::Preconditions::NotNull(transactionData.Purchase, "Purchase"))
        return Finished(CreateTransactionResult(CreateTransactionError::InvalidTransaction));
    return Callback(Post(TransactionsResource, _bodies.Transaction(transactionData, passthroughData)),
                    PurchaseReplies::CreatedTransaction);
}

InAppPurchaseService::Answer InAppPurchaseService::FailedTransaction(const TransactionData& transactionData,
                                                                     const Passthrough& passthroughData) {
    // Only a transaction already in the Failed state may be reported. This is tested before the
    // session, and the precondition's own message becomes the refusal, so ErrorMessage is read
    // only when the test has failed.
    const auto isFailed = Core::ErrorHandling::Preconditions::True(
        transactionData.State == Transaction::TransactionState::Failed, "State == Failed");
    if (!isFailed) return Refused(*isFailed.ErrorMessage);
    if (!_serviceClient->HasUserAuth()) return Refused("No session is available to fail the transaction.");
    return Callback(Post(FailedTransactionResource, _bodies.Transaction(transactionData, passthroughData)),
                    PurchaseReplies::Forwarded);
}

InAppPurchaseService::Answer InAppPurchaseService::FetchTransactionHistory(int page, int perPage) {
    constexpr int largestPage = 100;
    if (!_serviceClient->HasUserAuth())
        return Refused("No session is available with a user to get transaction history for.");
    // Session() is dereferenced here, which is why the user check has to come before it.
    if (!_serviceClient->Session()->HasPlayerId())
        return Refused("User does not have a player ID to get transaction history for.");
    // A negative count asks for the largest page and bigger ones are cut: -1 and 250 both become
    // 100, and 20 stays. The page is raised to at least 1 below.
    const int count = perPage < 0 ? largestPage : std::min(perPage, largestPage);
    return Callback(Get(TransactionsResource + engine::Format("?page={0}&per_page={1}", std::max(page, 1), count)),
                    PurchaseReplies::Forwarded);
}

engine::Task<FetchUnconsumedResult> InAppPurchaseService::FetchUnconsumed(const std::string& token) {
    if (!_serviceClient->HasUserAuth()) return Finished(FetchUnconsumedResult::Error(FetchUnconsumedError::NoUserAuth));
    const std::string store = _settings->ActiveStoreName();
    // The token is left out when empty, which asks without a continuation. It is escaped because
    // it may hold characters that have a meaning in a query.
    const std::string query = "?store=" + store + (token.empty() ? "" : "&token=" + Escaped(token));
    // The store name is captured by copy, as the reader can run after this method has returned. It
    // is the same name that went into the query.
    return Callback(Get(UnconsumedResource + query),
                    [store](const PurchaseReplies::Call& call) { return PurchaseReplies::Unconsumed(call, store); });
}

engine::Task<ConsumeResult> InAppPurchaseService::Consume(const std::string& transactionId,
                                                          bool includeStoreInRequest) {
    if (!_serviceClient->HasUserAuth()) return Finished(ConsumeResult::Failed);
    // The slash belongs to the store part, so leaving the store out doesn't leave a double slash
    // in the path.
    const std::string store = includeStoreInRequest ? "/" + _settings->ActiveStoreName() : "";
    return Callback(PostForText(engine::Format(ConsumeResource, store, Escaped(transactionId)), {}),
                    PurchaseReplies::Consumed);
}

engine::Task<PlainResult> InAppPurchaseService::SubscriptionReclaim(const std::string& appReceipt) {
    if (!_serviceClient->HasUserAuth()) return Finished(PlainResult(NotAuthorized()));
    // An empty receipt is turned down before any request, but only after the session check.
    if (!Core::ErrorHandling::Preconditions::NotNullOrEmpty(appReceipt, "Receipt cannot be Null or Empty"))
        return Finished(PlainResult(FailureWithReason("Receipt is invalid. Receipt = ", "Invalid Receipt")));
    // This route takes one receipt under "receipt"; the overload for Google Play sends a list
    // under "receipts".
    return Callback(PostForText(IOSReclaimResource, _bodies.SubscriptionReclaim("receipt", appReceipt)),
                    PurchaseReplies::SubscriptionReclaimed);
}

engine::Task<PlainResult> InAppPurchaseService::SubscriptionReclaim(const Receipts& receiptsData) {
    if (!_serviceClient->HasUserAuth()) return Finished(PlainResult(NotAuthorized()));
    return Callback(PostForText(AndroidReclaimResource, _bodies.SubscriptionReclaim("receipts", ToList(receiptsData))),
                    PurchaseReplies::SubscriptionReclaimed);
}

engine::Task<RestorePurchasesResult> InAppPurchaseService::Reclaim(const OptionalText& receipts,
                                                                   const std::optional<Receipts>& receiptsData) {
    if (!_serviceClient->HasUserAuth()) return Finished(RestorePurchasesResult(NotAuthorized()));
    // Either argument is enough. The call is refused only when both are missing.
    if (!receipts && !receiptsData)
        return Finished(RestorePurchasesResult(FailureWithReason("Invalid Receipts.", "Invalid Receipts")));
    return Callback(Post(ReclaimResource, _bodies.Reclaim(receipts, receiptsData)), PurchaseReplies::Reclaimed);
}

InAppPurchaseService::Answer InAppPurchaseService::GetSubscriptionIntroductoryPricingStatus() {
    // The SKU becomes a segment of the path, so it is escaped to keep a slash in it from splitting
    // the segment.
    const auto resource =
        engine::Format(SubscriptionIntroductoryPricingEligibilityResource, Escaped(_settings->GameSku()));
    return Callback(Get(resource), PurchaseReplies::IntroductoryPricing);
}

engine::Task<UserSubscriptionsResult> InAppPurchaseService::GetUserSubscriptionsInformation(bool active) {
    return Callback(Get(engine::Format(UserSubscriptionInformation, active)), PurchaseReplies::UserSubscriptions);
}

InAppPurchaseService::Answer InAppPurchaseService::ScreenUser(const std::string& storeName,
                                                              std::optional<double> usdAmount) {
    if (!_serviceClient->HasUserAuth()) return Refused("No session is available to request screen results.");
    engine::ValueMap body{{"store", storeName}};
    // Presence is tested, not the value: an amount of 0 is sent, and a missing one leaves the key
    // out.
    if (usdAmount) body.Set("usd_amount", *usdAmount);
    return Callback(Post(ScreenResource, body), PurchaseReplies::Forwarded);
}

engine::Task<WebPurchaseOutcome> InAppPurchaseService::MakeWebPurchase(const WebPurchase& purchase) {
    return Callback(Post(WebPurchaseResource, _bodies.Web(purchase)), PurchaseReplies::WebPurchased);
}

InAppPurchaseService::Answer InAppPurchaseService::GetConfig() {
    if (!_serviceClient->HasUserAuth()) return Refused("No session is available to request the IAP SDK config info.");
    // The parentheses build a std::string before the path is joined, as in FetchCatalogProducts.
    return Callback(Get(WebConfigResource + ("?store=" + _settings->ActiveStoreName())), PurchaseReplies::Forwarded);
}

engine::Task<InAppPurchaseService::SavedCards> InAppPurchaseService::DeleteSavedCard(
    const std::vector<std::string>& cardsToDelete) {
    // The reply is read as the cards that are still active, not as the ones that were deleted.
    return Callback(Post(DeleteResource, {{"cards_to_delete", ToList(cardsToDelete)}}), PurchaseReplies::ActiveCards);
}

engine::Task<QuarnDataResult> InAppPurchaseService::GetCountryOfPurchase(const std::string& currency,
                                                                         const std::string& preferredCountry) {
    if (!_serviceClient->HasUserAuth()) return Finished(QuarnDataResult(NotAuthorized()));
    engine::ValueMap body{{"currency", currency}};
    // Without a preference the key is left out instead of being sent empty.
    if (!preferredCountry.empty()) body.Set("country", preferredCountry);
    // The reader needs the currency as well as the reply, so it holds its own copy; the reference
    // may be gone when the reply comes.
    return Callback(Post(CountryOfPurchaseResource, body), [currency](const PurchaseReplies::Call& call) {
        return PurchaseReplies::CountryOfPurchase(call, currency);
    });
}

}    // namespace Vantor::Payments::IAP::Impl
