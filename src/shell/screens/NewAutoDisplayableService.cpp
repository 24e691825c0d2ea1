/*
 * Changes how the base service treats repeated requests and clearing, and words its log lines. The
 * queue itself stays with the base.
 */
#include "shell/screens/NewAutoDisplayableService.h"

#include "shell/logging/Logger.h"

namespace Tessaro {

engine::Task<bool> NewAutoDisplayableService::RequestDisplay(const std::shared_ptr<IAutoDisplayable>& displayable) {
    const auto waiting = Find(*displayable);
    // One who already waits gets the task of the existing entry, so asking twice adds no second
    // place in the queue.
    return waiting == _displayQueue.end() ? AutoDisplayService::RequestDisplay(displayable) : waiting->turn.Task();
}

void NewAutoDisplayableService::Clear() {
    AutoDisplayService::Clear();
    // Must follow the base's Clear, so that a pause set there is overwritten.
    _pausedUntil = 0;
}

void NewAutoDisplayableService::LogWithdrawal(int priority) const {
    Logger::Info("RequestDisplay cancelled for {0}", priority);
}

void NewAutoDisplayableService::LogRefusal(int priority) const {
    Logger::Info("RequestDisplay on disposed for {0}, ex: {1}", priority, engine::TaskCancelled().what());
}

}    // namespace Tessaro
