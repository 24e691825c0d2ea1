#include "shell/ui/UiTabButton.h"

namespace Tessaro {

void UiTabButton::Describe(engine::Fields& fields) {
    UiButton::Describe(fields);
    fields.Value("activeSprite", _active.sprite);
    fields.Value("inactiveSprite", _inactive.sprite);
    fields.Link("text", text, engine::Need::Optional);
    fields.Value("setAsLastSiblingWhenActive", setAsLastSiblingWhenActive, engine::Need::Optional);
    fields.Value("dynamicRect", dynamicRect, engine::Need::Optional);
    fields.Value("activeRect", _active.rect, engine::Need::Optional);
    fields.Value("inactiveRect", _inactive.rect, engine::Need::Optional);
    fields.Value("dynamicHeight", dynamicHeight, engine::Need::Optional);
    fields.Value("activeHeight", _active.height, engine::Need::Optional);
    fields.Value("inactiveHeight", _inactive.height, engine::Need::Optional);
    fields.Value("dynamicTextColor", dynamicTextColor, engine::Need::Optional);
    fields.Value("activeStateTextColor", _active.textColor, engine::Need::Optional);
    fields.Value("inactiveStateTextColor", _inactive.textColor, engine::Need::Optional);
}

void UiTabButton::SetTabActive(bool active) {
    _isTabActive = active;
    SetInteractable(active);
}

void UiTabButton::SetSelected(bool selected) {
    if (!_isTabActive) return;
    if (selected) Select();
    else Deselect();
}

void UiTabButton::Select() {
    SetInteractable(false);
    Show(_active);
    if (setAsLastSiblingWhenActive) GetNode().MoveLast();
}

void UiTabButton::Deselect() {
    SetInteractable(true);
    Show(_inactive);
    if (setAsLastSiblingWhenActive) GetNode().MoveFirst();
}

void UiTabButton::Show(const State& state) {
    SetSprite(state.sprite);
    SetSprites(state.sprite, state.sprite);
    auto& rectangle = engine::Rectangle::Of(GetNode());
    if (dynamicRect) {
        rectangle.SetAnchoredPosition(state.rect.Position());
        rectangle.SetSize(state.rect.Size());
    } else if (dynamicHeight) rectangle.SetHeight(state.height);
    if (dynamicTextColor && text) text->SetColor(state.textColor);
}

}    // namespace Tessaro
