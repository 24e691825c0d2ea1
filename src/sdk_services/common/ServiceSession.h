#pragma once
#include <mutex>
#include <optional>
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "sdk_services/common/Identifiers.h"

namespace Vantor::Orvik::Services::Common {

// Who is signed in at Vantor's backend. The login and the client share it. Thread-safe.
class ServiceSession {
public:
    // An empty user id is reported, and leaves the whole session empty.
    ServiceSession(std::string password, Common::Kesh kesh, Common::Snid snid, Common::Snuid snuid,
                   std::optional<std::int64_t> deviceIdentifier = {});

    engine::SharedEvent<> TokenSet;    // also for the same token again
    engine::SharedEvent<> PidChanged;

    const std::string& Password() const { return _password; }
    Common::Kesh Kesh() const { return _kesh; }
    const Common::Snid& Snid() const { return _snid; }
    const Common::Snuid& Snuid() const { return _snuid; }
    std::optional<std::int64_t> DeviceIdentifier() const { return _deviceIdentifier; }

    void SetToken(const std::optional<std::string>& token, engine::DateTime expires);
    std::string Token() const { return Read(_token).value_or(""); }
    engine::DateTime Expires() const { return Read(_expires); }    // only the backend ends a session
    bool HasToken() const { return Read(_token).has_value(); }
    bool Ready() const { return HasToken(); }

    void SetPlayerId(Pid playerId);
    Pid PlayerId() const { return Read(_playerId).value_or(Pid()); }
    bool HasPlayerId() const { return Read(_playerId).has_value(); }

private:
    template <class T> T Read(const T& field) const {
        std::lock_guard lock(_mutex);
        return field;
    }

    std::string _password;
    Common::Kesh _kesh;
    Common::Snid _snid = NoSnid();
    Common::Snuid _snuid;
    std::optional<std::int64_t> _deviceIdentifier;

    mutable std::mutex _mutex;    // for all below
    std::optional<std::string> _token;
    engine::DateTime _expires;
    std::optional<Pid> _playerId;
};

}    // namespace Vantor::Orvik::Services::Common
