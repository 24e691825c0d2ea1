/*
 * Dresses a row of a player list by loyalty rank. UpdateLoyaltyType picks a background, a frame
 * and a text colour, and Show applies them together, so a row that is reused for another player
 * keeps nothing of its former look. SetBackground can also be called alone, and then leaves frame
 * and texts as they are.
 */
#include "shell/screens/CellBaseView.h"

#include "engine/scene/fields.h"
#include "shell/ui/UiButton.h"

namespace Tessaro {

void CellBaseView::UpdateLoyaltyType(int index, LoyaltyType loyaltyType, bool isVisible) {
    constexpr engine::Color black{0, 0, 0, 1};
    // A rank that is not visible falls through to the last case, which also serves other ranks.
    // There the index makes the stripes: row 3 gives 3 % 2 = 1 and is dark, row 4 gives 0 and is
    // light.
    if (isVisible && loyaltyType == LoyaltyType::Elite) Show(eliteBackground, loyaltyEliteFrame, black);
    else if (isVisible && loyaltyType == LoyaltyType::Vip) Show(vipBackground, loyaltyVipFrame, black);
    else Show(index % 2 ? defaultBackgroundDark : defaultBackgroundLight, loyaltyPlusFrame, DefaultTextColor);
}

void CellBaseView::Show(const engine::SpritePtr& backgroundSprite, const engine::SpritePtr& frame,
                        engine::Color textColor) {
    SetBackground(backgroundSprite);
    frameImage->SetSprite(frame);
    chipText->SetColor(textColor);
    levelText->SetColor(textColor);
}

void CellBaseView::SetBackground(const engine::SpritePtr& sprite) {
    // A background whose node also has a UiButton is changed through that button, with the same
    // sprite in its three places, so the row's look doesn't vary between them.
    if (auto* button = background->GetNode().Get<UiButton>()) button->ChangeSprites(sprite, sprite, sprite);
    else background->SetSprite(sprite);
}

void CellBaseView::Describe(engine::Fields& fields) {
    fields.Value("loyaltyPlusFrame", loyaltyPlusFrame);
    fields.Value("loyaltyEliteFrame", loyaltyEliteFrame);
    fields.Value("loyaltyVipFrame", loyaltyVipFrame);
    fields.Value("defaultBackgroundDark", defaultBackgroundDark);
    fields.Value("defaultBackgroundLight", defaultBackgroundLight);
    fields.Value("eliteBackground", eliteBackground);
    fields.Value("vipBackground", vipBackground);
    fields.Link("background", background);
    fields.Link("frameImage", frameImage);
    fields.Link("chipText", chipText);
    fields.Link("levelText", levelText);
}

}    // namespace Tessaro
