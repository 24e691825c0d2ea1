/*
 * Animates the change from a product's old amount to its campaign amount, and lets the picture
 * hop. SetupCampaignView draws the line and shrinks the old amount; the end of that sequence calls
 * ShowCampaignAmount, which brings in the new one with a bounce. IdleAnimate is independent of
 * both and moves just the picture.
 */
#include "store/sections/AnimatedStoreButton.h"

namespace Tessaro {

static constexpr float CampaignAnimationTime = 1;

void AnimatedStoreButton::SetupCampaignView(const ProductItem& product) {
    constexpr float oldAmountScale = 0.75f, oldAmountPosition = -30;
    const engine::Color oldAmountColor(174 / 255.f, 1, 1, 1);
    engine::Node &line = campaignRedLine->GetNode(), &amount = chipAmountText->GetNode();
    line.SetActive(true);
    // Emptied first, so that the line grows from nothing.
    campaignRedLine->SetFill(0);
    // Join runs the four changes together, so the new amount follows after one second. Its text is
    // captured by value, since the product reference may not last that long.
    _campaign = engine::Sequence()
                    .Append(engine::FillTo(line, 1, CampaignAnimationTime))
                    .Join(engine::ColorTo(amount, oldAmountColor, CampaignAnimationTime))
                    .Join(engine::ScaleTo(amount, {oldAmountScale, oldAmountScale, 1}, CampaignAnimationTime))
                    .Join(engine::MoveAnchored(amount, &engine::Vec2::y, oldAmountPosition, CampaignAnimationTime))
                    .OnDone([this, text = WithIcon(product.Amount())] { ShowCampaignAmount(text); })
                    .Start();
}

void AnimatedStoreButton::ShowCampaignAmount(const std::string& amount) {
    constexpr float position = 10, scale = 1.1f;
    engine::Node& node = campaignChipAmountText->GetNode();
    campaignChipAmountText->SetText(amount);
    node.SetActive(true);
    engine::Rectangle& rectangle = campaignChipAmountText->GetRectangle();
    rectangle.SetAnchoredPosition({rectangle.AnchoredPosition().x, position});
    _campaignAmount =
        engine::ScaleTo(node, {scale, scale, 1}, CampaignAnimationTime).With(engine::Easing::OutBounce).Start();
}

void AnimatedStoreButton::IdleAnimate(float delay) {
    constexpr float step = 0.25f, hop = 50;
    engine::Node& picture = chipsImage->GetNode();
    // Two steps carry the picture up to 50 and back to 0, two more settle its shape: four times
    // 0.25 makes one second after the delay.
    _idle = engine::Sequence()
                .Pause(delay)
                .Append(engine::ScaleTo(picture, {0.85f, 1.15f, 0}, step))
                .Join(engine::MoveAnchored(picture, &engine::Vec2::y, hop, step))
                .Append(engine::ScaleTo(picture, {1.15f, 0.85f, 0}, step))
                .Join(engine::MoveAnchored(picture, &engine::Vec2::y, 0, step))
                .Append(engine::ScaleTo(picture, {0.9f, 1.1f, 0}, step))
                .Append(engine::ScaleTo(picture, {1, 1, 1}, step))
                .Start();
}

}    // namespace Tessaro
