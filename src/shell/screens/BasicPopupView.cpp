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
    const float height = messageLabel->FitHeight();
    engine::Rectangle::Of(messageWindow->GetNode()).SetHeight(std::min(height, maxMessageHeight));
    messageWindow->SetVertical(height > maxMessageHeight);
}

BasicPopupView::PopupButtonTypeSpriteRef BasicPopupView::LookOf(PopupButtonType type) const {
    const auto found = std::ranges::find(spriteReferences, type, &PopupButtonTypeSpriteRef::type);
    if (found != spriteReferences.end()) return *found;
    PopupButtonTypeSpriteRef plain;
    plain.type = type;
    return plain;
}

void BasicPopupView::ShowButton(const Button& parts, PopupButtonType type, const std::string& caption) const {
    const auto& [button, image, icon, text] = parts;
    const PopupButtonTypeSpriteRef look = LookOf(type);
    SetButtonShown(parts, true);
    button->SetSprites(look.defaultSprite, look.pressedSprite);
    image->SetSprite(look.defaultSprite);
    text->GetNode().SetActive(!caption.empty());
    text->SetText(caption);
    text->SetColor(look.color);
    text->SetShadow(look.shadow);
    const bool isTooLong = text->ContentSize().x > maxCaptionWidth;    // the server sends some of them
    text->SetAutomaticSize(isTooLong);
    if (isTooLong) text->GetRectangle().SetWidth(maxCaptionWidth);
    else text->GetRectangle().FitToContents();
    const bool hasIcon = look.type == PopupButtonType::Close || look.type == PopupButtonType::Check;
    icon->GetNode().SetActive(hasIcon);
    if (!hasIcon) return;
    icon->SetSprite(look.iconSprite);
    icon->SetColor(look.color);
    icon->TakeNaturalSize();
}

void BasicPopupView::GreyButtons() {
    for (const Button* parts : {&left, &right}) {
        parts->button->CloseInteraction();
        parts->icon->SetColor(greyIconColor);
    }
}

void BasicPopupView::SetButtonShown(const Button& parts, bool shown) const {
    parts.button->GetNode().SetActive(shown);
    engine::Node& row = *parts.button->GetNode().Parent();    // empty, it would still take a gap
    row.SetActive(left.button->GetNode().IsActive() || right.button->GetNode().IsActive());
}

void BasicPopupView::SetCanShowBackground(bool canShow) {
    background->SetColor(canShow ? initialBackgroundColor : background->GetColor().WithAlpha(0));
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
    fields.Link("messageWindow", messageWindow);
    fields.Value("maxMessageHeight", maxMessageHeight);
    fields.Value("maxCaptionWidth", maxCaptionWidth);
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
    fields.Value("greyIconColor", greyIconColor);
    fields.Operation("OnLeftButtonPressed", _listener, &IBasicPopupListener::OnLeftButtonPressed);
    fields.Operation("OnRightButtonPressed", _listener, &IBasicPopupListener::OnRightButtonPressed);
}

}    // namespace Tessaro
