#pragma once
#include <memory>
#include <string>

#include "engine/async/callback_owner.h"
#include "engine/base/event.h"
#include "shell/events/Error.h"

namespace Tessaro {

struct IEvent {
    virtual ~IEvent() = default;
    virtual void Execute() = 0;
};

// A step that starts on Execute and says later how it ended. Whoever runs it keeps it alive until then.
class QueueableEvent : public IEvent, public engine::CallbackOwner<QueueableEvent> {
public:
    virtual void Terminate() {}
    bool IsCompleted() const { return _isCompleted; }

    engine::Event<> OnCompleted;    // after success and failure too
    engine::Event<const std::string&> OnCompletedWithMessage;
    engine::Event<> OnSucceeded;
    engine::Event<const Error&> OnFailed;
    engine::Event<int> OnProgressUpdate;

protected:
    void OnEventSucceeded();
    void OnEventFailed(const Error& error);
    void OnEventCompleted();
    void OnEventCompleted(const std::string& message);
    void UpdateProgress(int progress) { OnProgressUpdate.Raise(progress); }

private:
    bool _isCompleted = false;
};

// Runs queued steps one at a time, in the order they came.
struct IEventExecutor {
    virtual ~IEventExecutor() = default;
    virtual void Enqueue(const std::shared_ptr<QueueableEvent>& event) = 0;
};

}    // namespace Tessaro
