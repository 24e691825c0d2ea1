/*
 * A section with a text field and a send button, which reports codes through the base's
 * OnCodeSubmitted instead of offering products.
 */
#pragma once
#include "engine/ui/input_field.h"
#include "shell/ui/UiButton.h"
#include "store/sections/StoreSectionView.h"

namespace Tessaro {

// A partner's coupon form.
class PartnerSectionView : public StoreSectionView {
public:
    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    // Switches the button alone; the text field is left as it is.
    void SetInteractable(bool interactable) override { sendButton->SetInteractable(interactable); }
    void OnSendPressed();

    engine::Ref<engine::InputField> inputField;
    engine::Ref<UiButton> sendButton;
    engine::Ref<engine::Image> bgImage;
    engine::SpritePtr optionalBg;    // its picture on a phone
};

}    // namespace Tessaro
