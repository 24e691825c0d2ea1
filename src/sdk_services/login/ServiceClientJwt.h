#pragma once
#include "sdk_services/common/ServiceClientBase.h"

namespace Vantor::Orvik::Services::Common {

using JwtSessionResult = Core::Util::Result<std::shared_ptr<ServiceSession>, ServiceClientJwtError>;

// Makes a session of "JWT." and a JSON Web Token. The backend checks the signature; only the expiry is read here.
class ServiceClientJwt {
public:
    static constexpr const char *DovSessionUrl = "session", *PlayerIdParam = "playerId", *ExpirationParam = "exp",
                                *ErrorMessageHeader = "Error-Message";
    static std::string VantorEnternalServiceUri();

    explicit ServiceClientJwt(std::shared_ptr<ServiceClientBase> client) : _client(std::move(client)) {}

    // Without a player id it asks the backend. The task doesn't need this object.
    engine::Task<JwtSessionResult> SessionFromJwt(const std::string& jwt,
                                                  std::optional<std::int64_t> playerId = {}) const;

    // Functions that read a token throw engine::FormatError if its claims are missing or no Base64.
    static std::shared_ptr<engine::ValueMap> ParseJwt(std::string_view jwt);    // null when the claims are no object
    static engine::Bytes ParseBase64WithoutPadding(std::string text);           // in the standard or URL-safe alphabet
    static std::optional<engine::DateTime> GetJwtExpiration(std::string_view jwt);

    static std::optional<std::int64_t> GetPlayerId(const engine::ValueMap& reply);
    static std::shared_ptr<ServiceSession> CreateServiceSession(std::int64_t playerId);

private:
    engine::Task<JsonResult> LookUpPlayer(const std::string& jwt) const;

    const std::shared_ptr<ServiceClientBase> _client;
};

}    // namespace Vantor::Orvik::Services::Common
