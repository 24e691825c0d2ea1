#include "shell/screens/BasicPopupView.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace Tessaro {

void BasicPopupView::SetMessage(const std::string& message, const std::optional<std::string>& title) {
    if (title) {
        titleLabel->SetText(*title);
        titleLabel->GetNode().SetActive(true);
        frame->SetSprite(frameWithTitle);
    }
    messageLabel->SetText(message);
}

BasicPopupView::PopupButtonTypeSpriteRef BasicPopupView::LookOf(PopupButtonType type) const {
    const auto found = std::ranges::find(spriteReferences, type, &PopupButtonTypeSpriteRef::type);
    if (found != spriteReferences.end()) return *found;
    PopupButtonTypeSpriteRef plain;
    plain.type = type;
    return plain;
}

void BasicPopupView::Button::Show(const PopupButtonTypeSpriteRef& look, const std::string& caption) const {
    button->GetNode().SetActive(true);
    button->SetSprites(look.defaultSprite, look.pressedSprite);
    image->SetSprite(look.defaultSprite);
    text->GetNode().SetActive(!caption.empty());
    text->SetText(caption);
    text->SetColor(look.color);
    text->SetShadow(look.shadow);
    const bool hasIcon = look.type == PopupButtonType::Close || look.type == PopupButtonType::Check;
    icon->GetNode().SetActive(hasIcon);
    if (!hasIcon) return;
    icon->SetSprite(look.iconSprite);
    icon->SetColor(look.color);
    icon->TakeNaturalSize();
}

void BasicPopupView::SetCanShowBackground(bool canShow) {
    background->SetColor(canShow ? initialBackgroundColor : background->GetColor().WithAlpha(0));
}

void BasicPopupView::Show() {
    GetNode().MoveLast();
    BaseView::Show();
}

void BasicPopupView::OnLeftButtonPressed() {
    if (_basicPopupListener) _basicPopupListener->OnLeftButtonPressed();
}

void BasicPopupView::OnRightButtonPressed() {
    if (_basicPopupListener) _basicPopupListener->OnRightButtonPressed();
}

void BasicPopupView::PopupButtonTypeSpriteRef::Describe(engine::Fields& fields) {
    fields.Value("type", type);
    fields.Value("defaultSprite", defaultSprite);
    fields.Value("pressedSprite", pressedSprite);
    fields.Value("iconSprite", iconSprite, engine::Need::Optional);
    fields.Value("color", color);
    fields.Value("shadow", shadow);
}

void BasicPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Records("spriteReferences", spriteReferences);
    fields.Link("titleLabel", titleLabel);
    fields.Link("frame", frame);
    fields.Value("frameWithTitle", frameWithTitle);
    fields.Link("messageLabel", messageLabel);
    fields.Link("leftButton", left.button);
    fields.Link("rightButton", right.button);
    fields.Link("leftButtonImage", left.image);
    fields.Link("rightButtonImage", right.image);
    fields.Link("leftButtonText", left.text);
    fields.Link("rightButtonText", right.text);
    fields.Link("leftButtonIcon", left.icon);
    fields.Link("rightButtonIcon", right.icon);
    fields.Link("background", background);
    fields.Value("initialBackgroundColor", initialBackgroundColor);
    fields.Operation("OnLeftButtonPressed", this, &BasicPopupView::OnLeftButtonPressed);
    fields.Operation("OnRightButtonPressed", this, &BasicPopupView::OnRightButtonPressed);
}

}  // namespace Tessaro
