#include "sdk_services/login/ServiceClientJwt.h"

#include <algorithm>

#include "core_runtime/json/Json.h"
#include "core_runtime/tasks/QueloExtensions.h"
#include "core_runtime/util/TimeUtil.h"
#include "engine/assets/deployment.h"
#include "engine/base/errors.h"
#include "engine/base/text.h"

namespace Vantor::Orvik::Services::Common {

using engine::Task;

static constexpr std::string_view jwtPrefix = "JWT.";

static std::optional<std::int64_t> WholeNumberOf(const engine::ValueMap& object, std::string_view key) {
    const engine::Value* value = object.Find(key);
    const auto* number = value ? value->As<std::int64_t>() : nullptr;
    return number ? std::optional(*number) : std::nullopt;
}

static JwtSessionResult SignedIn(const std::string& jwt, engine::DateTime expires, std::int64_t playerId) {
    const auto session = ServiceClientJwt::CreateServiceSession(playerId);
    session->SetToken(jwt, expires);
    session->SetPlayerId(Pid(playerId));
    return JwtSessionResult::Success(session);
}

static JwtSessionResult SignedInByReply(const std::string& jwt, engine::DateTime expires, const JsonResult& reply) {
    std::optional<std::string> reason;
    if (!reply.IsSuccessful() && reply.Response)
        reason = reply.Response->GetHeader(ServiceClientJwt::ErrorMessageHeader);
    if (const auto playerId = ServiceClientJwt::GetPlayerId(reply.ResponseValue))
        return SignedIn(jwt, expires, *playerId);
    return JwtSessionResult::Error(ServiceClientJwtError::Internal, reason.value_or("Invalid Player ID"));
}

static JwtSessionResult FailedByException() {
    const auto error = std::current_exception();
    return JwtSessionResult::Error(ServiceClientJwtError::Internal, engine::ToText(engine::Describe(error)), {}, error);
}

std::string ServiceClientJwt::VantorEnternalServiceUri() { return engine::DeploymentValue("ServicesExternalBaseUrl"); }

Task<JwtSessionResult> ServiceClientJwt::SessionFromJwt(const std::string& jwt,
                                                        std::optional<std::int64_t> playerId) const try {
    const bool hasPrefix = jwt.size() > jwtPrefix.size() && jwt.starts_with(jwtPrefix);
    const auto expires = hasPrefix ? GetJwtExpiration(jwt) : std::nullopt;
    if (!expires)
        return Task<JwtSessionResult>::From(JwtSessionResult::Error(ServiceClientJwtError::Invalid, "Invalid JWT"));
    if (playerId) return Task<JwtSessionResult>::From(SignedIn(jwt, *expires, *playerId));
    return Core::Tasks::QueloExtensions::Callback(LookUpPlayer(jwt), [jwt, expires](const Task<JsonResult>& done) {
        try {
            return SignedInByReply(jwt, *expires, done.Result());
        } catch (...) { return FailedByException(); }
    });
} catch (...) { return Task<JwtSessionResult>::From(FailedByException()); }

Task<JsonResult> ServiceClientJwt::LookUpPlayer(const std::string& jwt) const {
    RequestOptions options{.Headers = {{"Authorization", jwt}}};
    if (const auto own = _client->Settings()) {    // a disposed client has none, and refuses the request
        ServicesSettings::Builder external(*own);
        external.AllowCustomServiceUrl = true;
        external.VantorServiceUrl = VantorEnternalServiceUri();
        options.Settings = external.Build();
    }
    return _client->SimpleRequestJson(DovSessionUrl, WebMethod::Get, {}, std::move(options));
}

std::shared_ptr<engine::ValueMap> ServiceClientJwt::ParseJwt(std::string_view jwt) {
    if (engine::Trim(jwt).empty()) return std::make_shared<engine::ValueMap>();
    const auto parts = engine::Split(jwt.substr(std::min(jwtPrefix.size(), jwt.size())), ".");
    if (parts.size() < 2) throw engine::FormatError("The token has no claims.");
    const std::string claims = engine::ToAscii(engine::ToText(ParseBase64WithoutPadding(parts[1])));
    return Core::JsonUtil::Json::Deserialize(claims).Map();
}

engine::Bytes ServiceClientJwt::ParseBase64WithoutPadding(std::string text) {
    std::ranges::replace(text, '-', '+');
    std::ranges::replace(text, '_', '/');
    if (text.size() % 4 == 2) text += "==";
    else if (text.size() % 4 == 3) text += "=";
    auto bytes = engine::FromBase64(text);
    if (!bytes) throw engine::FormatError("The text is not Base64.");
    return std::move(*bytes);
}

std::optional<engine::DateTime> ServiceClientJwt::GetJwtExpiration(std::string_view jwt) {
    const auto claims = ParseJwt(jwt);
    const auto seconds = claims ? WholeNumberOf(*claims, ExpirationParam) : std::nullopt;
    if (!seconds) return {};
    return Core::Util::TimeUtil::TimestampToDateTime(static_cast<double>(*seconds));
}

std::optional<std::int64_t> ServiceClientJwt::GetPlayerId(const engine::ValueMap& reply) {
    const auto playerId = WholeNumberOf(reply, PlayerIdParam);
    return playerId == 0 ? std::nullopt : playerId;
}

std::shared_ptr<ServiceSession> ServiceClientJwt::CreateServiceSession(std::int64_t playerId) {
    return std::make_shared<ServiceSession>("", Kesh(playerId), Snid::KabGameAccount, Snuid(std::to_string(playerId)));
}

}    // namespace Vantor::Orvik::Services::Common
