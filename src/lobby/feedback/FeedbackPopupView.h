#pragma once
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "lobby/feedback/IFeedbackView.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

class UiButton;

class FeedbackPopupView : public BaseView, public IFeedbackView {
public:
    void SetContent(const std::string& userMail) override;
    void Describe(engine::Fields& fields) override;

private:
    void OnInputChanged();
    void OnSendPressed();
    void SetSendable(bool isSendable);

    engine::Ref<engine::InputField> emailInput, messageInput;
    engine::Ref<engine::Image> emailBackground;
    engine::SpritePtr typedEmailSprite, knownEmailSprite;
    engine::Ref<UiButton> sendButton;    // tints sendLabel, but not sendIcon
    engine::Ref<engine::Text> sendLabel;
    engine::Ref<engine::Image> sendIcon;
};

}    // namespace Tessaro
