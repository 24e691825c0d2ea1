#include "core_runtime/net/NetStatusBase.h"

#include "core_runtime/results/Preconditions.h"
#include "core_runtime/tasks/TaskUtil.h"
#include "engine/base/clock.h"

namespace Vantor::Core::Net {

using engine::Task;

NetStatusBase::NetStatusBase(std::shared_ptr<const NetSettings> settings,
                             std::shared_ptr<Util::ThreadDispatcherBase> threadDispatcher)
    : _settings(ErrorHandling::Preconditions::NotNull(settings, "settings") ? std::move(settings)
                                                                            : std::make_shared<NetSettings>())
    , _threadDispatcher(std::move(threadDispatcher)) {}

bool NetStatusBase::IsLive() const { return ErrorHandling::Preconditions::False(_disposed, "disposed"); }

void NetStatusBase::SetIsOnline(bool online) {
    if (!IsLive()) return;
    const bool hasChanged = _online.exchange(online) != online, isFirst = !std::exchange(_firstCheckPerformed, true);
    ConnectionUpdated.RaiseGuarded();
    if (isFirst) {
        _firstCheck.SetResult(true);
        FirstCheckPerformed.RaiseGuarded();
    }
    if (!hasChanged) return;
    if (online) std::exchange(_nextOnline, {}).SetResult(true);
    (online ? WentOnline : WentOffline).RaiseGuarded();
    StatusChanged.RaiseGuarded();
}

Task<bool> NetStatusBase::WaitUntilOnline() {
    if (!IsLive()) return Task<bool>::From(false);
    return _online ? Task<bool>::From(true) : _nextOnline.Task();
}

Task<> NetStatusBase::RunWhenOnline(std::function<void(bool)> callback, engine::TimeSpan timeout) {
    if (!IsLive()) return Task<>::Done();
    const auto call = [callback = std::move(callback)](const Task<bool>&, bool timedOut) { callback(!timedOut); };
    return Tasks::QueloExtensions::CallbackWithTimeout(WaitUntilOnline(), call, timeout, _threadDispatcher);
}

Task<bool> NetStatusBase::WaitForFirstCheck() { return IsLive() ? _firstCheck.Task() : Task<bool>::From(false); }

void NetStatusBase::AfterFirstCheckPerformed(std::function<void(bool)> callback) {
    if (!IsLive()) return;
    // The task belongs to this object, so `this` is safe.
    _firstCheck.Task().WhenDone([this, callback = std::move(callback)] { callback(_online); });
}

// --- checks

void NetStatusBase::StartPeriodicCheck() {
    if (IsLive() && !std::exchange(_periodicCheckRunning, true)) engine::ReportIfFails(CheckPeriodically(++_checkRun));
}

void NetStatusBase::StopPeriodicCheck() {
    if (!IsLive()) return;
    _periodicCheckRunning = false;
    ++_checkRun;
}

Task<> NetStatusBase::CheckPeriodically(int run) {
    while (run == _checkRun) {
        try {
            const Task<> check = ActiveCheck();
            co_await check;
        } catch (...) { engine::ReportException(); }
        if (run != _checkRun) break;
        const Task<> pause = Tasks::TaskUtil::Delay(_settings->PeriodicCheckDelayTimeSpan, _threadDispatcher);
        co_await pause;
    }
}

void NetStatusBase::Dispose() {
    if (_disposed) return;
    StopPeriodicCheck();
    _disposed = true;
    _online = false;
}

// --- what requests tell

bool NetStatusBase::IsLagging() const {
    return IsLive() && (_lagging || (_lagTime && engine::clock.RealSpan() >= *_lagTime));
}

void NetStatusBase::NotifyRequestStarted(engine::TimeSpan timeout) {
    if (IsLive() && !_lagTime) _lagTime = engine::clock.RealSpan() + timeout * _settings->LagSignalThresholdFraction;
}

void NetStatusBase::NotifyRequestSuccess(const WebRequestEventArgs& args) {
    if (!IsLive()) return;
    if (!args.Request || !args.Request->Url().starts_with("file://")) SetIsOnline(true);
    if (_lagTime) _lagging = engine::clock.RealSpan() >= *_lagTime;
    _lagTime.reset();
}

void NetStatusBase::NotifyRequestError() {
    if (!IsLive()) return;
    SetIsOnline(false);
    _lagTime.reset();
    _lagging = false;
}

}    // namespace Vantor::Core::Net
