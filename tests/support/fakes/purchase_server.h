#pragma once
#include <deque>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "payments/models/Reading.h"
#include "payments/service/InAppPurchaseServiceBase.h"
#include "standin/store/purchase_token.h"

namespace fakes {

namespace IAP = Vantor::Payments::IAP;

// The host's side of the payments kit: it sells what it lists, and credits each paid order once. An order whose
// request names a "buyer" waits until that player is signed in.
class PurchaseServer : public IAP::InAppPurchaseServiceBase {
    template <class T> using Task = engine::Task<T>;

public:
    using Error = IAP::CreateTransactionError;
    using Result = IAP::CreateTransactionResult;

    std::string player = "Ada";
    std::map<std::string, std::string> credited;    // players by order id
    std::function<void()> onValidation;             // before and after it has taken effect
    std::deque<Task<Result>> answers;               // come first, in place of the real ones
    std::optional<Error> refusal;                   // of every validation
    std::vector<IAP::Impl::TransactionData> validations;

    // None: the call fails.
    std::optional<std::string> initialization = R"({"screen_result":{"success":true}})", screening = "{}", products,
                               history;
    std::optional<std::vector<IAP::RestoredPurchase>> restored;
    std::vector<std::string> reclaims;    // the receipts of each try
    std::string preferredCountry;         // the last one that was named

    Task<Result> CreateTransaction(const IAP::Impl::TransactionData& transaction,
                                   const IAP::Impl::Passthrough& record) override {
        validations.push_back(transaction);
        if (!answers.empty()) {
            const auto answer = answers.front();
            answers.pop_front();
            return answer;
        }
        return Validate(transaction, record);
    }

    Answer InitializePurchase(const IAP::PurchaseRequest&, const IAP::WebPurchaseOptions&) override {
        return AnswerOf(initialization);
    }
    Answer ScreenUser(const std::string&, std::optional<double>) override { return AnswerOf(screening); }
    Answer FetchProducts(const std::vector<std::string>&, const OptionalText&, const OptionalText&) override {
        return AnswerOf(products);
    }
    Answer FetchTransactionHistory(int, int) override { return AnswerOf(history); }
    Answer GetSubscriptionIntroductoryPricingStatus() override { return AnswerOf(R"({"club":true})"); }
    Answer FailedTransaction(const IAP::Impl::TransactionData&, const IAP::Impl::Passthrough&) override {
        return AnswerOf("{}");
    }
    Task<IAP::RestorePurchasesResult> Reclaim(const OptionalText& receipt,
                                              const std::optional<Receipts>& pairs) override {
        reclaims.push_back(receipt ? *receipt : IAP::Impl::ToJson(IAP::Impl::ToList(*pairs)));
        return IAP::Finished(restored ? IAP::RestorePurchasesResult(*restored)
                                      : IAP::RestorePurchasesResult(IAP::MakeFailure("down")));
    }
    Task<IAP::QuarnDataResult> GetCountryOfPurchase(const std::string& currency,
                                                    const std::string& preferred) override {
        preferredCountry = preferred;
        return IAP::Finished(IAP::QuarnDataResult("", "TUR", currency));
    }

    // The purchaser never asks for these.
    Answer GetConfig() override { return Answer::Cancelled(); }
    Task<IAP::FetchCatalogProductsResult> FetchCatalogProducts(const std::vector<IAP::Impl::StoreProduct>&) override {
        return Task<IAP::FetchCatalogProductsResult>::Cancelled();
    }
    Task<IAP::FetchUnconsumedResult> FetchUnconsumed(const std::string&) override {
        return Task<IAP::FetchUnconsumedResult>::Cancelled();
    }
    Task<IAP::ConsumeResult> Consume(const std::string&, bool) override {
        return Task<IAP::ConsumeResult>::Cancelled();
    }
    Task<IAP::PlainResult> SubscriptionReclaim(const std::string&) override {
        return Task<IAP::PlainResult>::Cancelled();
    }
    Task<IAP::PlainResult> SubscriptionReclaim(const Receipts&) override { return Task<IAP::PlainResult>::Cancelled(); }
    Task<IAP::UserSubscriptionsResult> GetUserSubscriptionsInformation(bool) override {
        return Task<IAP::UserSubscriptionsResult>::Cancelled();
    }
    Task<IAP::WebPurchaseOutcome> MakeWebPurchase(const IAP::WebPurchase&) override {
        return Task<IAP::WebPurchaseOutcome>::Cancelled();
    }
    Task<SavedCards> DeleteSavedCard(const std::vector<std::string>&) override { return Task<SavedCards>::Cancelled(); }

private:
    static Answer AnswerOf(const std::optional<std::string>& json) {
        using Reply = IAP::InAppPurchaseServiceResult;
        return IAP::Finished(json ? Reply(*IAP::Impl::Read::Parse(*json)) : Reply(IAP::MakeFailure("down")));
    }

    Task<Result> Validate(IAP::Impl::TransactionData transaction, IAP::Impl::Passthrough record) {
        if (onValidation) onValidation();
        co_await engine::Later();
        const auto& purchase = *transaction.Purchase;
        if (refusal) co_return Result(*refusal);
        if (record && IAP::Impl::Read::Text(record->Metadata, "buyer", player) != player)
            co_return Result(Error::NetworkFailure);
        if (const auto& google = purchase.GooglePlay) {
            const standin::PaidOrder order{purchase.TransactionId, google->PackageName, transaction.ProductId};
            if (!standin::IsPaid(order, google->PurchaseToken)) co_return Result(Error::InvalidTransaction);
        }
        credited.emplace(purchase.TransactionId, player);
        if (onValidation) onValidation();
        co_return Result(purchase.TransactionId);
    }
};

// A catalogue that is a list in memory, whatever text it is asked to parse.
class Catalog : public IAP::CatalogServiceBase {
public:
    std::vector<IAP::CatalogProduct> rows;
    engine::DateTime time;
    int fetches = 0;

    IAP::CatalogProduct& Add(const std::string& id) {
        return rows.emplace_back(IAP::CatalogProduct{.ProductCode = id, .ProductId = id});
    }

    engine::Task<IAP::FetchCatalogProductsResult> FetchProducts() override {
        ++fetches;
        return IAP::Finished(ParseProducts("", /*result=*/nullptr));
    }
    IAP::FetchCatalogProductsResult ParseProducts(const std::string&, const Vantor::Core::Net::WebResult*) override {
        if (rows.empty()) return IAP::FetchCatalogProductsResult(IAP::FetchCatalogProductsError::NoProducts);
        return {rows, time};
    }
};

}    // namespace fakes
