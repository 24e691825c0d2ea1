#pragma once
#include <optional>

#include "engine/motion/tween.h"
#include "engine/ui/input_field.h"
#include "shell/screens/BaseView.h"
#include "shell/ui/ScreenHandler.h"
#include "shell/ui/UiButton.h"
#include "table/chat/ChatMessageAdapter.h"
#include "table/chat/IChat.h"
#include "table/chat/SpectatorListAdapter.h"

namespace Tessaro {

// A panel that slides in from the right: what was said, and who watches. Its rectangle stands beside the screen's right
// edge.
class ChatView : public ScreenListener<BaseView, IScreenResolutionListener, ISafeAreaListener>, public IChatView {
public:
    static constexpr float AnimationDuration = 0.25f;
    static constexpr std::int64_t SecondsBetweenMessages = 3;

    void OnMessageReceived(const GameChatMessages::Message& message) override {
        chatMessageAdapter->NewMessageArrived(message);
    }
    void OnSpectatorUpdated() override;
    void SetOnSpectatorSelectedAction(std::function<void(std::int64_t userId)> action) override;
    void SetActive(bool isActive) override;
    void Show() override {}    // SetActive does
    void Hide() override;

    void OnSendButtonPressed();
    void DefaultMessageButtonPressed(const std::string& text);
    void OnChatTabSelected();
    void OnSpectatorsTabSelected();

    void OnUpdate(float seconds) override;
    void OnSafeAreaChanged(const engine::Rect& safeArea) override;
    void OnScreenResolutionChanged(int screenWidth, int screenHeight) override;
    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void Fill();
    void Animate(bool on);
    void SelectTab(bool isChat);
    bool DidTimePassSinceLastMessageSent();
    float SafeAreaEndWidth() const;    // what the safe area leaves free at the right, in interface units

    engine::Ref<engine::Rectangle> inputView, defaultMessageButtonsContainer, chatArea;
    engine::Ref<UiButton> chatTabButton, spectatorsTabButton, closeButton;
    engine::Ref<engine::Text> chatTabText, spectatorsTabText;
    engine::SpritePtr spriteTabLeft, spriteTabLeftSelected, spriteTabRight, spriteTabRightSelected;
    engine::Ref<engine::InputField> inputField;
    engine::Ref<engine::Text> hintText;    // in the field, while that is empty
    engine::Ref<ChatMessageAdapter> chatMessageAdapter;
    engine::Ref<SpectatorListAdapter> spectatorListAdapter;

    bool _isOn = false;
    bool _chatTabSelected = true;
    std::optional<std::int64_t> _lastMessageSentTimestamp;    // whole seconds of real time
    float _screenWidth = 0, _safeAreaMaxX = 0;                // pixels
    engine::OwnedTween _slide, _inputSlide, _buttonsSlide;
    engine::Subscriptions _defaultMessageButtons;
};

}    // namespace Tessaro
