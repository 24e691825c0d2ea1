#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/ui/UiTabButton.h"

namespace Tessaro {

// A tile of the profile's grid, tab or plain button, whose icon and caption wear its state.
class ProfileActionButton : public UiTabButton {
public:
    void SetFace(const engine::SpritePtr& sprite, const std::string& captionKey);
    void Select() override;
    void Describe(engine::Fields& fields) override;

protected:
    void OnInteractChanged(bool interactable) override;

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Text> caption;
    engine::Color enabledColor, disabledColor, selectedIconColor, selectedCaptionColor;
};

}    // namespace Tessaro
