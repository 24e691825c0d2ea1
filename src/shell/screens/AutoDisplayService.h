#pragma once
#include <vector>

#include "engine/async/task.h"
#include "engine/base/event.h"
#include "shell/contexts/IContext.h"
#include "shell/locator/IServiceLocator.h"
#include "shell/screens/IAutoDisplayViewService.h"

namespace Tessaro {

// After a change of environment nothing opens for half a second, nor before the curtain has gone. Between the games at
// a table nothing else holds a popup up. One of the home screen waits until nothing loads, the messages are read, the
// chips of the last popup have arrived, and the player is back from the screens that he has opened himself.
class AutoDisplayService : public IAutoDisplayViewService, public IContextClearable {
public:
    explicit AutoDisplayService(IServiceLocator& locator);

    // Fails for one that waits already or is on display.
    engine::Task<bool> RequestDisplay(const std::shared_ptr<IAutoDisplayable>& displayable) override;
    void ViewClosed(IController& controller) override;
    void WaitForCoins(double seconds) override;
    void WaitForBoughtChips() override;
    void Clear() override;
    bool IsAutoDisplayViewActive() const { return !_autoDisplayable.expired(); }
    bool IsAnyWaiting() const { return !_displayQueue.empty(); }

protected:
    struct Request {
        std::weak_ptr<IAutoDisplayable> displayable;
        int priority;
        engine::TaskSource<bool> turn;
    };
    std::vector<Request>::iterator Find(const IAutoDisplayable& displayable);
    virtual void LogWithdrawal(int priority) const;
    virtual void LogRefusal(int priority) const;

    std::vector<Request> _displayQueue;    // the next one first
    double _pausedUntil = 0, _coinsUntil = 0;

private:
    void OnUpdate();
    bool IsHomeFree() const;
    bool IsScreenCovered() const;
    bool IsLoading() const;
    bool IsMessageUnread() const;
    void Refuse(const Request& request) const;

    IServiceLocator& _locator;    // owns us; the curtain and the loading overlay are registered after this
    std::weak_ptr<IAutoDisplayable> _autoDisplayable;
    ContextLink _context;
    engine::Subscription _onUpdate, _onContextChanged;
};

}    // namespace Tessaro
