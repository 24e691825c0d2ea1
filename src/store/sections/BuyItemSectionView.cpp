/*
 * Fills a row of buttons with products and passes their clicks to the section's
 * OnBuyItemButtonClick. Buttons that can be animated hop when filled, and MakeIdleAnimation picks
 * one button at random to hop again.
 */
#include "store/sections/BuyItemSectionView.h"

#include <algorithm>

#include "engine/base/random.h"
#include "store/sections/AnimatedStoreButton.h"

namespace Tessaro {

void BuyItemSectionView::Describe(engine::Fields& fields) {
    StoreSectionView::Describe(fields);
    fields.Links("buttons", buttons);
}

void BuyItemSectionView::SetProducts(const ProductsData::Products& products, std::int64_t minimumAmount,
                                     ProductType productType) {
    constexpr float delayPerButton = 0.1f;
    _clicks.resize(buttons.size());
    // Pairs by index up to the shorter list: three products and five buttons fill buttons 0 to 2.
    for (std::size_t index = 0; index < std::min(products.size(), buttons.size()); ++index) {
        const auto& product = products[index];
        StoreButton& button = *buttons[index];
        button.SetInteractable(product->AmountAsLong() >= minimumAmount);
        button.SetProduct(product, productType);
        // The handler is looked up at the click, so it may be assigned after the products.
        _clicks[index] = button.AddOnClickListener([this, product] {
            if (OnBuyItemButtonClick) OnBuyItemButtonClick(product);
        });
        // Delays of 0, 0.1, 0.2 seconds and so on send the hop along the row.
        Animate(index, delayPerButton * static_cast<float>(index));
    }
}

void BuyItemSectionView::MakeIdleAnimation() {
    if (!buttons.empty()) Animate(engine::random.Index(static_cast<int>(buttons.size())), 0);
}

void BuyItemSectionView::Animate(std::size_t index, float delay) const {
    if (const auto button = buttons[index].As<AnimatedStoreButton>()) button->IdleAnimate(delay);
}

void BuyItemSectionView::SetInteractable(bool interactable) {
    for (const auto& button : buttons) button->SetInteractable(interactable);
}

}    // namespace Tessaro
