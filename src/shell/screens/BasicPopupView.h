/*
 * Shows a message popup: a title if there is one, a message, and a button on the left, the right
 * or both sides. The calls for the two sides differ only in which Button they pass on, so a change
 * in the private helpers reaches both. The calls written out here go straight to the linked
 * components, with no check for null, so the links must be set before the view is used.
 */
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "shell/screens/IBasicPopupView.h"
#include "shell/ui/UiButton.h"

namespace Tessaro {

class BasicPopupView : public BaseView, public IBasicPopupView {
public:
    // How a button of each type looks.
    struct PopupButtonTypeSpriteRef {
        // Stands until a described value replaces it, so an entry without a type counts as Close.
        PopupButtonType type = PopupButtonType::Close;
        engine::SpritePtr defaultSprite, pressedSprite, iconSprite;
        engine::Color color, shadow;    // of the caption
        void Describe(engine::Fields& fields);
    };

    void SetMessageRich(bool isRich) override { messageLabel->SetRich(isRich); }
    void SetMessage(const std::string& message, const std::optional<std::string>& title) override;
    void AddLeftButton(PopupButtonType type, const std::string& text) override { ShowButton(left, type, text); }
    void AddRightButton(PopupButtonType type, const std::string& text) override { ShowButton(right, type, text); }
    void GreyButtons() override;
    // Hides the parts and keeps them, so AddLeftButton can fill the same ones again later.
    void RemoveLeftButton() override { SetButtonShown(left, false); }
    void RemoveRightButton() override { SetButtonShown(right, false); }
    // The flag is turned round: true makes the background not hittable, so it no longer catches
    // presses; false makes it catch them.
    void SetCanClickForeground(bool canClick) override { background->SetHittable(!canClick); }
    void SetCanShowBackground(bool canShow) override;
    void Describe(engine::Fields& fields) override;

private:
    // The parts of one side, bundled so that one helper serves both. They are references, so a
    // const helper can still change what they show.
    struct Button {
        engine::Ref<UiButton> button;
        engine::Ref<engine::Image> image, icon;
        engine::Ref<engine::Text> text;
    };
    PopupButtonTypeSpriteRef LookOf(PopupButtonType type) const;
    void ShowButton(const Button& parts, PopupButtonType type, const std::string& caption) const;
    void SetButtonShown(const Button& parts, bool shown) const;

    std::vector<PopupButtonTypeSpriteRef> spriteReferences;
    engine::Ref<engine::Text> titleLabel, messageLabel;
    engine::Ref<engine::ScrollArea> messageWindow;
    float maxMessageHeight = 0, maxCaptionWidth = 0;    // beyond these a message scrolls, and a caption shrinks
    engine::Ref<engine::Image> frame;
    engine::SpritePtr frameWithTitle;
    Button left, right;
    engine::Ref<engine::Image> background;
    engine::Color initialBackgroundColor, greyIconColor;
};

}    // namespace Tessaro
