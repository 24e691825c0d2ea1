#pragma once
#include <deque>
#include <string>

#include "engine/scene/fields.h"
#include "engine/ui/text.h"

namespace Vantor::Ads::Engine::DebugMenu {

// Shows short reports one after another. While it is hidden they wait.
class UIToastManager : public engine::Component {
public:
    static UIToastManager* Instance();    // null when the scene has none

    bool Toast(const std::string& text, float seconds);    // true when this call started the showing

    void OnCreated() override { panel->SetActive(false); }
    void OnDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    struct ToastMessage {
        std::string message;
        float duration;
    };
    engine::Routine ShowMessages();

    engine::Ref<engine::Node> panel;
    engine::Ref<engine::Text> messageLabel;
    bool _isToasting = false;
    std::deque<ToastMessage> _messages;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
