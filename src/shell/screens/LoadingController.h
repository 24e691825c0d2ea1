/*
 * Declares the loading cover and the view it drives. The controller keeps what is wanted, a switch
 * and a hold, apart from the view that displays it, so it can be used before the view has loaded.
 */
#pragma once
#include "engine/async/task.h"
#include "engine/base/ref.h"
#include "engine/motion/tween.h"
#include "shell/locator/IServiceLocator.h"
#include "shell/screens/ILoadingController.h"
#include "shell/screens/IView.h"
#include "shell/screens/IViewGenerator.h"

namespace Tessaro {

struct ILoadingView : virtual IView {
    virtual bool IsActive() const = 0;
};

class LoadingController : public ILoadingController,
                          public engine::TaskOwner,
                          public std::enable_shared_from_this<LoadingController> {
public:
    explicit LoadingController(IServiceLocator& locator);
    // Asks the view and not the wishes: it stays false until the view arrives, even when the cover
    // is already wanted.
    bool IsActive() const override { return _view && _view->IsActive(); }
    LoadingHold Hold() override;
    void Show() override;
    void Hide() override;
    void ShowWithTimeout(int timeoutSeconds, std::function<void()> onDismissed) override;
    void Clear() override;

private:
    // Takes the generator by value, so the coroutine shares its ownership while it waits.
    engine::Task<> LoadView(std::shared_ptr<IViewGenerator> viewGenerator);
    void SetShown(bool shown);
    void UpdateView();

    engine::Ref<ILoadingView> _view;    // none until it arrives
    bool _shown = false;
    // Weak, so that the controller's own reference doesn't keep the screen covered.
    std::weak_ptr<void> _hold;    // all callers share one hold
    // Belongs to the switch alone: a change of the switch cancels it, while taking or dropping a
    // hold doesn't.
    engine::DelayedCall _timeout;
};

}    // namespace Tessaro
