/*
 * Shows a popup while the server configuration has pots to show, and closes it once their time is
 * up. The data is read afresh at each step and tested for null, since it may change or go while
 * the popup is open.
 */
#include "lobby/announcements/FullPotPopupController.h"

#include "shell/events/ITimingManager.h"
#include "shell/utils/Constants.h"
#include "table/model/ServerConfigModel.h"

namespace Tessaro {

FullPotPopupController::FullPotPopupController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context, {ViewName::FullPotPopup, Constants::AutoViewPriority::FullPotPopup})
    , _serverConfigModel(locator.Require<ServerConfigModel>())
    , _timingManager(locator.Require<ITimingManager>()) {}

bool FullPotPopupController::IsPreconditionsSatisfied() const {
    const auto& pots = _serverConfigModel->SafeData;
    return pots && pots->IsAvailableForShow() && AutoDisplayController::IsPreconditionsSatisfied();
}

// By the date, as the machine may sleep meanwhile.
void FullPotPopupController::OnViewLoaded() {
    // A new configuration can end the offer early, so it triggers the same check as the one-second
    // timer.
    WhileLoaded(_serverConfigModel->OnConfigChanged, [this] { CloseIfOver(); });
    _checks = _timingManager->SetInterval(
        engine::TimeSpan::FromSeconds(1), [this] { CloseIfOver(); }, /*invokeInStart=*/false);
}

void FullPotPopupController::CloseIfOver() {
    const auto& pots = _serverConfigModel->SafeData;
    // Exactly 0 left counts as over.
    if (!pots || pots->GetRemainingTime() <= 0) OnClose();
}

void FullPotPopupController::OnViewShown() {
    AutoDisplayController::OnViewShown();
    // Counted here and not on loading, so only a popup that gets shown adds to the count.
    if (_serverConfigModel->SafeData) _serverConfigModel->SafeData->IncrementShowCount();
}

void FullPotPopupController::OnFindTable() {
    _serverConfigModel->TriggerPlayGame();
    OnClose();
}

}    // namespace Tessaro
