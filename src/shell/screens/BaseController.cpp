#include "shell/screens/BaseController.h"

#include "analytics/game/ILocalTrackingService.h"
#include "engine/base/errors.h"
#include "engine/base/type_name.h"
#include "shell/logging/Logger.h"
#include "shell/screens/BaseView.h"
#include "shell/screens/IAutoDisplayViewService.h"
#include "shell/screens/IPartOfScreen.h"
#include "shell/screens/NodeView.h"
#include "shell/screens/ThemeModel.h"
#include "shell/screens/ViewOwner.h"
#include "shell/ui/ButtonBase.h"

namespace Tessaro {

// What a view, a listener or a callback does may end the last one who holds the controller: `self` keeps it until the
// call returns.

// What is fetched with Get is for showing only: the racks and piles of a table can be played without being shown.
BaseController::BaseController(IServiceLocator& locator, IContext* context)
    : ViewGenerator(locator.Require<IViewGenerator>())
    , Context(context)
    , DisplayViewService(locator.Get<IAutoDisplayViewService>())
    , _loadingController(locator.Get<ILoadingController>())
    , _themeModel(locator.Get<ThemeModel>())
    , _localTrackingService(locator.Get<ILocalTrackingService>()) {}

engine::Task<> BaseController::Show(std::function<void()> callback) {
    _showCallback = std::move(callback);
    _isClosedCalledBeforeView = false;
    if (_view) {
        _isViewStarted ? ShowView() : StartView();
        return engine::Task<>::Done();
    }
    if (TriggerLoadingAnimation()) _viewHold = _loadingController->Hold();
    _viewLoading = true;
    return LoadView();
}

void BaseController::OnViewCreated(const engine::Ref<IView>& view) {
    if (_view) {    // the second one of two requests
        if (view != _view) view->Dispose();
        return;
    }
    EndLoading();
    _view = view;
    if (const auto seen = view.As<engine::Component>()) seen->GetNode().Add<ViewOwner>()->Controller = weak_from_this();
    if (std::exchange(_isClosedCalledBeforeView, false)) Hide();
    else StartView();
}

void BaseController::StartView() {
    const auto self = weak_from_this().lock();
    _isViewStarted = true;
    OnViewLoaded();
    ShowView();
    if (!_view) return;
    OnThemeChanged(_themeModel->ActiveTheme());
    WhileLoaded(_themeModel->OnThemeChanged, [this](ThemeType theme) { OnThemeChanged(theme); });
}

void BaseController::ShowView() {
    const auto self = weak_from_this().lock();
    if (_view) {
        BringToFront();
        _view->Show();
        const auto seen = _view.As<engine::Component>();
        if (seen && ComesUnasked()) GiveTimeToLook(seen->GetNode());
    }
    if (const auto callback = std::exchange(_showCallback, nullptr)) callback();
    if (_view) OnViewShown();
}

// Before the view shows, as some place themselves then. Things on the table and parts of a screen stay where they are.
void BaseController::BringToFront() {
    const auto seen = _view.As<engine::Component>();
    if (seen && !_view.As<NodeView>() && !dynamic_cast<IPartOfScreen*>(this)) seen->GetNode().MoveLast();
}

bool BaseController::ComesUnasked() const { return dynamic_cast<const IAutoDisplayable*>(this) != nullptr; }

void BaseController::OnViewShown() {
    if (const auto page = std::dynamic_pointer_cast<ITrackable>(weak_from_this().lock()))
        _localTrackingService->PageOpened(page);
}

void BaseController::Hide() {
    if (_view) _view->Hide();
    else _isClosedCalledBeforeView = _viewLoading;
    CloseTurn();
    ClosePage();
}

void BaseController::UnloadView() {
    const auto self = weak_from_this().lock();
    _whileLoaded.Clear();
    EndLoading();
    ++_load;
    _showCallback = nullptr;
    OnViewUnloadStarted();
    if (const auto forget = std::exchange(_forgetView, nullptr)) forget();
    if (const auto view = std::exchange(_view, {})) view->Dispose();
    _isActive = _isViewStarted = _isClosedCalledBeforeView = false;
    ClosePage();
}

void BaseController::OnViewFailed(const std::exception_ptr& error) {
    Logger::Error("[{0}]::LoadView {1}", engine::ShortTypeName(typeid(*this)), engine::Describe(error).message);
    EndLoading();
    ++_load;
    _showCallback = nullptr;
    _isClosedCalledBeforeView = false;
    CloseTurn();
    if (IContext* context = Context.Get(); context && dynamic_cast<IAutoDisplayable*>(this))
        context->OnViewFailed(*this);
}

void BaseController::EndLoading() {
    _viewLoading = false;
    _viewHold = nullptr;
}

void BaseController::OnThemeChanged(ThemeType theme) {
    if (const auto view = _view.As<BaseView>()) view->ApplyTheme(theme);
}

void BaseController::CloseTurn() {
    if (dynamic_cast<IAutoDisplayable*>(this)) DisplayViewService->ViewClosed(*this);
}

void BaseController::ClosePage() {
    if (const auto* page = dynamic_cast<const ITrackable*>(this)) _localTrackingService->PageClosed(*page);
}

}    // namespace Tessaro
