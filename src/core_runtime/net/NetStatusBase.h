#pragma once
#include "core_runtime/dispatch/ThreadDispatcherBase.h"
#include "core_runtime/net/NetSettings.h"
#include "core_runtime/net/WebRequestBase.h"

namespace Vantor::Core::Net {

// Whether the network works, and how well, as told by requests and its own checks. Until the first of these it counts
// as offline. Main thread only; IsOnline can be read from any.
class NetStatusBase : public engine::TaskOwner {
public:
    NetStatusBase(std::shared_ptr<const NetSettings> settings,
                  std::shared_ptr<Util::ThreadDispatcherBase> threadDispatcher);
    virtual ~NetStatusBase() = default;

    engine::Event<> WentOnline, WentOffline;
    engine::Event<> StatusChanged;        // raised after WentOnline and WentOffline
    engine::Event<> ConnectionUpdated;    // at every check, before the others
    engine::Event<> FirstCheckPerformed;

    bool IsOnline() const { return IsLive() && _online; }
    void SetIsOnline(bool online);
    bool IsLagging() const;

    engine::Task<bool> WaitUntilOnline();
    engine::Task<> RunWhenOnline(std::function<void(bool inTime)> callback, engine::TimeSpan timeout);
    engine::Task<bool> WaitForFirstCheck();
    void AfterFirstCheckPerformed(std::function<void(bool online)> callback);

    virtual void StartPeriodicCheck();
    virtual void StopPeriodicCheck();    // a check under way still counts

    // Only one request at a time is timed.
    void NotifyRequestStarted(engine::TimeSpan timeout);
    void NotifyRequestSuccess(const WebRequestEventArgs& args = {});    // the network answered
    void NotifyRequestError();

    virtual void Dispose();

protected:
    virtual engine::Task<> ActiveCheck() = 0;
    bool IsLive() const;    // false once disposed, which it reports

    const std::shared_ptr<const NetSettings> _settings;

private:
    engine::Task<> CheckPeriodically(int run);

    const std::shared_ptr<Util::ThreadDispatcherBase> _threadDispatcher;
    std::atomic<bool> _online = false, _disposed = false;
    bool _firstCheckPerformed = false;
    engine::TaskSource<bool> _nextOnline, _firstCheck;    // for those who wait

    std::optional<engine::TimeSpan> _lagTime;    // when the request that is timed begins to lag
    bool _lagging = false;                       // whether the last timed request lagged

    bool _periodicCheckRunning = false;
    int _checkRun = 0;    // the number of the latest CheckPeriodically; earlier ones end
};

}    // namespace Vantor::Core::Net
