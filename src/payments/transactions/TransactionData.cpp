/*
 * Gives transactions their text forms for logs and analytics, and the few operations that change
 * or compare them. The texts nest: a transaction prints its failure and its purchase, and the
 * purchase prints the data of its store, with Masked in place of secrets at the level that holds
 * them. SetTransactionId changes the purchase in place, while ToCompleted leaves the original
 * alone.
 */
#include "payments/transactions/TransactionData.h"

#include <algorithm>

#include "engine/base/format.h"
#include "engine/base/text.h"
#include "payments/records/OptionText.h"
#include "payments/service/InAppPurchaseServiceBase.h"

namespace Vantor::Payments::IAP {

// The argument's value is ignored; its type alone picks this overload.
const engine::EnumNames& NamesOf(Transaction::TransactionState) {
    using enum Transaction::TransactionState;
    // Built once, at the first call, and kept until the program ends, so the returned reference
    // stays valid. A new state needs its entry here.
    static const auto names =
        engine::MakeEnumNames<Transaction::TransactionState>({{Unknown, "Unknown"},
                                                              {Failed, "Failed"},
                                                              {Pending, "Pending"},
                                                              {PendingApproval, "PendingApproval"},
                                                              {Cancelled, "Cancelled"},
                                                              {Warning, "Warning"},
                                                              {Completed, "Completed"}});
    return names;
}

std::string Transaction::GetSanitizedProductId(const std::string& productId) {
    constexpr std::size_t longest = 45;
    auto pieces = engine::Split(productId, ".");
    std::reverse(pieces.begin(), pieces.end());
    // "com.shop.gems" has become "gems.shop.com" by now, so the cut takes from the general end. It
    // counts UTF-16 units: of 50, the last 5 go. Ids that differ only in that part come out alike.
    return engine::CutUtf16(engine::Join(pieces, "."), longest);
}

namespace Impl {

std::string TransactionData::FailedData::ToString() const {
    return engine::Format("Error: {0}, ErrorMessage: {1}", engine::EnumName(Error), ErrorMessage);
}

std::string TransactionData::PurchaseData::AmazonData::ToString() const {
    return engine::Format("UserId: {0}, Sandbox: {1}", UserId, Sandbox);
}

std::string TransactionData::PurchaseData::GooglePlayData::ToString() const {
    return engine::Format("Signature: {0}, PackageName: {1}, PurchaseTime: {2}, PurchaseToken: {3}", Masked,
                          PackageName, PurchaseTime, Masked);
}

std::string TransactionData::PurchaseData::SimulatorData::ToString() const {
    return "DelayedUntil: " + InAppPurchaseServiceBase::FormatDateTime(DelayedUntil);
}

std::string TransactionData::PurchaseData::DirectPayData::ToString() const { return "Vendor: " + Vendor; }

bool TransactionData::PurchaseData::SetTransactionId(const std::string& id) {
    // The first id stays: a second call returns false, even with the same id. An empty id returns
    // true but leaves the place open for a later one.
    if (!TransactionId.empty()) return false;
    TransactionId = id;
    return true;
}

std::string TransactionData::PurchaseData::ToString() const {
    return engine::Format(
        "TransactionId: {0}, ReceiptData: {1}, Date: {2}, Amazon: {3}, GooglePlay: {4}, Simulator: {5}", TransactionId,
        Masked, Date, OptionText(Amazon), OptionText(GooglePlay), OptionText(Simulator));
}

TransactionData TransactionData::ToCompleted() const {
    // Only a transaction with a purchase can become Completed; a failure without one keeps its
    // state. Failure data present beside a purchase is carried along.
    if (State == TransactionState::Completed || !Purchase) return *this;
    return {.ProductId = ProductId, .State = TransactionState::Completed, .Failed = Failed, .Purchase = Purchase};
}

std::string TransactionData::ToString() const {
    return engine::Format(
        "SanitizedProductId: {0}, ProductId: {1}, State: {2}, Failed: {3}, Complete: {4}, SanitizedProductId: {0}",
        SanitizedProductId(), ProductId, engine::EnumName(State), OptionText(Failed), OptionText(Purchase));
}

bool TransactionData::operator==(const TransactionData& other) const {
    // Failed and Purchase are optional: two absent ones are equal, an absent and a present one
    // differ. Setting a transaction id on one of two equal transactions therefore makes them
    // unequal.
    return ProductId == other.ProductId && State == other.State && Failed == other.Failed && Purchase == other.Purchase;
}

}    // namespace Impl

}    // namespace Vantor::Payments::IAP
