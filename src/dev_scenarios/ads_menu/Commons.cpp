/*
 * Chooses how a debug message appears and shows it. GetAutomationUIType() turns the shared switch
 * into a kind, and ShowDebugUI() passes the text to the manager of that kind.
 */
#include "dev_scenarios/ads_menu/Commons.h"

#include "dev_scenarios/ads_menu/UIDialogManager.h"
#include "dev_scenarios/ads_menu/UIToastManager.h"
#include "engine/base/console.h"

namespace Vantor::Ads::Engine::DebugMenu {

Commons::DebugUIType Commons::GetAutomationUIType() {
    engine::console.Plain(std::string("In ShowAutomationDialog Value: ") +
                          (ShowAutomationDialog ? " true " : " false "));
    return ShowAutomationDialog ? DebugUIType::Dialog : DebugUIType::Toast;
}

void Commons::ShowDebugUI(DebugUIType kind, const std::string& text) {
    constexpr float toastSeconds = 3;
    // Both the manager and the matching kind are needed: a Dialog request without a dialog manager
    // shows nothing and doesn't fall back to a toast.
    if (auto* toasts = UIToastManager::Instance(); toasts && kind == DebugUIType::Toast)
        toasts->Toast(text, toastSeconds);
    if (auto* dialogs = UIDialogManager::Instance(); dialogs && kind == DebugUIType::Dialog)
        dialogs->ShowDialog(text, /*isDismissible=*/true);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
