/*
 * Keeps one request under way and shares its result: Ask joins it or starts SendRequests, which
 * sends again while the state was outdated meanwhile, then settles the shared task. A failure also
 * schedules another Ask.
 */
#include "shell/events/KnownState.h"

#include <utility>

#include "shell/logging/Logger.h"

namespace Tessaro {

engine::Task<bool> KnownState::Ask() {
    if (_outcome) return _outcome->Task();
    // The task is taken before sending, as a request that ends at once has already cleared
    // _outcome when SendRequests returns.
    const auto task = _outcome.emplace().Task();
    engine::ReportIfFails(SendRequests());
    return task;
}

engine::Task<bool> KnownState::AskAnew() {
    _isFresh = false;
    _isOutdated = true;
    return Ask();
}

void KnownState::AskIfMissing() {
    if (!_isFresh) engine::ReportIfFails(Ask());
}

void KnownState::Forget() {
    EndTasks();
    _pause.Cancel();
    _outcome.reset();
    _isFresh = _isOutdated = false;
    _pauses.StartOver();
}

KnownState::Failure KnownState::IfUnanswered(Failure failure) {
    // Any other type, such as UserNotFound, becomes null and so makes the state fresh.
    return failure && failure->Type == ErrorType::RestError ? failure : nullptr;
}

engine::Task<KnownState::Failure> KnownState::Execute(std::shared_ptr<QueueableEvent> step) {
    const engine::TaskSource<Failure> outcome;
    const auto onSucceeded = step->OnSucceeded.Subscribe([outcome] { outcome.SetResult(nullptr); });
    const auto onFailed =
        step->OnFailed.Subscribe([outcome](const Error& error) { outcome.SetResult(IfUnanswered(error.Copy())); });
    step->Execute();
    co_return co_await outcome.Task();
}

engine::Task<> KnownState::SendRequests() {
    _pause.Cancel();
    Failure failure;
    do {
        // Cleared before sending, so that an AskAnew during the request sets it again and the loop
        // repeats.
        _isOutdated = false;
        try {
            failure = co_await _request();
        } catch (const std::exception& error) {
            // An exception counts as no answer, though its type isn't RestError.
            failure = std::make_shared<Error>();
            Logger::Error("A request for a state failed: {0}", error.what());
        }
    } while (_isOutdated);
    _isFresh = !failure;
    // Successive failures wait 1, 2, 4, 8, 16 and then 30 seconds, before chance shortens each; an
    // answer goes back to 1.
    if (_isFresh) _pauses.StartOver();
    else
        _pause = _timing->SetDelayed(failure->IsNotThere ? GrowingPause::Of(PauseWhenNotThere) : _pauses.Next(),
                                     [this] { engine::ReportIfFails(Ask()); });
    // Cleared first, as whoever waits may ask again at once.
    if (const auto outcome = std::exchange(_outcome, std::nullopt)) outcome->SetResult(_isFresh);
}

}    // namespace Tessaro
