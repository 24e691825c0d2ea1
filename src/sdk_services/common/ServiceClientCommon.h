#pragma once
#include <atomic>
#include <mutex>

#include "sdk_services/common/ServiceClientBase.h"

namespace Vantor::Orvik::Services::Common {

// The half of a client that keeps the session and says when it is ready.
class ServiceClientCommon : public ServiceClientBase {
public:
    void Dispose() override;

    engine::Task<bool> WaitForReady() override;
    void SetInternalAuth() override { _isInternalAuth = true; }
    void SetSession(std::shared_ptr<ServiceSession> session) override;
    engine::Task<JwtLoginResult> SetSessionFromJwt(const std::string& jwt) override;
    void SetTvAppLoadId(std::optional<std::int64_t> id) override;
    bool HasUserAuth() const override;
    bool HasInternalAuth() const override { return !_disposed && _isInternalAuth; }
    std::shared_ptr<ServiceSession> Session() const override;

protected:
    bool IsLive() const;    // reports an error when not
    std::optional<std::int64_t> TvAppLoadId() const;

private:
    void BroadcastReady();

    std::atomic<bool> _isInternalAuth = false, _disposed = false;

    mutable std::mutex _mutex;    // for all below
    std::shared_ptr<ServiceSession> _session;
    engine::TaskSource<bool> _ready;
    std::optional<std::int64_t> _tvAppLoadId;
    engine::Subscription _onTokenSet;
};

}    // namespace Vantor::Orvik::Services::Common
