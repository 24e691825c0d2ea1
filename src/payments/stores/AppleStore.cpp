#include "payments/stores/AppleStore.h"

#include <algorithm>

#include "core_runtime/platform/PluginCallbackBridge.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "payments/models/Reading.h"

namespace Vantor::Payments::IAP::Impl {

engine::Task<PlainResult> AppleStore::Initialize() {
    _storeAdapter->Initialize(Core::PlatformUtil::PluginCallbackBridge::Name, GetCallbacksInString());
    return Finished(PlainResult());
}

bool AppleStore::PostInitialize() {
    _storeAdapter->PostInitialize();
    _context.Purchaser.GetSubscriptionIntroductoryPricingEligibility();
    return true;
}

void AppleStore::Dispose() {
    if (!std::exchange(_isDisposed, true)) _storeAdapter->UnregisterCallbacks();
    StoreCommon::Dispose();
}

static FetchStoreProductsResult ParseAppleProducts(const std::string& text) {
    using enum FetchStoreProductsError;
    const auto answer = Read::Parse(text);
    if (!answer) return FetchStoreProductsResult(CouldNotReachStore, "error response: " + text);
    if (!Read::Flag(*answer, "status"))
        return FetchStoreProductsResult(InvalidResponse,
                                        "invalid response from itune (no response or status = false): " + text);
    constexpr StoreProductKeySchema keys{"product_identifier", "localized_name", "localized_desc", "price",
                                         "currency",           "price_amount"};
    std::vector<StoreProduct> products;
    for (const auto& object : Read::ObjectsOrEmpty(*answer, "products"))
        products.push_back(StoreProduct::FromDictionary(object, keys));
    return FetchStoreProductsResult(products);
}

engine::Task<FetchStoreProductsResult> AppleStore::FetchStoreProducts(std::vector<std::string> productIds) {
    const auto answer = AskForProducts([&] { _storeAdapter->GetProducts(engine::Join(productIds, ",")); });
    co_return ParseAppleProducts(co_await answer);
}

void AppleStore::OnGetProductsCallback(const PluginCallbackResult& result) {
    TakeProductsAnswer(GetMergedDataErrorDictionaryAsString(result));
}

engine::Task<PlainResult> AppleStore::Purchase(const PurchaseRequest& request, const AdditionalPurchaseParams&) {
    return AwaitPurchase(request, [&] { _storeAdapter->Purchase(request.ProductId, request.RequestId); });
}

void AppleStore::OnPurchaseCallback(const PluginCallbackResult& result) {
    CountPurchaseCallback();
    const auto answer = GetMergedDataErrorDictionary(result);
    if (!answer) return;
    const auto state = static_cast<SKPaymentTransactionState>(Read::Int(*answer, "transaction_state"));
    if (state == SKPaymentTransactionState::Purchasing) return;
    const TransactionData transaction = TransactionOf(*answer, state);
    Deliver(transaction, FindPassthroughData(Read::Text(*answer, "transaction_identifier"), transaction.ProductId));
}

TransactionData AppleStore::TransactionOf(const engine::ValueMap& answer, SKPaymentTransactionState state) {
    using State = SKPaymentTransactionState;
    const std::string productId = Read::Text(answer, "product_identifier");
    const Factory::PurchaseData purchase{.TransactionId = Read::Text(answer, "transaction_identifier"),
                                         .ReceiptData = Read::Text(answer, "transaction_receipt"),
                                         .Date = Read::Text(answer, "transaction_date")};
    if (state == State::Purchased || state == State::Restored) return Factory::CreateComplete(productId, purchase);
    if (state == State::Deferred) return Factory::CreatePendingApproval(productId, purchase);
    if (state != State::Failed) return Factory::CreateUnknown(productId);

    const int code = Read::Int(answer, "error_code");
    const std::string domain = Read::Text(answer, "error_domain");
    if (domain == SKErrorDomain && static_cast<SKError>(code) == SKError::PaymentCancelled)
        return Factory::CreateCancelled(productId);
    return Factory::CreateFailed(productId, Factory::ErrorType::PurchaseError,
                                 engine::Format("SKError={0}, Domain={1}, Message={2}", code, domain,
                                                Read::Text(answer, "error_message", "unknown")));
}

engine::Task<PlainResult> AppleStore::FinishPurchase(const TransactionData& transaction) {
    if (!transaction.Purchase)
        return Finished(Failed("Unable to Finish Transaction. TransactionId was not available."));
    _storeAdapter->FinishPurchase(transaction.Purchase->TransactionId);
    return Finished(PlainResult());
}

void AppleStore::OnFinishPurchaseCallback(const PluginCallbackResult& result) {
    const auto answer = GetMergedDataErrorDictionary(result);
    if (!answer || Read::Flag(*answer, "status")) return;
    std::string code;
    for (const char* key : {"errorCode", "error_code", "error_message"})
        if (code.empty()) code = Read::Text(*answer, key);
    _context.Telemetry.Send(Counts::FinishPurchase, {.Phylum = "failed",
                                                     .Class = Read::OptionalText(*answer, "error_domain"),
                                                     .Family = code,
                                                     .Genus = Read::OptionalText(*answer, "errorMessage"),
                                                     .Milestone = ""});
}

AppleStore::InflightPurchases AppleStore::GetInflightPurchases() {
    const auto text = _storeAdapter->GetInflightPurchases();
    const auto answer = Read::Parse(text.value_or(""));
    if (answer && Read::Flag(*answer, "status"))
        return InflightPurchases::Success(
            Read::Texts(*answer, "product_identifiers").value_or(std::vector<std::string>()));
    const char* reason =
        answer ? "GetInflightPurchases has a failure status." : "GetInflightPurchases response is null.";
    return InflightPurchases::Error(
        engine::Format("{0} response_string={1}, code={2}", reason, text, GetInflightPurchasesFailureString()));
}

bool AppleStore::IsPurchaseInflight(const std::string& productId) {
    return std::ranges::count(GetInflightPurchases().GetValueOrDefaultOnError(), productId) > 0;
}

void AppleStore::PruneNonInflightPassthroughData() {
    PrunePassthroughData(GetInflightPurchases().GetValueOrDefaultOnError());
}

void AppleStore::PrunePassthroughData(const std::vector<std::string>& inflightProductIds) {
    if (inflightProductIds.empty()) return;
    IPassthroughDataRepository& repository = *_context.PassthroughDataRepository;
    const auto stale = repository.SelectMany([&](const PassthroughData& record, const auto& transactionId) {
        return !transactionId && std::ranges::count(inflightProductIds, record.ProductId) == 0;
    });
    repository.Remove(stale, [this](const PassthroughData& record) {
        _context.Telemetry.Send(Counts::SynchronizeRequests,
                                {.Phylum = "delete",
                                 .Class = Transaction::GetSanitizedProductId(record.ProductId),
                                 .Milestone = record.PurchaseRequestId});
    });
}

void AppleStore::OnRestorePurchaseCallback(const PluginCallbackResult& result) {
    const auto answer = GetMergedDataErrorDictionary(result);
    if (!answer) return;
    const bool isUserInitiated = Read::Flag(*answer, "isUserInitiatedRefreshReceipt");
    const std::string receipt = Read::Text(*answer, "transaction_receipt");
    if (Read::Flag(*answer, "status") && !receipt.empty())
        engine::ReportIfFails(RunReclaim({.Receipt = receipt,
                                          .MaxRetries = _context.Settings->TransactionMaxRetries,
                                          .IsAnnounced = isUserInitiated}));
    else if (isUserInitiated) _context.Purchaser.OnPurchaseRestoredEvent(/*restored=*/false, std::nullopt);
}

engine::Task<QuarnDataResult> AppleStore::GetQuarnData() {
    const QuarnDataResult priced = co_await FindCurrency();
    if (!priced.IsSuccessful()) co_return priced;
    if (priced.Currency.empty()) co_return QuarnDataResult(MakeFailure("Currency is invalid"));
    if (const auto country = _storeAdapter->GetCountryOfPurchase().value_or(""); !country.empty())
        co_return QuarnDataResult("", country, priced.Currency);
    co_return co_await AskCountryOfPurchase(priced.Currency, "");
}

}    // namespace Vantor::Payments::IAP::Impl
