#pragma once
#include "engine/async/task.h"
#include "engine/base/ref.h"
#include "shell/locator/IServiceLocator.h"
#include "shell/screens/ITransitionController.h"
#include "shell/screens/IView.h"
#include "shell/screens/IViewGenerator.h"

namespace Tessaro {

struct ITransitionListener {
    virtual ~ITransitionListener() = default;
    virtual void OnOpenAnimationEnded() = 0;
    virtual void OnCloseAnimationEnded() = 0;
};

struct ITransitionView : virtual IView {
    virtual void SetListener(ITransitionListener* listener) = 0;    // also hides the view
};

// What is asked for while the curtain moves follows once it has come to rest.
class TransitionController : public ITransitionController, public ITransitionListener, public engine::TaskOwner {
public:
    explicit TransitionController(IServiceLocator& locator);
    ~TransitionController() override;
    void AnimateOpen(std::function<void()> callback) override;
    void AnimateClose(std::function<void()> callback) override;
    State GetState() const override { return _state; }
    void OnOpenAnimationEnded() override;
    void OnCloseAnimationEnded() override;

private:
    engine::Task<> LoadView(std::shared_ptr<IViewGenerator> viewGenerator);
    void Open();
    void Close();

    engine::Ref<ITransitionView> _view;    // none until it arrives
    std::function<void()> _closeCallback, _openCallback;
    State _state = State::Closed;
    bool _isOpenedAfterClosing = false, _isClosedAfterOpening = false;
};

}    // namespace Tessaro
