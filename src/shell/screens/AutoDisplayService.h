#pragma once
#include <vector>

#include "engine/async/task.h"
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"
#include "shell/screens/IAutoDisplayViewService.h"

namespace Tessaro {

// After a change of environment nothing opens for half a second, nor before the curtain has gone.
class AutoDisplayService : public IAutoDisplayViewService, public IContextClearable {
public:
    explicit AutoDisplayService(IServiceLocator& locator);

    // Fails for one that waits already or is on display.
    engine::Task<bool> RequestDisplay(const std::shared_ptr<IAutoDisplayable>& displayable) override;
    void ViewClosed(IController& controller) override;
    void Clear() override;
    bool IsAutoDisplayViewActive() const { return !_autoDisplayable.expired(); }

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
    double _pausedUntil = 0;

private:
    void OnUpdate();
    bool IsScreenCovered() const;
    void Refuse(const Request& request) const;

    IServiceLocator& _locator;    // owns us; the curtain is registered after this
    std::weak_ptr<IAutoDisplayable> _autoDisplayable;
    engine::Subscription _onUpdate;
};

}    // namespace Tessaro
