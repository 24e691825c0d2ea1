/*
 * Writes a history request as text and reads one history entry from the server's map, bringing its
 * date to local time.
 */
#include "payments/records/TransactionHistory.h"

#include "core_runtime/util/TimeUtil.h"
#include "engine/base/format.h"
#include "payments/models/Reading.h"

namespace Vantor::Payments::IAP {

std::string TransactionHistoryRequest::ToString() const {
    return engine::Format("[Page={0}, PerPage={1}]", Page, PerPage);
}

TransactionHistory TransactionHistory::FromDictionary(const engine::ValueMap& map) {
    namespace Read = Impl::Read;
    const auto date = engine::DateTime::Parse(Read::Text(map, "occurred_at"));
    // The parsed date and the fallback take the same way through UTC, so the field holds local
    // time in both cases.
    return {.TransactionId = Read::Text(map, "transaction_identifier"),
            .ProductId = Read::Text(map, "product_id"),
            .os = Read::Text(map, "os"),
            .TransactionDateTimeOffset = date.value_or(Core::Util::TimeUtil::CurrentDateTime()).ToUtc().ToLocal()};
}

}    // namespace Vantor::Payments::IAP
