#pragma once
#include "sdk_services/common/ServiceClientBase.h"

namespace Vantor::Orvik::Services::Common {

// Forwards all calls to another client, with settings of its own if it is given some.
class ServiceClientDecorator : public ServiceClientBase {
public:
    // Throws std::invalid_argument without a client.
    explicit ServiceClientDecorator(std::shared_ptr<ServiceClientBase> decoratedInstance,
                                    std::shared_ptr<const ServicesSettings> settings = {});

    void Dispose() override;    // the other client, too
    engine::Task<TextResult> DoRequest(ServiceCall call) override;
    engine::Task<TextResult> DoSimpleRequest(ServiceCall call) override;
    engine::Task<bool> WaitForReady() override { return _decorated->WaitForReady(); }
    void SetInternalAuth() override { _decorated->SetInternalAuth(); }
    void SetSession(std::shared_ptr<ServiceSession> session) override { _decorated->SetSession(std::move(session)); }
    engine::Task<JwtLoginResult> SetSessionFromJwt(const std::string& jwt) override {
        return _decorated->SetSessionFromJwt(jwt);
    }
    void SetTvAppLoadId(std::optional<std::int64_t> id) override { _decorated->SetTvAppLoadId(id); }
    bool HasUserAuth() const override { return _decorated->HasUserAuth(); }
    bool HasInternalAuth() const override { return _decorated->HasInternalAuth(); }
    std::shared_ptr<ServiceSession> Session() const override { return _decorated->Session(); }
    std::shared_ptr<const ServicesSettings> Settings() const override {
        return _settings ? _settings : _decorated->Settings();
    }

private:
    ServiceCall WithOwnSettings(ServiceCall call) const;

    const std::shared_ptr<ServiceClientBase> _decorated;
    const std::shared_ptr<const ServicesSettings> _settings;
    bool _disposed = false;
    engine::Subscriptions _forwardedEvents;
};

}    // namespace Vantor::Orvik::Services::Common
