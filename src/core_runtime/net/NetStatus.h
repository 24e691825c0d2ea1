#pragma once
#include "core_runtime/net/NetStatusBase.h"
#include "core_runtime/net/WebClientBase.h"
#include "engine/net/reachability.h"

namespace Vantor::Core::Net {

// Watches all requests of a client, and probes a server periodically.
class NetStatus : public NetStatusBase {
public:
    NetStatus(std::shared_ptr<WebClientBase> webClient, std::shared_ptr<Util::ThreadDispatcherBase> threadDispatcher,
              std::shared_ptr<const NetSettings> settings);

    void Dispose() override;

    bool ForceFailPeriodicCheck = false;    // for tests: every check finds no network

protected:
    engine::Task<> ActiveCheck() override;

private:
    void HandleOnError(const WebRequestEventArgs& args);

    const std::shared_ptr<WebClientBase> _webClient;
    engine::Subscription _onRequestStarted, _onSuccess, _onError;
};

// Asks the device which networks it has.
class ReachabilityNetStatus : public NetStatusBase {
public:
    using ReachabilityFunc = std::function<engine::Reachability()>;

    ReachabilityNetStatus(ReachabilityFunc internetReachabilityFunc, std::shared_ptr<const NetSettings> settings,
                          std::shared_ptr<Util::ThreadDispatcherBase> threadDispatcher);

    engine::Reachability Reachability() const { return IsLive() ? _reachability : engine::Reachability::None; }
    void SetReachability(engine::Reachability value);
    bool GetLatestOnlineStatus();    // asks anew unless it checks periodically

    void StartPeriodicCheck() override;
    void StopPeriodicCheck() override;

    engine::Event<> LostReachability, GainedCarrierDataNet, GainedLocalAreaNet;

protected:
    engine::Task<> ActiveCheck() override;

private:
    const ReachabilityFunc _internetReachabilityFunc;
    engine::Reachability _reachability = engine::Reachability::None;
    bool _monitoring = false;
};

}    // namespace Vantor::Core::Net
