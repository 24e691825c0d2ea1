#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "engine/async/task.h"
#include "shell/events/GrowingPause.h"
#include "shell/events/ITimingManager.h"
#include "shell/events/QueueableEvent.h"

namespace Tessaro {

// Something that the backend knows and the client needs, such as what the player owns. It is asked for until an answer
// comes, with growing pauses. After a change there, AskAnew drops the answer to an earlier request. Belongs to the
// service that holds the state, so that no screen has to be open. Main thread only.
//
// Refused requests are repeated, too: the store must still come after a 404, which a filter may have sent, or a backend
// that was restarting. So the error's type decides here, not IsUnanswered. But some backends have no such page, so the
// next request then waits longer (Error::IsNotThere). Whoever opens what needs the state asks at once.
class KnownState : public engine::TaskOwner {
public:
    static constexpr double FirstPause = 1, LongestPause = 30;    // seconds between two requests, see GrowingPause
    static constexpr double PauseWhenNotThere = 600;

    using Failure = std::shared_ptr<const Error>;
    // Sends one request and stores its answer. The result is null if one came, else why not.
    using Request = std::function<engine::Task<Failure>()>;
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
    // Null if the failure says that the backend has nothing to tell, which is an answer too.
    static Failure IfUnanswered(Failure failure);
    void Forget();    // at the end of a sign-in; waiting tasks get no answer

private:
    engine::Task<Failure> Execute(std::shared_ptr<QueueableEvent> step);
    engine::Task<> SendRequests();

    const std::shared_ptr<ITimingManager> _timing;
    const Request _request;
    std::optional<engine::TaskSource<bool>> _outcome;    // while a request is under way
    bool _isFresh = false, _isOutdated = false;
    GrowingPause _pauses{FirstPause, LongestPause};
    engine::DelayedCall _pause;
};

}    // namespace Tessaro
