/*
 * Queues toasts and lets a single routine show them in turn, each for its own duration. Toast
 * starts that routine only when none is running and the component is active.
 */
#include "dev_scenarios/ads_menu/UIToastManager.h"

#include "engine/scene/scenes.h"

namespace Vantor::Ads::Engine::DebugMenu {

UIToastManager* UIToastManager::Instance() { return engine::scenes.First<UIToastManager>(true); }

bool UIToastManager::Toast(const std::string& text, float seconds) {
    _messages.push_back({text, seconds});
    if (_isToasting || !IsActive()) return false;
    StartRoutine(ShowMessages());
    return true;
}

engine::Routine UIToastManager::ShowMessages() {
    _isToasting = true;
    panel->SetActive(true);
    while (!_messages.empty()) {
        // Copied, because the entry leaves the queue before the wait.
        const ToastMessage toast = _messages.front();
        _messages.pop_front();
        messageLabel->SetText(toast.message);
        co_await engine::Seconds{toast.duration};
    }
    panel->SetActive(false);
    _isToasting = false;
}

void UIToastManager::OnDisabled() {
    // A stopped routine never reaches its last lines, so the panel and the flag are reset here.
    // With _isToasting left true, Toast would not start another routine.
    StopRoutines();
    if (panel) panel->SetActive(false);
    _isToasting = false;
}

void UIToastManager::Describe(engine::Fields& fields) {
    fields.Link("panel", panel);
    fields.Link("messageLabel", messageLabel);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
