#pragma once
#include <deque>

#include "engine/base/ref.h"
#include "engine/scene/component.h"
#include "shell/events/QueueableEvent.h"

namespace Tessaro {

// Runs steps one at a time, in the order they came, whether they succeed or fail. Seed starts the first one.
class EventExecutor : public IEventExecutor {
public:
    void Enqueue(const std::shared_ptr<QueueableEvent>& event) override { _queueableEvents.push_back(event); }
    void Seed();    // starts the next step, unless one runs

private:
    void OnCurrentCompleted();

    std::deque<std::shared_ptr<QueueableEvent>> _queueableEvents;
    std::shared_ptr<QueueableEvent> _currentAction;
    std::shared_ptr<bool> _isStarting = std::make_shared<bool>(false);    // expires when a step destroys this executor
    engine::Subscription _onCompleted, _onCompletedWithMessage;
};

// Starts the first step as soon as it is queued.
class GameEventExecutor : public EventExecutor {
public:
    void Enqueue(const std::shared_ptr<QueueableEvent>& event) override {
        EventExecutor::Enqueue(event);
        Seed();
    }
};

// Tells of every frame, whatever scene is loaded.
class FrameEventSeeder : public engine::Component {
public:
    void OnUpdate(float) override { OnUpdated.Raise(); }
    engine::Event<> OnUpdated;
};

// Starts steps in the next frame.
class FrameEventExecutor : public EventExecutor {
public:
    FrameEventExecutor();
    ~FrameEventExecutor() override;

private:
    const engine::Ref<engine::Node> _seeder;
    engine::Subscription _onUpdated;
};

}    // namespace Tessaro
