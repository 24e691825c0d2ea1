#include "shell/events/KnownState.h"

#include <algorithm>
#include <utility>

#include "shell/logging/Logger.h"

namespace Tessaro {

engine::Task<bool> KnownState::Ask() {
    if (_outcome) return _outcome->Task();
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
    _nextPause = FirstPause;
}

// Only a RestError counts as no answer. Any other failure says that the backend has nothing to tell.
engine::Task<bool> KnownState::Execute(std::shared_ptr<QueueableEvent> step) {
    const engine::TaskSource<bool> outcome;
    const auto onSucceeded = step->OnSucceeded.Subscribe([outcome] { outcome.SetResult(true); });
    const auto onFailed = step->OnFailed.Subscribe(
        [outcome](const Error& error) { outcome.SetResult(error.Type != ErrorType::RestError); });
    step->Execute();
    co_return co_await outcome.Task();
}

engine::Task<> KnownState::SendRequests() {
    _pause.Cancel();
    bool isAnswered = false;
    do {
        _isOutdated = false;
        try {
            isAnswered = co_await _request();
        } catch (const std::exception& error) {
            isAnswered = false;
            Logger::Error("A request for a state failed: {0}", error.what());
        }
    } while (_isOutdated);
    _isFresh = isAnswered;
    if (isAnswered) _nextPause = FirstPause;
    else
        _pause = _timing->SetDelayed(
            engine::TimeSpan::FromSeconds(std::exchange(_nextPause, std::min(2 * _nextPause, LongestPause))),
            [this] { engine::ReportIfFails(Ask()); });
    // Cleared first, as whoever waits may ask again at once.
    if (const auto outcome = std::exchange(_outcome, std::nullopt)) outcome->SetResult(isAnswered);
}

}    // namespace Tessaro
