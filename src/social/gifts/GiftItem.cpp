#include "social/gifts/GiftItem.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"
#include "social/models/CatalogueTexts.h"

namespace Tessaro {

void GiftItem::Describe(engine::Fields& fields) {
    fields.Link("title", title);
    fields.Link("price", price);
    fields.Link("icon", icon);
    fields.Link("button", button);
    fields.Link("group", group);
    fields.Operation("OnPressed", this, &GiftItem::OnPressed);
}

void GiftItem::SetGift(const engine::SpritePtr& sprite, const Gift& gift, const GiftConditions& conditions) {
    _currentGift = gift;
    icon->SetSprite(sprite);
    icon->GetNode().SetActive(sprite != nullptr);
    Refresh(conditions);
}

void GiftItem::Refresh(const GiftConditions& conditions) {
    constexpr float disabledOpacity = 0.7f;
    if (!_currentGift) return;
    title->SetText(TitleOf(*_currentGift));
    price->SetText(Util::ChipFormat(_currentGift->Price));
    const bool isAllowed = conditions.Allow(*_currentGift);
    button->SetInteractable(isAllowed);
    group->SetOpacity(isAllowed ? 1 : disabledOpacity);
}

void GiftItem::OnPressed() {
    if (_currentGift && _section) _section->OnGiftClicked(_currentGift->Id);
}

}    // namespace Tessaro
