#pragma once
#include <memory>
#include <optional>

#include "core_runtime/dispatch/IHeartBeat.h"

namespace Vantor::Core::Util {

struct PeriodicJobSchedulerSettings {
    engine::TimeSpan Interval;

    struct Builder;
};
struct PeriodicJobSchedulerSettings::Builder {
    engine::TimeSpan Interval = engine::TimeSpan::FromSeconds(60);

    Builder() = default;
    explicit Builder(const PeriodicJobSchedulerSettings& settings) : Interval(settings.Interval) {}
    std::shared_ptr<PeriodicJobSchedulerSettings> Build() const;    // null, and reported, unless Interval is positive
};

enum class PeriodicJobSchedulerState { Stopped, Running };

class PeriodicJobSchedulerBase {
protected:
    // Shared, as a tick under way may outlive the scheduler.
    const std::shared_ptr<engine::SharedEvent<>> _updates = std::make_shared<engine::SharedEvent<>>();

public:
    engine::SharedEvent<>& OnUpdate = *_updates;    // on the heartbeat's thread

    PeriodicJobSchedulerBase() = default;
    PeriodicJobSchedulerBase(const PeriodicJobSchedulerBase&) = delete;
    virtual ~PeriodicJobSchedulerBase() = default;

    // The first update comes at the next tick, or after firstDelay. Start and Stop return false if there is nothing to
    // change.
    virtual bool Start(std::optional<engine::TimeSpan> firstDelay = {}) = 0;
    virtual bool Stop() = 0;

    virtual engine::TimeSpan Interval() const = 0;
    virtual void SetInterval(engine::TimeSpan interval) = 0;
    virtual PeriodicJobSchedulerState State() const = 0;
    virtual void Dispose() = 0;
};

// Raises OnUpdate at the first tick after each interval.
class PeriodicJobScheduler : public PeriodicJobSchedulerBase {
public:
    PeriodicJobScheduler(std::shared_ptr<IHeartBeat> heartBeat, std::shared_ptr<PeriodicJobSchedulerSettings> settings);
    ~PeriodicJobScheduler() override;

    bool Start(std::optional<engine::TimeSpan> firstDelay = {}) override;
    bool Stop() override;
    engine::TimeSpan Interval() const override;
    void SetInterval(engine::TimeSpan interval) override;
    PeriodicJobSchedulerState State() const override;
    void Dispose() override;

private:
    struct Core;
    const std::shared_ptr<IHeartBeat> _heartBeat;
    const std::shared_ptr<Core> _core;
    engine::Subscription _onTick;
};

}    // namespace Vantor::Core::Util
