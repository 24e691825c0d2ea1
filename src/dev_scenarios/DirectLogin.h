#pragma once
#include <cstdint>
#include <string>

#include "web_api/login/ILoginFlowFactory.h"

namespace dev_scenarios {

// Where a game server listens, and what the web login would have said about it.
struct GameServerAccess {
    std::string host;
    int port = 0;
    std::string secret = {};
    std::int64_t userId = 1;
};

// Signs in at one game server, without a web login before it.
class DirectLogin : public Tessaro::ILoginFlowFactory {
public:
    explicit DirectLogin(GameServerAccess access) : _access(std::move(access)) {}
    std::shared_ptr<Tessaro::QueueableEvent> Create(Tessaro::LoginType loginType,
                                                    const std::shared_ptr<Tessaro::IServiceLocator>& serviceLocator,
                                                    std::function<void()> onChainSuccess,
                                                    std::function<void(const Tessaro::Error&)> onChainFailure,
                                                    std::function<void(int percentage)> progressListener,
                                                    const std::string& testUserId = {}) override;

    // Of the latest sign-in.
    struct Progress {
        bool isConnecting = false;
        std::string failure;    // empty: none
    };
    bool IsConnecting() const { return _progress->isConnecting; }
    const std::string& Failure() const { return _progress->failure; }

private:
    const GameServerAccess _access;
    const std::shared_ptr<Progress> _progress = std::make_shared<Progress>();
};

}    // namespace dev_scenarios
