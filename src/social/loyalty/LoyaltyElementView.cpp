#include "social/loyalty/LoyaltyElementView.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(LoyaltyType) {
    static const auto names = engine::MakeEnumNames<LoyaltyType>(
        {{LoyaltyType::Plus, "Plus"}, {LoyaltyType::Elite, "Elite"}, {LoyaltyType::Vip, "Vip"}});
    return names;
}

void LoyaltyElementView::Look::Describe(engine::Fields& fields) {
    fields.Value("type", type);
    fields.Value("sprite", sprite);
}

void LoyaltyElementView::Describe(engine::Fields& fields) {
    fields.Records("normalSprites", normalSprites, engine::Need::Optional);
    fields.Records("pressedSprites", pressedSprites, engine::Need::Optional);
}

engine::Image* LoyaltyElementView::Image() const { return GetNode().GetInChildren<engine::Image>(); }
ButtonBase* LoyaltyElementView::ButtonBase() const { return GetNode().Get<Tessaro::ButtonBase>(); }

engine::SpritePtr LoyaltyElementView::Find(const std::vector<Look>& looks, Tessaro::LoyaltyType type) {
    const auto found = std::ranges::find(looks, type, &Look::type);
    return found == looks.end() ? nullptr : found->sprite;
}

void LoyaltyElementView::SetLoyaltyType(Tessaro::LoyaltyType type, bool visible) {
    using enum Tessaro::LoyaltyType;
    SetBackgroundSprites(visible && (type == Elite || type == Vip) ? type : Plus);
    _loyaltyType = type;
}

void LoyaltyElementView::SetBackgroundSprites(Tessaro::LoyaltyType type) {
    const engine::SpritePtr normal = Find(normalSprites, type), pressed = Find(pressedSprites, type);
    if (auto* button = ButtonBase()) return button->ChangeSprites(normal, pressed ? pressed : normal, normal);
    if (auto* image = Image()) {
        image->SetSprite(normal);
        image->SetVisible(normal != nullptr);
    }
}

}    // namespace Tessaro
