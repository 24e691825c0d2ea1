#pragma once
#include <memory>

#include "engine/base/date_time.h"
#include "engine/base/event.h"

namespace Vantor::Core::Util {

class ThreadDispatcherBase;

// Ticks repeatedly, on the thread of the dispatcher that made it.
class IHeartBeat {
protected:
    // Shared, as a tick under way may outlive the heartbeat.
    const std::shared_ptr<engine::SharedEvent<>> _ticks = std::make_shared<engine::SharedEvent<>>();

public:
    engine::SharedEvent<>& HeartBeat = *_ticks;

    IHeartBeat() = default;
    IHeartBeat(const IHeartBeat&) = delete;
    virtual ~IHeartBeat() = default;
    virtual void Dispose() {}
};

class IHeartBeatFactory {
public:
    virtual ~IHeartBeatFactory() = default;
    virtual std::shared_ptr<IHeartBeat> CreateTimerHeartBeat(std::weak_ptr<ThreadDispatcherBase> dispatcher,
                                                             engine::TimeSpan interval) = 0;
};

}    // namespace Vantor::Core::Util
