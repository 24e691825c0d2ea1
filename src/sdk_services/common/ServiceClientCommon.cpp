#include "sdk_services/common/ServiceClientCommon.h"

#include "core_runtime/tasks/QueloExtensions.h"
#include "sdk_services/login/ServiceClientJwt.h"

namespace Vantor::Orvik::Services::Common {

using engine::Task;

bool ServiceClientCommon::IsLive() const { return Core::ErrorHandling::Preconditions::False(_disposed, "disposed"); }

void ServiceClientCommon::Dispose() {
    engine::TaskSource<bool> abandoned;    // frees its waiters outside the lock
    std::lock_guard lock(_mutex);
    _disposed = true;
    _onTokenSet.Cancel();
    std::swap(abandoned, _ready);
}

Task<bool> ServiceClientCommon::WaitForReady() {
    if (!IsLive()) return Task<bool>::Cancelled();
    std::lock_guard lock(_mutex);
    return _ready.Task();
}

std::shared_ptr<ServiceSession> ServiceClientCommon::Session() const {
    if (!IsLive()) return nullptr;
    std::lock_guard lock(_mutex);
    return _session;
}

bool ServiceClientCommon::HasUserAuth() const {
    std::lock_guard lock(_mutex);
    return !_disposed && !_isInternalAuth && _session && _session->HasToken();
}

void ServiceClientCommon::SetSession(std::shared_ptr<ServiceSession> session) {
    if (!IsLive()) return;
    {
        std::lock_guard lock(_mutex);
        _session = session;
        _onTokenSet = session ? session->TokenSet.Subscribe([this] { BroadcastReady(); }) : engine::Subscription();
    }
    if (!session) return;
    SessionIsSet.Raise();
    BroadcastReady();
}

void ServiceClientCommon::BroadcastReady() {
    if (HasUserAuth()) Ready.Raise();
    const bool isAuthorized = HasUserAuth();    // a handler may have changed it
    std::unique_lock lock(_mutex);
    const auto ready = _ready;
    if (!isAuthorized && ready.Task().IsDone()) _ready = {};
    lock.unlock();
    if (isAuthorized) ready.SetResult(true);
}

Task<JwtLoginResult> ServiceClientCommon::SetSessionFromJwt(const std::string& jwt) {
    return Core::Tasks::QueloExtensions::CallbackOrForwardErrors(
        ServiceClientJwt(shared_from_this()).SessionFromJwt(jwt),
        [weak = weak_from_this()](const Task<JwtSessionResult>& done) {
            const JwtSessionResult& login = done.Result();
            if (!login.IsSuccessful()) return JwtLoginResult::Error(login.ErrorInfo());
            if (const auto client = weak.lock()) client->SetSession(login.SuccessValue());
            return JwtLoginResult::Success();
        });
}

void ServiceClientCommon::SetTvAppLoadId(std::optional<std::int64_t> id) {
    if (!IsLive()) return;
    std::lock_guard lock(_mutex);
    _tvAppLoadId = id;
}

std::optional<std::int64_t> ServiceClientCommon::TvAppLoadId() const {
    std::lock_guard lock(_mutex);
    return _tvAppLoadId;
}

}    // namespace Vantor::Orvik::Services::Common
