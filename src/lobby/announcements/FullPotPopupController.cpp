#include "lobby/announcements/FullPotPopupController.h"

#include "shell/utils/Constants.h"
#include "table/model/ServerConfigModel.h"

namespace Tessaro {

FullPotPopupController::FullPotPopupController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context, {ViewName::FullPotPopup, Constants::AutoViewPriority::FullPotPopup})
    , _serverConfigModel(locator.Require<ServerConfigModel>()) {}

// The pots may be empty again by the time that its turn comes.
void FullPotPopupController::OnRequestDisplaySucceed() {
    const auto& pots = _serverConfigModel->SafeData;
    if (pots && pots->IsAvailableForShow()) AutoDisplayController::OnRequestDisplaySucceed();
    else OnClose();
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
