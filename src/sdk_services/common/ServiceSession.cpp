#include "sdk_services/common/ServiceSession.h"

#include "core_runtime/results/Preconditions.h"

namespace Vantor::Orvik::Services::Common {

namespace Preconditions = Core::ErrorHandling::Preconditions;

ServiceSession::ServiceSession(std::string password, Common::Kesh kesh, Common::Snid snid, Common::Snuid snuid,
                               std::optional<std::int64_t> deviceIdentifier) {
    if (!Preconditions::True(kesh != Common::Kesh(), "The Kesh passed in cannot be a default Kesh")) return;
    _password = std::move(password);
    _kesh = kesh;
    _snid = std::move(snid);
    _snuid = std::move(snuid);
    _deviceIdentifier = deviceIdentifier;
}

void ServiceSession::SetToken(const std::optional<std::string>& token, engine::DateTime expires) {
    if (!Preconditions::NotNull(token, "token")) return;
    {
        std::lock_guard lock(_mutex);
        _token = token;
        _expires = expires;
    }
    TokenSet.Raise();
}

void ServiceSession::SetPlayerId(Pid playerId) {
    std::unique_lock lock(_mutex);
    const Pid before = std::exchange(_playerId, playerId).value_or(Pid());
    lock.unlock();
    if (before != playerId) PidChanged.Raise();
}

}    // namespace Vantor::Orvik::Services::Common
