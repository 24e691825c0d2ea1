#pragma once
#include <deque>
#include <string>

#include "engine/scene/fields.h"
#include "shell/ui/UiButton.h"

namespace Vantor::Ads::Engine::DebugMenu {

// Shows reports that stay until OK is pressed, one after another. While it is hidden they wait.
class UIDialogManager : public engine::Component {
public:
    static UIDialogManager* Instance();    // null when the scene has none

    void ShowDialog(const std::string& text, bool isDismissible);
    void ShowNextMessage();
    void DismissDialog();    // and all that wait

    void OnCreated() override;
    void OnDisabled() override { HidePanel(); }
    void Describe(engine::Fields& fields) override;

private:
    void HidePanel();

    engine::Ref<engine::Node> panel;
    engine::Ref<engine::Text> messageLabel;
    engine::Ref<Tessaro::UiButton> okButton;
    bool _isShowing = false;
    std::deque<std::string> _messages;
    engine::Subscription _onOk;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
