#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "engine/async/task.h"
#include "shell/events/ITimingManager.h"
#include "shell/events/QueueableEvent.h"

namespace Tessaro {

// Something that the backend knows and the client needs, such as what the player owns. It is asked for until an answer
// comes, with growing pauses. After a change there, AskAnew drops the answer to an earlier request. Belongs to the
// service that holds the state, so that no screen has to be open. Main thread only.
//
// Refused requests are repeated, too: the store must still come after a 404. So the error's type decides here, not
// IsUnanswered.
class KnownState : public engine::TaskOwner {
public:
    static constexpr double FirstPause = 1,
                            LongestPause = 30;    // seconds between two requests, twice as long each time

    // Sends one request and stores its answer. The result is whether one came.
    using Request = std::function<engine::Task<bool>()>;
    using Step = std::function<std::shared_ptr<QueueableEvent>()>;    // makes a step that does the same

    KnownState(std::shared_ptr<ITimingManager> timing, Request request)
        : _timing(std::move(timing)), _request(std::move(request)) {}
    KnownState(std::shared_ptr<ITimingManager> timing, const Step& step)
        : KnownState(std::move(timing), [this, step] { return Execute(step()); }) {}

    // Asks at once, or joins the request under way. The task tells whether that request was answered; if not, more
    // follow by themselves.
    engine::Task<bool> Ask();
    // Paid, claimed or otherwise changed: only a request that begins after this call makes it fresh again.
    engine::Task<bool> AskAnew();
    void AskIfMissing();    // at once, for somebody who can't go on without it
    bool IsFresh() const { return _isFresh; }
    // Changed since the request under way began: its answer won't count, and another request follows.
    bool IsOutdated() const { return _isOutdated; }
    void Forget();    // at the end of a sign-in; waiting tasks get no answer

private:
    engine::Task<bool> Execute(std::shared_ptr<QueueableEvent> step);    // whether an answer came
    engine::Task<> SendRequests();

    const std::shared_ptr<ITimingManager> _timing;
    const Request _request;
    std::optional<engine::TaskSource<bool>> _outcome;    // while a request is under way
    bool _isFresh = false, _isOutdated = false;
    double _nextPause = FirstPause;
    engine::DelayedCall _pause;
};

}    // namespace Tessaro
