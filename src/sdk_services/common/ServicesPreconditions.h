#pragma once
#include <memory>
#include <optional>

#include "core_runtime/results/MultiPreconditions.h"
#include "sdk_services/common/Identifiers.h"

namespace Vantor::Orvik::Services::Common {

class ServiceClientBase;

// The checks before a call that needs an authorized client. The client may be null.
namespace ServicesPreconditions {

using Client = std::shared_ptr<ServiceClientBase>;
using Core::ErrorHandling::PreconditionsResult;

PreconditionsResult HasUserAuth(const Client& serviceClient);
PreconditionsResult HasInternalAuth(const Client& serviceClient);
PreconditionsResult HasUserOrInternalAuth(const Client& serviceClient);

// A user acts for himself and names nobody; the application must name the player it acts for.
PreconditionsResult HasUserOrInternalAuth(const Client& serviceClient, const std::optional<Pid>& playerId);
PreconditionsResult HasUserOrInternalAuth(const Client& serviceClient, const std::optional<Kesh>& kesh);

}    // namespace ServicesPreconditions

// The same checks, each of which adds its outcome to `checks`.
namespace ServicesMultiPreconditions {

using Core::ErrorHandling::MultiPreconditions;
using ServicesPreconditions::Client;

inline auto HasUserAuth(MultiPreconditions& checks, const Client& serviceClient) {
    return checks.CheckForFailure(ServicesPreconditions::HasUserAuth(serviceClient));
}
inline auto HasInternalAuth(MultiPreconditions& checks, const Client& serviceClient) {
    return checks.CheckForFailure(ServicesPreconditions::HasInternalAuth(serviceClient));
}
template <class... Id>
auto HasUserOrInternalAuth(MultiPreconditions& checks, const Client& serviceClient, const Id&... id) {
    return checks.CheckForFailure(ServicesPreconditions::HasUserOrInternalAuth(serviceClient, id...));
}

}    // namespace ServicesMultiPreconditions

}    // namespace Vantor::Orvik::Services::Common
