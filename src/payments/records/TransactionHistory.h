/*
 * Describes a page of past transactions: the request for it, its entries and the result that
 * carries them or a failure.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/value.h"
#include "payments/support/Outcomes.h"

namespace Vantor::Payments::IAP {

struct TransactionHistoryRequest {
    // Pages count from 1. The default of 100 equals the cap in
    // InAppPurchaseService::FetchTransactionHistory, so a larger number brings no more entries
    // there.
    int Page = 1, PerPage = 100;
    std::string ToString() const;
};

struct TransactionHistory {
    std::string TransactionId, ProductId, os;
    engine::DateTime TransactionDateTimeOffset;    // in local time

    // An unreadable date becomes the current time.
    static TransactionHistory FromDictionary(const engine::ValueMap& map);
    engine::DateTime TransactionDate() const {
        return TransactionDateTimeOffset.WithKind(engine::DateKind::Unspecified);
    }
};

// Both constructors are explicit, so neither a failure nor a list becomes a result unnoticed. A
// failure leaves the list empty.
struct FetchTransactionHistoryResult : PlainResult {
    explicit FetchTransactionHistoryResult(Failure error) : PlainResult(std::move(error)) {}
    explicit FetchTransactionHistoryResult(std::vector<TransactionHistory> history)
        : TransactionsHistory(std::move(history)) {}

    std::vector<TransactionHistory> TransactionsHistory;    // newest first
};

}    // namespace Vantor::Payments::IAP
