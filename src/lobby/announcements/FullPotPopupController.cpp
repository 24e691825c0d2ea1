#include "lobby/announcements/FullPotPopupController.h"

#include "shell/utils/Constants.h"
#include "table/model/ServerConfigModel.h"

namespace Tessaro {

FullPotPopupController::FullPotPopupController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context, {ViewName::FullPotPopup, Constants::AutoViewPriority::FullPotPopup})
    , _serverConfigModel(locator.Require<ServerConfigModel>()) {}

bool FullPotPopupController::IsPreconditionsSatisfied() const {
    const auto& pots = _serverConfigModel->SafeData;
    return pots && pots->IsAvailableForShow() && AutoDisplayController::IsPreconditionsSatisfied();
}

void FullPotPopupController::OnViewShown() {
    AutoDisplayController::OnViewShown();
    if (_serverConfigModel->SafeData) _serverConfigModel->SafeData->IncrementShowCount();
}

void FullPotPopupController::OnFindTable() {
    _serverConfigModel->TriggerPlayGame();
    OnClose();
}

}    // namespace Tessaro
