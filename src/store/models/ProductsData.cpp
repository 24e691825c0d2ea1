#include "store/models/ProductsData.h"

#include "engine/base/format.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

void ProductsData::Clear() {
    for (Products* products : {&_chips, &Diamonds, &OptimizationProducts, &WheelProducts}) products->clear();
    LastSoldChipInStore = nullptr;
    SetSelectedProduct("");
}

void ProductsData::SetChips(Products chips) {
    _chips = std::move(chips);
    if (Filled()) FilledProductAction.Raise();
}

void ProductsData::RemoveTapjoyOffers() {
    for (Products* products : {&_chips, &Diamonds})
        std::erase_if(*products, [](const auto& product) { return product->IsTapjoyOffer; });
}

ProductsData::Match ProductsData::Find(const std::string& productId) const {
    using enum PostPurchaseData::PurchaseCurrency;
    if (productId.empty()) return {};
    // An id that stands in two lists is taken from the first of these.
    const std::pair<const Products*, PostPurchaseData::PurchaseCurrency> lists[] = {
        {&WheelProducts, Wheel}, {&Diamonds, Diamond}, {&OptimizationProducts, Chip}, {&_chips, Chip}};
    for (const auto& [products, type] : lists)
        for (const auto& product : *products)
            if (product->ProductId == productId) return {product, type};
    return {};
}

void ProductsData::SetSelectedProduct(const std::string& productId) {
    const Match match = Find(productId);
    SelectedProductItem = match.Item;
    SelectedProductType = match.Type;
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
    Logger::Info("store: OnCatalogUpdated all: \n{0}", linked);
    IsMobileProductsReady = true;
    OnMobileProductsReady.Raise();
}

}    // namespace Tessaro
