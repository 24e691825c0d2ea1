#pragma once
#include "sdk_services/common/ServiceClientBase.h"

namespace Vantor::Orvik::Services::Common {

class JwtLoginProviderBase {
public:
    virtual ~JwtLoginProviderBase() = default;
    virtual void Dispose() = 0;
    virtual engine::Task<JwtLoginResult> LoginWithJwt(const std::string& jwt) = 0;
    virtual void Logout() = 0;

    engine::SharedEvent<> SessionExpired;    // of a session that it logged in
};

// The login by token as packages use it. Made with std::make_shared. Main thread only.
class JwtLoginProvider : public JwtLoginProviderBase, public std::enable_shared_from_this<JwtLoginProvider> {
public:
    explicit JwtLoginProvider(std::shared_ptr<ServiceClientBase> client) : _client(std::move(client)) {}

    void Dispose() override;
    engine::Task<JwtLoginResult> LoginWithJwt(const std::string& jwt) override;
    void Logout() override;

private:
    bool IsUsable() const;
    void ForwardSessionExpiry();

    const std::shared_ptr<ServiceClientBase> _client;
    bool _disposed = false;
    engine::Subscription _onSessionExpired;
};

}    // namespace Vantor::Orvik::Services::Common
