/*
 * Covers the screen for two independent reasons: a switch that callers share, and a hold that
 * lasts until its last copy is dropped. Methods change one of these and then call UpdateView,
 * which works out from both whether the view shows. The view loads in the background, so changes
 * made before it arrives are kept in the fields and applied when LoadView ends.
 */
#include "shell/screens/LoadingController.h"

#include "shell/logging/Logger.h"

namespace Tessaro {

LoadingController::LoadingController(IServiceLocator& locator) {
    engine::ReportIfFails(LoadView(locator.Require<IViewGenerator>()));
}

engine::Task<> LoadingController::LoadView(std::shared_ptr<IViewGenerator> viewGenerator) {
    _view = co_await viewGenerator->GetViewFromTop<ILoadingView>(ViewName::LoadingView);
    UpdateView();
}

void LoadingController::UpdateView() {
    // The condition of the choice is the whole "shown or held", so hiding the switch leaves the
    // cover up while a hold lives.
    if (_view) _shown || !_hold.expired() ? _view->Show() : _view->Hide();
}

LoadingHold LoadingController::Hold() {
    LoadingHold hold = _hold.lock();
    if (hold) return hold;
    // The pointer owns nothing; what counts is the deleter, which runs when the last copy goes. By
    // then _hold has expired, so UpdateView no longer counts it. The controller is captured weakly
    // because a hold may outlive it.
    hold = LoadingHold(this, [controller = weak_from_this()](void*) {
        if (const auto self = controller.lock()) self->UpdateView();
        Logger::Info("LoadingController closed.");
    });
    _hold = hold;
    UpdateView();
    Logger::Info("LoadingController opened.");
    return hold;
}

void LoadingController::Clear() {
    // Forgets the hold though callers may still have copies. When those go, their deleter merely
    // updates the view, so a newer hold isn't ended by them.
    _hold.reset();
    Hide();
}

void LoadingController::SetShown(bool shown) {
    // Without this, the timeout of an earlier ShowWithTimeout could end a later Show.
    _timeout.Cancel();
    _shown = shown;
    UpdateView();
}

void LoadingController::Show() {
    SetShown(true);
    Logger::Info("LoadingController opened.");
}

void LoadingController::Hide() {
    SetShown(false);
    Logger::Info("LoadingController closed.");
}

void LoadingController::ShowWithTimeout(int timeoutSeconds, std::function<void()> onDismissed) {
    SetShown(true);
    Logger::Info("LoadingController opened with timeout: {0} seconds", timeoutSeconds);
    if (timeoutSeconds < 1) return;
    _timeout = engine::DelayedCall(timeoutSeconds, [this, timeoutSeconds, onDismissed = std::move(onDismissed)] {
        Logger::Info("LoadingController Timeout after {0} seconds", timeoutSeconds);
        Hide();
        if (onDismissed) onDismissed();
    });
}

}    // namespace Tessaro
