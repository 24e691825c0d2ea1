#include "payments/service/ServiceResults.h"

namespace Vantor::Payments::IAP {

const engine::EnumNames& NamesOf(CreateTransactionError) {
    using enum CreateTransactionError;
    static const auto names = engine::MakeEnumNames<CreateTransactionError>({{NoUserAuth, "NoUserAuth"},
                                                                             {Pending, "Pending"},
                                                                             {InvalidTransaction, "InvalidTransaction"},
                                                                             {NetworkFailure, "NetworkFailure"}});
    return names;
}

const engine::EnumNames& NamesOf(FetchUnconsumedError) {
    using enum FetchUnconsumedError;
    static const auto names = engine::MakeEnumNames<FetchUnconsumedError>({{RequestFailed, "RequestFailed"},
                                                                           {EmptyResponse, "EmptyResponse"},
                                                                           {InvalidResponse, "InvalidResponse"},
                                                                           {NoUserAuth, "NoUserAuth"},
                                                                           {UnsupportedStore, "UnsupportedStore"}});
    return names;
}

}    // namespace Vantor::Payments::IAP
