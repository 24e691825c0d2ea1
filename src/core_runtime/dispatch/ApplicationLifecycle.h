#pragma once
#include "engine/base/event.h"

namespace Vantor::Core::Util {

class IApplicationLifecycleProducer {
public:
    virtual ~IApplicationLifecycleProducer() = default;
    virtual void Start() = 0;
    virtual void Update(float deltaTimeSeconds) = 0;
    virtual void Pause(bool paused) = 0;
    virtual void Stop() = 0;
};

class IApplicationLifecycleConsumer {
public:
    virtual ~IApplicationLifecycleConsumer() = default;

    // These handlers are called after Updated.
    [[nodiscard]] virtual engine::Subscription AddUpdateHandler(std::function<void(float seconds)> handler) = 0;

    engine::SharedEvent<> Started, Stopped;
    engine::SharedEvent<float> Updated;    // with the seconds since the last one
    engine::SharedEvent<bool> Paused;      // false when the application resumes
};

// Hands on to the kit what the application does. A handler that throws stops none of the others.
class ApplicationLifecycle : public IApplicationLifecycleProducer, public IApplicationLifecycleConsumer {
public:
    void Start() override { Started.RaiseGuarded(); }
    void Update(float deltaTimeSeconds) override {
        Updated.RaiseGuarded(deltaTimeSeconds);
        _updateHandlers.RaiseGuarded(deltaTimeSeconds);
    }
    void Pause(bool paused) override { Paused.RaiseGuarded(paused); }
    void Stop() override { Stopped.RaiseGuarded(); }
    engine::Subscription AddUpdateHandler(std::function<void(float)> handler) override {
        return _updateHandlers.Subscribe(std::move(handler));
    }

private:
    engine::SharedEvent<float> _updateHandlers;
};

}    // namespace Vantor::Core::Util
