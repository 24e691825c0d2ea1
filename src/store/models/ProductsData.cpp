#include "store/models/ProductsData.h"

#include "engine/base/format.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

void ProductsData::SetChips(Products chips) {
    _chips = std::move(chips);
    if (Filled()) FilledProductAction.Raise();
}

void ProductsData::RemoveTapjoyOffers() {
    for (Products* products : {&_chips, &Diamonds})
        std::erase_if(*products, [](const auto& product) { return product->IsTapjoyOffer; });
}

void ProductsData::SetSelectedProduct(const std::string& productId) {
    using enum PostPurchaseData::PurchaseCurrency;
    SelectedProductItem.reset();
    SelectedProductType = None;
    if (productId.empty()) return;
    const std::pair<const Products*, PostPurchaseData::PurchaseCurrency> lists[] = {
        {&_chips, Chip}, {&OptimizationProducts, Chip}, {&Diamonds, Diamond}, {&WheelProducts, Wheel}};
    for (const auto& [products, type] : lists)    // a later list wins
        for (const auto& product : *products)
            if (product->ProductId == productId) {
                SelectedProductItem = product;
                SelectedProductType = type;
                break;
            }
}

void ProductsData::UpdateProductsPrices(const StoreItems& storeItems) {
    std::string linked;
    for (const auto& storeItem : storeItems)
        for (const Products* products : {&_chips, &Diamonds, &WheelProducts})
            for (const auto& product : *products)
                if (product->ProductId == storeItem->ProductId) {
                    product->PurchasableItem = storeItem;
                    linked += engine::Format(
                        "item.id: {0}, storeProduct.ProductId: {1}, priceAmount: {2}, displayAmount: {3}\n",
                        product->ProductId, storeItem->ProductId, storeItem->PriceAmount, storeItem->DisplayPrice);
                }
    Logger::Info("{0}", "store: OnCatalogUpdated all: \n" + linked);
    IsMobileProductsReady = true;
    OnMobileProductsReady.Raise();
}

}    // namespace Tessaro
