#pragma once
#include <memory>
#include <vector>

#include "web_api/login/ILoginFlowFactory.h"

namespace fakes {

// Logins that wait until they are told how they ended.
class LoginFlows : public Tessaro::ILoginFlowFactory {
public:
    class Flow : public Tessaro::QueueableEvent {
    public:
        Tessaro::LoginType loginType;
        std::function<void()> onChainSuccess;
        std::function<void(const Tessaro::Error&)> onChainFailure;
        bool isStarted = false;

        void Execute() override { isStarted = true; }
        void Succeed() {
            onChainSuccess();
            OnEventSucceeded();
        }
        void Fail(const Tessaro::Error& error) {
            onChainFailure(error);
            OnEventFailed(error);
        }
    };
    std::vector<std::shared_ptr<Flow>> flows;

    std::shared_ptr<Tessaro::QueueableEvent> Create(Tessaro::LoginType loginType,
                                                    const std::shared_ptr<Tessaro::IServiceLocator>&,
                                                    std::function<void()> onChainSuccess,
                                                    std::function<void(const Tessaro::Error&)> onChainFailure,
                                                    std::function<void(int)>, const std::string&) override {
        auto flow = std::make_shared<Flow>();
        flow->loginType = loginType;
        flow->onChainSuccess = std::move(onChainSuccess);
        flow->onChainFailure = std::move(onChainFailure);
        flows.push_back(flow);
        return flow;
    }
};

}    // namespace fakes
