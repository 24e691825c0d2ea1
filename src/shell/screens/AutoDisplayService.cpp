#include "shell/screens/AutoDisplayService.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/logging/Logger.h"
#include "shell/screens/ITransitionController.h"

namespace Tessaro {

AutoDisplayService::AutoDisplayService(IServiceLocator& locator)
    : _locator(locator)
    , _onUpdate(locator.Require<IApplicationEventHandler>()->UpdateLoop.Subscribe([this](float) { OnUpdate(); })) {}

engine::Task<bool> AutoDisplayService::RequestDisplay(const std::shared_ptr<IAutoDisplayable>& displayable) {
    const int priority = displayable->GetPriority();
    if (_autoDisplayable.lock() == displayable || Find(*displayable) != _displayQueue.end()) {
        Logger::Info("RequestDisplay already started for {0} or actively on display now!", priority);
        return engine::Task<bool>::Failed(
            std::make_exception_ptr(std::logic_error("it waits already, or is on display")));
    }
    Logger::Info("RequestDisplay started for {0}", priority);
    const auto later = std::upper_bound(_displayQueue.begin(), _displayQueue.end(), priority,
                                        [](int value, const Request& request) { return value < request.priority; });
    return _displayQueue.insert(later, {displayable, priority, {}})->turn.Task();
}

void AutoDisplayService::OnUpdate() {
    if (IsAutoDisplayViewActive() || engine::clock.RealTime() < _pausedUntil) return;
    std::erase_if(_displayQueue, [](const Request& request) { return request.displayable.expired(); });
    if (_displayQueue.empty() || IsScreenCovered()) return;
    const Request next = std::move(_displayQueue.front());
    _displayQueue.erase(_displayQueue.begin());
    _autoDisplayable = next.displayable;
    Logger::Info("RequestDisplay on show for {0}", next.priority);
    next.turn.SetResult(true);
}

// Nobody would see how a popup comes in behind the curtain.
bool AutoDisplayService::IsScreenCovered() const {
    const auto curtain = _locator.Get<ITransitionController>();
    return curtain && curtain->GetState() != ITransitionController::State::Closed;
}

void AutoDisplayService::ViewClosed(IController& controller) {
    const auto* displayable = dynamic_cast<const IAutoDisplayable*>(&controller);
    if (!displayable) return;
    if (_autoDisplayable.lock().get() == displayable) {
        _autoDisplayable.reset();
        Logger::Info("RequestDisplay ended for {0}", displayable->GetPriority());
    } else if (const auto request = Find(*displayable); request != _displayQueue.end()) {
        LogWithdrawal(request->priority);
        Refuse(*request);
        _displayQueue.erase(request);
    }
}

// Posted, as the controller is in the middle of hiding, or its context of ending.
void AutoDisplayService::Refuse(const Request& request) const {
    LogRefusal(request.priority);
    engine::mainThread.Post([turn = request.turn] { turn.SetResult(false); });
}

void AutoDisplayService::LogRefusal(int priority) const {
    Logger::Info("RequestDisplay on disposed for {0}", priority);
}

void AutoDisplayService::LogWithdrawal(int priority) const {
    Logger::Info("RequestDisplay cancelled the display of queued {0} but not showed view!", priority);
}

void AutoDisplayService::Clear() {
    Logger::Info("RequestDisplay cleared");
    _pausedUntil = engine::clock.RealTime() + 0.5;
    _autoDisplayable.reset();
    for (const Request& request : std::exchange(_displayQueue, {})) Refuse(request);
}

std::vector<AutoDisplayService::Request>::iterator AutoDisplayService::Find(const IAutoDisplayable& displayable) {
    return std::find_if(_displayQueue.begin(), _displayQueue.end(),
                        [&](const Request& request) { return request.displayable.lock().get() == &displayable; });
}

}    // namespace Tessaro
