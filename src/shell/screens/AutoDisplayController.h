#pragma once
#include "shell/screens/DisposableBaseController.h"
#include "shell/screens/IAutoDisplayViewService.h"
#include "shell/screens/ViewName.h"

namespace Tessaro {

struct AutoDisplayPlace {
    ViewName View;
    int Priority = 0;    // of Constants::AutoViewPriority
    ViewLayer Layer = ViewLayer::Top;
};

// Base of popups that open by themselves: it waits for its turn, then loads its view, and is the view's listener.
template <class TView, class TListener>
class AutoDisplayController : public DisposableBaseController, public IAutoDisplayable, public TListener {
public:
    AutoDisplayController(IServiceLocator& locator, IContext* context, AutoDisplayPlace place)
        : DisposableBaseController(locator, context), _place(place) {}

    int GetPriority() const override { return _place.Priority; }
    // A popup that shows must not open again, or its context would have it twice. Overrides call this one too.
    bool IsPreconditionsSatisfied() const override { return !ViewLoaded(); }

protected:
    engine::Task<> LoadView() override { return RequestAutoDisplay(); }
    // What it was opened for may be over by the time that its turn comes.
    void OnRequestDisplaySucceed() override {
        if (IsPreconditionsSatisfied()) LoadPopup();
        else if (IContext* context = Context.Get()) context->OnViewFailed(*this);
    }
    void LoadPopup() { engine::ReportIfFails(LoadInto(_popupView, _place.View, _place.Layer, this)); }

    engine::Ref<TView> _popupView;

private:
    const AutoDisplayPlace _place;
};

}    // namespace Tessaro
