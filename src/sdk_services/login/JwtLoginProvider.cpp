#include "sdk_services/login/JwtLoginProvider.h"

#include "core_runtime/tasks/QueloExtensions.h"

namespace Vantor::Orvik::Services::Common {

using engine::Task;

bool JwtLoginProvider::IsUsable() const {
    return _client && Core::ErrorHandling::Preconditions::False(_disposed, "disposed");
}

void JwtLoginProvider::Dispose() {
    _disposed = true;
    _onSessionExpired.Cancel();
}

Task<JwtLoginResult> JwtLoginProvider::LoginWithJwt(const std::string& jwt) {
    if (!IsUsable())
        return Task<JwtLoginResult>::From(
            JwtLoginResult::Error(ServiceClientJwtError::Internal, "Initialization Error"));
    _onSessionExpired.Cancel();
    return Core::Tasks::QueloExtensions::CallbackOrForwardErrors(
        _client->SetSessionFromJwt(jwt), [weak = weak_from_this()](const Task<JwtLoginResult>& done) {
            if (const auto provider = weak.lock(); provider && done.Result().PeekSuccessful())
                provider->ForwardSessionExpiry();
            return done.Result();
        });
}

void JwtLoginProvider::ForwardSessionExpiry() {
    if (!_disposed) _onSessionExpired = _client->SessionExpired.Subscribe([this] { SessionExpired.RaiseGuarded(); });
}

void JwtLoginProvider::Logout() {
    if (!IsUsable()) return;
    _onSessionExpired.Cancel();
    _client->SetSession(nullptr);
}

}    // namespace Vantor::Orvik::Services::Common
