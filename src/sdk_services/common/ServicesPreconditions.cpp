#include "sdk_services/common/ServicesPreconditions.h"

#include "sdk_services/common/ServiceClientBase.h"

namespace Vantor::Orvik::Services::Common::ServicesPreconditions {

namespace Preconditions = Core::ErrorHandling::Preconditions;

template <class Id> static PreconditionsResult CanActFor(const Client& serviceClient, const std::optional<Id>& id) {
    if (const auto authorized = HasUserOrInternalAuth(serviceClient); !authorized) return authorized;
    return serviceClient->HasUserAuth() ? Preconditions::NullStruct(id) : Preconditions::NotNullStruct(id);
}

PreconditionsResult HasUserAuth(const Client& serviceClient) {
    return Preconditions::True(serviceClient && serviceClient->HasUserAuth(), "serviceClient has user auth.");
}

PreconditionsResult HasInternalAuth(const Client& serviceClient) {
    return Preconditions::True(serviceClient && serviceClient->HasInternalAuth(), "serviceClient has internal auth.");
}

PreconditionsResult HasUserOrInternalAuth(const Client& serviceClient) {
    if (const auto given = Preconditions::NotNull(serviceClient, "serviceClient"); !given) return given;
    return Preconditions::True(serviceClient->HasUserAuth() || serviceClient->HasInternalAuth(),
                               "serviceClient has user or internal auth.");
}

PreconditionsResult HasUserOrInternalAuth(const Client& serviceClient, const std::optional<Pid>& playerId) {
    return CanActFor(serviceClient, playerId);
}

PreconditionsResult HasUserOrInternalAuth(const Client& serviceClient, const std::optional<Kesh>& kesh) {
    return CanActFor(serviceClient, kesh);
}

}    // namespace Vantor::Orvik::Services::Common::ServicesPreconditions
