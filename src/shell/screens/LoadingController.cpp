#include "shell/screens/LoadingController.h"

#include "shell/logging/Logger.h"

namespace Tessaro {

LoadingController::LoadingController(IServiceLocator& locator) {
    static_cast<void>(LoadView(locator.Require<IViewGenerator>()));
}

engine::Task<> LoadingController::LoadView(std::shared_ptr<IViewGenerator> viewGenerator) {
    _view = co_await viewGenerator->GetViewFromTop<ILoadingView>(ViewName::LoadingView);
    _shown ? _view->Show() : _view->Hide();
}

void LoadingController::SetShown(bool shown) {
    _timeout.Cancel();
    _shown = shown;
    if (_view) shown ? _view->Show() : _view->Hide();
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
