#pragma once
#include <functional>
#include <memory>
#include <utility>

#include "engine/async/callback_owner.h"
#include "engine/async/task.h"
#include "engine/base/event.h"
#include "engine/base/ref.h"
#include "shell/contexts/IContext.h"
#include "shell/screens/IController.h"
#include "shell/screens/ILoadingController.h"
#include "shell/screens/IView.h"
#include "shell/screens/IViewGenerator.h"
#include "shell/screens/ThemeType.h"

namespace Tessaro {

struct IAutoDisplayViewService;
struct ILocalTrackingService;
class ThemeModel;

// Base of every screen and popup. Its view loads when it is first shown, and stays until it is disposed. While an
// ITrackable shows, it is reported to the analytics. Make it with std::make_shared.
//
//     engine::Task<> LobbyController::LoadView() {
//         return LoadInto(_lobbyView, ViewName::LobbyView, ViewLayer::Bottom, this);
//     }
class BaseController : public IController, public engine::TaskOwner, public engine::CallbackOwner<BaseController> {
public:
    BaseController(IServiceLocator& locator, IContext* context);

    // The callback runs once the view is shown. The task is that of LoadView.
    engine::Task<> Show(std::function<void()> callback) override;
    void Hide() override;
    void Focus() override {}
    void UnFocus() override {}
    bool TriggersTransitionAnimation() const override { return false; }
    // The overlay covers the screen while the view loads.
    bool TriggerLoadingAnimation() const override { return false; }
    bool IsPreconditionsSatisfied() const override { return true; }
    // It opens by itself, over what the player may be pressing, so its buttons give him time to look. True for popups
    // that wait for their turn.
    virtual bool ComesUnasked() const;
    void Dispose() override { UnloadView(); }

    bool IsActive() const { return _isActive; }
    bool ViewLoaded() const { return static_cast<bool>(_view); }
    bool ViewLoading() const override { return _viewLoading; }

protected:
    virtual engine::Task<> LoadView() { return engine::Task<>::Done(); }
    virtual void OnViewLoaded() {}           // wires the view
    virtual void OnViewUnloadStarted() {}    // undoes what doesn't end by itself; runs without a view too
    virtual void OnViewShown();              // overrides call it, unless the page isn't to be reported

    // For OnViewLoaded: listens as long as the view is there.
    template <class Event, class Handler> void WhileLoaded(Event& event, Handler handler) {
        // Without a Dispose the subclass's members end first: WhileHere keeps events away from what is left.
        WhileLoaded(event.Subscribe(WhileHere(std::move(handler))));
    }
    void WhileLoaded(engine::Subscription subscription) { _whileLoaded.Add(std::move(subscription)); }

    // What LoadView does on most screens: keeps the view in `own` as long as it is there, with its listener, and shows
    // it.
    template <class T, class... Listener>
    engine::Task<> LoadInto(engine::Ref<T>& own, ViewName name, ViewLayer layer, Listener*... listener) {
        return TakeView(ViewGenerator->GetView<T>(name, layer), [this, &own, listener...](const engine::Ref<T>& view) {
            if (!ViewLoaded()) {
                own = view;
                _forgetView = [&own] { own = {}; };
            }
            (view->SetListener(listener), ...);
            OnViewCreated(view);
        });
    }
    // For a LoadView that does more. Hands the requested view to `onArrived`, or disposes it when it is no longer
    // wanted. If it can't be made, the task fails, and the controller is as before it was shown.
    template <class T, class Action> engine::Task<> TakeView(engine::Task<engine::Ref<T>> request, Action onArrived) {
        return Take<T>(weak_from_this(), _load, std::move(request), std::move(onArrived));
    }
    // Wires and shows the view, or hides it if Hide was called while it loaded.
    void OnViewCreated(const engine::Ref<IView>& view);
    void UnloadView();
    void BringToFront();
    void OnThemeChanged(ThemeType theme);

    const std::shared_ptr<IViewGenerator> ViewGenerator;
    const ContextLink Context;    // a service may keep the controller beyond its context
    const std::shared_ptr<IAutoDisplayViewService> DisplayViewService;
    bool _isActive = false;    // for subclasses; cleared with the view

private:
    template <class T>
    static engine::Task<> Take(std::weak_ptr<BaseController> controller, int load, engine::Task<engine::Ref<T>> request,
                               std::function<void(const engine::Ref<T>&)> onArrived) {
        engine::Ref<T> view;
        std::exception_ptr error;
        try {
            view = co_await request;
        } catch (const std::exception&) { error = std::current_exception(); }
        const auto self = controller.lock();
        const bool isWanted = self && self->_load == load;
        if (error) {
            if (isWanted) self->OnViewFailed(error);
            std::rethrow_exception(error);
        }
        if (isWanted) onArrived(view);
        else view->Dispose();
    }
    void OnViewFailed(const std::exception_ptr& error);
    void StartView();
    void ShowView();
    void EndLoading();
    void CloseTurn();
    void ClosePage();

    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<ThemeModel> _themeModel;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    engine::Ref<IView> _view;
    bool _viewLoading = false;
    LoadingHold _viewHold;                     // while it loads
    bool _isViewStarted = false;               // OnViewLoaded has run
    bool _isClosedCalledBeforeView = false;    // hidden while it loads
    int _load = 0;                             // changes when a view that still loads is no longer wanted
    std::function<void()> _showCallback;
    std::function<void()> _forgetView;    // empties what LoadInto filled
    engine::Subscriptions _whileLoaded;
};

}    // namespace Tessaro
