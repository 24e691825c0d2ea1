/*
 * Shows one product in a cell and passes a press on to the handler given with it. SetProduct
 * stores the product, section and handler together, and OnPurchaseClicked later reports from that
 * stored state. Clear undoes this before the cell is reused. The same class serves the offer
 * wall's cell, which lacks the campaign parts and the light.
 */
#include "store/screen/StoreGridCellView.h"

#include <cmath>
#include <utility>

#include "engine/base/number_text.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void StoreGridCellView::Describe(engine::Fields& fields) {
    fields.Link("amountText", amountText);
    fields.Link("campaignAmountText", campaignAmountText, engine::Need::Optional);
    fields.Link("discountAmountText", discountAmountText, engine::Need::Optional);
    fields.Link("priceText", priceText);
    fields.Link("icon", icon);
    fields.Link("button", button);
    fields.Link("light", light, engine::Need::Optional);
    fields.Link("campaignParent", campaignParent, engine::Need::Optional);
    fields.Link("discountParent", discountParent, engine::Need::Optional);
    fields.Value("chipsIcon", chipsIcon);
    fields.Value("diamondsIcon", diamondsIcon);
    fields.Links("chipsOnly", chipsOnly);
    fields.Links("diamondsOnly", diamondsOnly);
    fields.Operation("OnPurchaseClicked", this, &StoreGridCellView::OnPurchaseClicked);
}

void StoreGridCellView::SetProduct(const std::shared_ptr<ProductItem>& product, std::size_t position,
                                   const StoreContentModel& page, PurchaseHandler onPurchase) {
    constexpr float tooSmallOpacity = 0.6f;
    // False for a first fill and after Clear, when there is no earlier product. Only a product
    // replaced in place makes the button give the user time to look.
    const bool hasChanged = _product && _product != product;
    _product = product;
    _section = page.Section;
    _onPurchase = std::move(onPurchase);

    // The limit itself is allowed: with a minimum of 1000, a package of 999 is dimmed and disabled
    // and one of 1000 is not. The offer wall's entry ignores the limit.
    const bool canBeChosen = product->IsTapjoyOffer || product->AmountAsLong() >= page.MinAmountFilter;
    button->SetInteractable(canBeChosen);
    icon->SetAlpha(canBeChosen ? 1 : tooSmallOpacity);
    amountText->SetAlpha(canBeChosen ? 1 : tooSmallOpacity);
    amountText->SetText(product->Amount());
    priceText->SetText(product->Price());
    ShowSection(position);
    // Stands for all the campaign parts: ShowCampaign uses the discount node and both texts
    // unchecked, so a cell with campaignParent needs them too.
    if (campaignParent) ShowCampaign();
    if (hasChanged) button->GiveTimeToLook();
}

void StoreGridCellView::ShowSection(std::size_t position) {
    const bool isDiamonds = _section == EStoreSection::Diamonds;
    for (const auto& node : chipsOnly) node->SetActive(!isDiamonds);
    for (const auto& node : diamondsOnly) node->SetActive(isDiamonds);
    // Throws when the list has no picture at this position, so both lists must cover each position
    // the grid passes in.
    icon->SetSprite((isDiamonds ? diamondsIcon : chipsIcon).at(position));
    icon->GetNode().SetActive(true);
}

void StoreGridCellView::ShowCampaign() {
    const bool hasCampaign = !_product->AmountBeforeCampaign().empty();
    // A discount needs an amount before the campaign and must be at least one percent, so 0.9
    // shows no label.
    const bool hasDiscount = hasCampaign && _product->Discount() >= 1;
    campaignParent->SetActive(hasCampaign);
    discountParent->SetActive(hasDiscount);
    if (hasCampaign) campaignAmountText->SetText(_product->AmountBeforeCampaign());
    if (hasDiscount)
        discountAmountText->SetText(Util::Localized("percentage", engine::RoundToEven(_product->Discount())));
}

// Dropping the handler and disabling the button keep an empty cell from reporting a purchase. The
// campaign parts are checked first, as they may be absent.
void StoreGridCellView::Clear() {
    _section = EStoreSection::None;
    _product.reset();
    _onPurchase = nullptr;
    button->SetInteractable(false);
    icon->GetNode().SetActive(false);
    if (discountParent) discountParent->SetActive(false);
    if (campaignParent) campaignParent->SetActive(false);
    amountText->SetText({});
    priceText->SetText({});
}

void StoreGridCellView::OnUpdate(float seconds) {
    constexpr float degreesPerSecond = 45, fullTurn = 360;
    // Wraps the angle so it stays small however long the store is open: 359 degrees plus 0.1
    // seconds of turning gives 363.5, stored as 3.5.
    _lightAngle = std::fmod(_lightAngle + degreesPerSecond * seconds, fullTurn);
    if (light) light->SetLocalAngles({0, 0, _lightAngle});
}

void StoreGridCellView::OnPurchaseClicked() {
    const auto product = _product;    // the handler may clear this cell
    // The handler is copied too, since replacing _onPurchase during the call would destroy the
    // function that is running.
    if (const auto onPurchase = _onPurchase) onPurchase(_section, product);
}

}    // namespace Tessaro
