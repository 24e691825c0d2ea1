#include "payments/service/PurchaseReplies.h"

#include "core_runtime/util/TimeUtil.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "payments/models/Reading.h"
#include "payments/service/PurchaseBodies.h"

namespace Vantor::Payments::IAP::Impl {

static constexpr int httpOk = 200;

// None when the call faulted, was cancelled or got no answer.
template <class T> static std::optional<int> HttpStatusOf(const engine::Task<T>& call) {
    if (!call.IsCompleted() || !call.Result().Response) return {};
    call.Result().PreventUncheckedError();
    return call.Result().Response->Status();
}

// None when there is no such list. Throws when it holds anything but objects.
static std::optional<std::vector<engine::ValueMap>> OnlyObjects(const engine::ValueMap& reply, const std::string& key) {
    auto objects = Read::Objects(reply, key);
    if (objects && objects->size() != reply.Find(key)->List()->size())
        throw engine::CastError("an entry of " + key + " is no object");
    return objects;
}

InAppPurchaseServiceResult PurchaseReplies::Forwarded(const Call& call) {
    const auto& reply = call.Result();
    return reply.IsSuccessful() ? InAppPurchaseServiceResult(reply.ResponseValue)
                                : InAppPurchaseServiceResult(reply.ErrorInfo());
}

FetchCatalogProductsResult PurchaseReplies::CatalogProducts(const Call& call) {
    if (!Succeeded(call))
        return FetchCatalogProductsResult(FetchCatalogProductsError::RequestFailed,
                                          call.IsCompleted() ? "Request failed" : "Request faulted/canceled");
    const auto rows = OnlyObjects(call.Result().ResponseValue, "catalog").value_or(std::vector<engine::ValueMap>());
    return {ReadValidRows(rows), Core::Util::TimeUtil::CurrentDateTime()};
}

static std::shared_ptr<PurchasableItem> TakeItem(engine::ValueMap& attributes, const engine::ValueMap& productRow) {
    const auto take = [&](const char* key) {
        const auto object = Read::ObjectOrEmpty(attributes, key);
        attributes.Remove(key);
        return object;
    };
    std::optional<StoreProduct> storeProduct;
    if (attributes.Has(IapClientPurchasableItem)) {
        if (auto item = PurchasableItem::FromDictionary(take(IapClientPurchasableItem))) return item;
    } else if (attributes.Has(IapClientStoreProduct)) {
        storeProduct = StoreProduct::FromDictionary(take(IapClientStoreProduct));
    }
    return std::make_shared<PurchasableItem>(CatalogProduct::FromDictionary(productRow), storeProduct);
}

// The server has accepted the purchase, whether or not the attributes can be read.
static CreateTransactionResult AcceptedTransaction(const std::string& transactionId,
                                                   const engine::ValueMap& transaction,
                                                   const engine::ValueMap& productRow) {
    CreateTransactionResult result(transactionId);
    const auto attributes = Read::Parse(Read::Text(transaction, "customAttributes"));
    if (!attributes) return result;
    try {
        result.PurchasableItem = TakeItem(*attributes, productRow);
    } catch (const engine::FormatError&) { return result; }
    result.PurchaseRequestId = Read::Text(*attributes, IapClientRequestId);
    attributes->Remove(IapClientRequestId);
    result.Metadata = *attributes;
    return result;
}

CreateTransactionResult PurchaseReplies::CreatedTransaction(const Call& call) {
    using enum CreateTransactionError;
    const auto status = HttpStatusOf(call);
    for (const CreateTransactionError error : {NoUserAuth, Pending, InvalidTransaction})
        if (status == static_cast<int>(error)) return CreateTransactionResult(error);
    if (status != httpOk) return CreateTransactionResult(NetworkFailure);

    const engine::ValueMap& reply = call.Result().ResponseValue;
    const auto transaction = Read::ObjectOrEmpty(reply, "transaction");
    const auto transactionId = Read::OptionalText(transaction, "transaction_identifier");
    if (!transactionId) return CreateTransactionResult(InvalidTransaction);
    return AcceptedTransaction(*transactionId, transaction, Read::ObjectOrEmpty(reply, "product"));
}

static std::optional<UnconsumedTransaction> ReadUnconsumed(const engine::ValueMap& entry) {
    for (const char* key :
         {"transaction_id", "transaction_date", "purchase_request_id", "purchase_request_date", "product_id"})
        if (Read::Text(entry, key).empty()) return {};
    return UnconsumedTransaction{
        .TransactionId = Read::Text(entry, "transaction_id"),
        .TransactionDate = Read::Text(entry, "transaction_date"),
        .ReceiptData = Read::OptionalText(entry, "receipt_data"),
        .RequestId = Read::Text(entry, "purchase_request_id"),
        .RequestDate =
            engine::DateTime::Parse(Read::Text(entry, "purchase_request_date")).value_or(engine::DateTime::Min()),
        .ProductId = Read::Text(entry, "product_id"),
        .Metadata = Read::ObjectOrEmpty(entry, "custom_attributes")};
}

FetchUnconsumedResult PurchaseReplies::Unconsumed(const Call& call, const std::string& storeName) {
    using enum FetchUnconsumedError;
    const auto& reply = call.Result();
    if (HttpStatusOf(call) == static_cast<int>(UnsupportedStore))
        return FetchUnconsumedResult::Error(UnsupportedStore, "FetchUnconsumed Unsupported Store - " + storeName);
    if (!reply.IsSuccessful())
        return FetchUnconsumedResult::Error(RequestFailed, "FetchUnconsumed Task Unsuccessful", reply.ErrorInfo());
    const auto entries = Read::Objects(reply.ResponseValue, "transactions");
    if (!entries) return FetchUnconsumedResult::Error(EmptyResponse, "FetchUnconsumed Response missing transactions");
    std::vector<UnconsumedTransaction> transactions;
    for (const auto& entry : *entries)
        if (auto transaction = ReadUnconsumed(entry)) transactions.push_back(std::move(*transaction));
    return FetchUnconsumedResult::Success(std::move(transactions));
}

ConsumeResult PurchaseReplies::Consumed(const TextCall& call) {
    for (const auto result : {ConsumeResult::Successful, ConsumeResult::Unfulfilled, ConsumeResult::BadRequest})
        if (HttpStatusOf(call) == static_cast<int>(result)) return result;
    return ConsumeResult::Failed;
}

PlainResult PurchaseReplies::SubscriptionReclaimed(const TextCall& call) {
    const std::string from = "InAppPurchaseService.HandleSubscriptionReclaimTask:: ";
    if (call.Error()) return Failed(from + "Task is faulted.", call.Error());
    if (!call.IsCompleted()) return Failed(from + "Task is cancelled.");
    const auto status = HttpStatusOf(call);
    if (!status) return Failed("Task result response is null");
    if (status == httpOk) return {};
    for (const int refusal : {403, 404, 422, 500})
        if (status == refusal) return Failed(from + engine::Format("Something went wrong with code = {0} ", refusal));
    return Failed("Unhandled Status code.");
}

RestorePurchasesResult PurchaseReplies::Reclaimed(const Call& call) {
    const auto failure = [](const std::string& reason) {
        return RestorePurchasesResult(MakeFailure("Reclaim:: " + reason));
    };
    const auto status = HttpStatusOf(call);
    if (!call.IsCompleted()) return failure("Task is faulted or canceled.");
    if (!status) return failure("Task response was null.");
    if (status != httpOk) return failure(engine::Format("Default case with response status = {0}", *status));
    if (!call.Result().IsSuccessful()) return failure("ResponseValue is null");

    std::vector<RestoredPurchase> purchases;
    for (const auto& product : Read::ObjectsOrEmpty(call.Result().ResponseValue, "products")) {
        const RestoredPurchase purchase{.ProductId = Read::Text(product, "product_id"),
                                        .Type = Read::Text(product, "type"),
                                        .TransactionId = Read::Text(product, "transaction_id")};
        if (!purchase.ProductId.empty() && !purchase.Type.empty() && !purchase.TransactionId.empty())
            purchases.push_back(purchase);
    }
    return RestorePurchasesResult(std::move(purchases));
}

InAppPurchaseServiceResult PurchaseReplies::IntroductoryPricing(const Call& call) {
    const auto failure = [&](const std::string& reason) {
        return InAppPurchaseServiceResult(
            MakeFailure("GetSubscriptionIntroductoryPricingStatus:: " + reason, call.Error()));
    };
    const auto status = HttpStatusOf(call);
    if (!call.IsCompleted()) return failure("Task is either cancelled or faulted.");
    if (!status) return failure("Task response was null.");
    return status == httpOk ? Forwarded(call)
                            : failure(engine::Format("Default case with response status = {0}", *status));
}

UserSubscriptionsResult PurchaseReplies::UserSubscriptions(const Call& call) {
    if (!call.IsCompleted()) return UserSubscriptionsResult::Error("Task faulted or cancelled.");
    const auto& reply = call.Result();
    if (!reply.IsSuccessful()) return UserSubscriptionsResult::Error(reply.ErrorInfo()->Message, {}, reply.ErrorInfo());
    if (const int status = HttpStatusOf(call).value_or(0); status != httpOk)
        return UserSubscriptionsResult::Error(
            engine::Format("GetUserSubscriptionsInformation:: Default case with response status = {0}", status));
    const auto entries = OnlyObjects(reply.ResponseValue, "subscriptions");
    if (!entries) return UserSubscriptionsResult::Error("Could not parse subscription array. Array is null.");

    std::map<std::string, SubscriptionInfo> subscriptions;
    for (const auto& entry : *entries) {
        const auto info = SubscriptionInfo::FromDictionary(entry);
        if (!subscriptions.emplace(info.ProductId, info).second)
            throw engine::FormatError("two subscriptions have the product " + info.ProductId);
    }
    return UserSubscriptionsResult::Success(std::move(subscriptions));
}

WebPurchaseOutcome PurchaseReplies::WebPurchased(const Call& call) {
    if (!call.IsCompleted())
        return WebPurchaseOutcome::Error("MakeWebPurchase Web Request task was cancelled or faulted.");
    const auto& reply = call.Result();
    if (reply.IsSuccessful()) return WebPurchaseOutcome::Success({HttpStatusOf(call).value_or(0), reply.ResponseValue});
    return WebPurchaseOutcome::Error(reply.Response ? reply.Response->Text() : "Unknown", {}, reply.ErrorInfo());
}

InAppPurchaseServiceBase::SavedCards PurchaseReplies::ActiveCards(const Call& call) {
    if (!Succeeded(call)) return {};
    return WebStoreCardInfo::ListOf(call.Result().ResponseValue, "active_cards");
}

QuarnDataResult PurchaseReplies::CountryOfPurchase(const Call& call, const std::string& requestedCurrency) {
    if (!call.IsCompleted()) return QuarnDataResult(MakeFailure("Task was cancelled or faulted."));
    const auto& reply = call.Result();
    if (!reply.IsSuccessful()) return QuarnDataResult(reply.ErrorInfo());
    return {"", Read::Text(reply.ResponseValue, "country"),
            Read::Text(reply.ResponseValue, "currency", requestedCurrency)};
}

}    // namespace Vantor::Payments::IAP::Impl
