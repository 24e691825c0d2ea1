/*
 * Queues messages and shows them one at a time in a panel, where OK brings the next one or hides
 * the panel once the queue is empty. HidePanel leaves the queue alone, so waiting messages survive
 * disabling, while DismissDialog drops them first.
 */
#include "dev_scenarios/ads_menu/UIDialogManager.h"

#include "engine/base/console.h"
#include "engine/scene/scenes.h"

namespace Vantor::Ads::Engine::DebugMenu {

UIDialogManager* UIDialogManager::Instance() { return engine::scenes.First<UIDialogManager>(true); }

void UIDialogManager::OnCreated() {
    HidePanel();
    _onOk = okButton->AddOnClickListener([this] { ShowNextMessage(); });
}

void UIDialogManager::ShowDialog(const std::string& text, bool isDismissible) {
    engine::console.Plain("Adding message");
    _messages.push_back(text);
    okButton->GetNode().SetActive(isDismissible);
    // A dismissible message waits while another is showing, because OK will fetch it. One that
    // cannot be dismissed moves the queue on at once, as it has no OK to wait for.
    if (IsActive() && !(_isShowing && isDismissible)) ShowNextMessage();
}

void UIDialogManager::ShowNextMessage() {
    engine::console.Plain("ShowNextMessage");
    if (_messages.empty()) return HidePanel();
    _isShowing = true;
    panel->SetActive(true);
    messageLabel->SetText(_messages.front());
    _messages.pop_front();
    engine::console.Plain("ShowNextMessage setting message.");
}

void UIDialogManager::DismissDialog() {
    _messages.clear();
    HidePanel();
}

void UIDialogManager::HidePanel() {
    if (panel) panel->SetActive(false);
    _isShowing = false;
}

void UIDialogManager::Describe(engine::Fields& fields) {
    fields.Link("panel", panel);
    fields.Link("messageLabel", messageLabel);
    fields.Link("okButton", okButton);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
