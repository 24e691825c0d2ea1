/*
 * Ends a popup's view when it hides, and lets a popup wait for its turn to open by itself.
 * RequestAutoDisplay hands one request to two sides: the caller gets the task, and WaitForTurn
 * awaits the same one to call the hook for success or failure.
 */
#include "shell/screens/DisposableBaseController.h"

#include "engine/base/errors.h"
#include "engine/base/type_name.h"
#include "shell/logging/Logger.h"
#include "shell/screens/IAutoDisplayViewService.h"

namespace Tessaro {

void DisposableBaseController::Hide() {
    // Keeps the controller alive to the end of this method, even if the base's Hide makes its last
    // owner let go.
    const auto self = weak_from_this().lock();
    BaseController::Hide();
    UnloadView();
}

engine::Task<bool> DisposableBaseController::RequestAutoDisplay() {
    // Also null when no shared_ptr owns the controller, so this can't work from a constructor.
    const auto displayable = std::dynamic_pointer_cast<IAutoDisplayable>(weak_from_this().lock());
    if (!displayable)
        throw engine::CastError(engine::FullTypeName(typeid(*this)) + " has no priority to be displayed by");
    const engine::Task<bool> request = DisplayViewService->RequestDisplay(displayable);
    engine::ReportIfFails(WaitForTurn(request));
    return request;
}

engine::Task<> DisposableBaseController::WaitForTurn(engine::Task<bool> request) {
    bool hasTurn = false;
    try {
        hasTurn = co_await request;
    } catch (const std::exception&) {}    // refused
    // Stands outside the try, so an exception from a hook isn't taken for a refusal but reaches
    // ReportIfFails.
    hasTurn ? OnRequestDisplaySucceed() : OnRequestDisplayFailed();
}

void DisposableBaseController::OnRequestDisplayFailed() {
    Logger::Info("RequestDisplay not permitted or request cancelled by requester in {0}",
                 engine::ShortTypeName(typeid(*this)));
}

}    // namespace Tessaro
