#pragma once
#include "shell/events/ChainEvent.h"
#include "web_api/login/ILoginFlowFactory.h"

namespace Tessaro {

struct ISumoLogicService;

// The whole way in: the device's id, the sign-in with Facebook or Apple, the web login and the game server.
class LoginFlowEvent : public ChainEvent {
public:
    LoginFlowEvent(LoginType loginType, IServiceLocator& locator, std::function<void()> onChainSuccess,
                   std::function<void(const Error&)> onChainFailure, std::function<void(int)> progressListener,
                   const std::string& testUserId = {});

private:
    void EnqueueWithProgress(const std::shared_ptr<QueueableEvent>& step);
    void EnqueueVendorLogin(const std::string& vendorName);
    void StartPostLoginRequests() const;

    const LoginType _loginType;
    const std::shared_ptr<IServiceLocator> _locator;
    const std::shared_ptr<ISumoLogicService> _funnel;
    const std::function<void(int)> _progressListener;
    engine::Subscriptions _subscriptions;
};

struct LoginFlowFactory : ILoginFlowFactory {
    std::shared_ptr<QueueableEvent> Create(LoginType loginType, const std::shared_ptr<IServiceLocator>& serviceLocator,
                                           std::function<void()> onChainSuccess,
                                           std::function<void(const Error&)> onChainFailure,
                                           std::function<void(int)> progressListener,
                                           const std::string& testUserId) override {
        return std::make_shared<LoginFlowEvent>(loginType, *serviceLocator, std::move(onChainSuccess),
                                                std::move(onChainFailure), std::move(progressListener), testUserId);
    }
};

}    // namespace Tessaro
