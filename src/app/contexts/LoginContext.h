#pragma once
#include "app/contexts/BaseContext.h"
#include "shell/contexts/IContextInitializer.h"

namespace Tessaro {

struct LoginContextInitializer : IContextInitializer {
    std::shared_ptr<IServiceLocator> Initialize(MasterServiceLocator& masterLocator) override;
};

// The context until the player is signed in.
class LoginContext : public BaseContext {
public:
    explicit LoginContext(std::shared_ptr<IServiceLocator> serviceLocator);
    std::optional<engine::Task<>> ShowMain() override;

private:
    // LoginEvent handles the connection here.
    void OnConnected() override {}
    void OnDisconnected() override {}
    void OnConnectionFailed() override {}
    void OnSlowConnection() override {}
};

}    // namespace Tessaro
