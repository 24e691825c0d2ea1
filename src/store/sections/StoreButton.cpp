/*
 * Fills a store button with a product and, during a campaign, shows the old amount along with the
 * new one. SetProduct stores the product, resets the campaign parts and calls SetupCampaignView if
 * the product has an amount from before the campaign. That method is virtual, so a subclass can
 * replace the rearranged layout with its own.
 */
#include "store/sections/StoreButton.h"

#include "engine/render/rich_text.h"
#include "shell/utils/TextIcons.h"

namespace Tessaro {
namespace {

void SetVerticalPosition(engine::Rectangle& rectangle, float y) {
    rectangle.SetAnchoredPosition({rectangle.AnchoredPosition().x, y});
}
void SetTopOffset(engine::Rectangle& rectangle, float offset) {
    rectangle.SetOffsetMax({rectangle.OffsetMax().x, offset});
}
void SetBottomOffset(engine::Rectangle& rectangle, float offset) {
    rectangle.SetOffsetMin({rectangle.OffsetMin().x, offset});
}

}    // namespace

const engine::EnumNames& NamesOf(StoreButton::StoreButtonType) {
    using enum StoreButton::StoreButtonType;
    // Built at the first call and kept, so the returned reference stays valid.
    static const auto names = engine::MakeEnumNames<StoreButton::StoreButtonType>(
        {{Regular, "Regular"}, {Advantageous, "Advantageous"}, {Popular, "Popular"}});
    return names;
}

void StoreButton::Describe(engine::Fields& fields) {
    PriceButton::Describe(fields);
    fields.Value("buttonType", buttonType, engine::Need::Optional);
    fields.Link("chipAmountText", chipAmountText);
    fields.Link("campaignChipAmountText", campaignChipAmountText);
    fields.Link("advantagePackImage", advantagePackImage, engine::Need::Optional);
    fields.Link("chipsImage", chipsImage);
    fields.Link("campaignRedLine", campaignRedLine);
}

void StoreButton::SetProduct(const std::shared_ptr<ProductItem>& product, ProductType productType) {
    _product = product;
    // WithIcon reads this, so it must be set before the amount is written below.
    _productType = productType;
    ShowPrice(*product);
    const std::string before = product->AmountBeforeCampaign();
    chipAmountText->SetText(WithIcon(before.empty() ? product->Amount() : before));
    // Hidden first, because the button may have shown a campaign product before.
    campaignChipAmountText->GetNode().SetActive(false);
    campaignRedLine->GetNode().SetActive(false);
    if (!before.empty()) SetupCampaignView(*product);
}

std::string StoreButton::WithIcon(const std::string& amount) const {
    const bool isDiamond = _productType == ProductType::Diamond;
    // The amount is made literal by itself, because the icon's tag has to remain markup.
    return engine::Literal(amount) + (isDiamond ? "<space=5>" + TextIcons::Tag(TextIcons::Diamond) : "");
}

// The old amount and the picture move down, to make room for the new amount.
void StoreButton::SetupCampaignView(const ProductItem& product) {
    constexpr float lineHeight = 40;
    constexpr float advantageTop = -100, advantageAmountPosition = -55;
    constexpr float pictureTop = -85, pictureBottom = 35, amountPosition = -45;

    campaignChipAmountText->SetText(engine::Literal(product.Amount()));
    campaignChipAmountText->GetNode().SetActive(true);
    campaignRedLine->GetNode().SetActive(true);
    engine::Rectangle& amount = chipAmountText->GetRectangle();
    amount.SetHeight(lineHeight);
    SetVerticalPosition(amount, advantagePackImage ? advantageAmountPosition : amountPosition);
    // With a pack image the amount sits at -55 and the image's top at -100, and the work ends
    // here. Without one the amount sits at -45, and the picture and price are adjusted below.
    if (advantagePackImage) return SetTopOffset(*advantagePackImage, advantageTop);
    SetTopOffset(*chipsImage, pictureTop);
    SetBottomOffset(*chipsImage, pictureBottom);
    priceText->GetRectangle().SetHeight(lineHeight);
}

void StoreButton::Test_SetupCampaignView() {
    if (!_product) return;
    if (_product->AmountBeforeCampaign().empty()) {
        // Interval has to be saved before it is overwritten: an AmountAsLong of 500 makes it 1000.
        // The product is shared, so its other holders see the change.
        _product->OldInterval = _product->Interval;
        _product->Interval = std::to_string(2 * _product->AmountAsLong());
    }
    SetupCampaignView(*_product);
}

}    // namespace Tessaro
