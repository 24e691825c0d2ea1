#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"
#include "store/models/PostPurchaseData.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

// All that can be bought, and what the player is buying.
class ProductsData : public IClearable {
public:
    using Products = std::vector<std::shared_ptr<ProductItem>>;
    using StoreItems = std::vector<std::shared_ptr<Vantor::Payments::IAP::PurchasableItem>>;

    struct Match {
        std::shared_ptr<ProductItem> Item;
        PostPurchaseData::PurchaseCurrency Type = PostPurchaseData::PurchaseCurrency::None;
    };

    engine::Event<> FilledProductAction;
    engine::Event<> OnMobileProductsReady;    // the store has told its prices

    Products Diamonds;
    Products OptimizationProducts;    // chips that experiments offer
    Products WheelProducts;           // spins of the wheel
    std::shared_ptr<ProductItem> LastSoldChipInStore;
    std::shared_ptr<ProductItem> SelectedProductItem;
    PostPurchaseData::PurchaseCurrency SelectedProductType = PostPurchaseData::PurchaseCurrency::None;
    bool IsMobileProductsReady = false;

    const Products& Chips() const { return _chips; }
    void Clear() override;    // the next player has a catalogue of his own
    void SetChips(Products chips);
    void AddProducts(const Products& products) { _chips.insert(_chips.end(), products.begin(), products.end()); }
    void RemoveTapjoyOffers();    // from the chips and the diamonds
    bool Filled() const { return !_chips.empty(); }
    Match Find(const std::string& productId) const;           // empty for an unknown one
    void SetSelectedProduct(const std::string& productId);    // none for an unknown one
    void UpdateProductsPrices(const StoreItems& storeItems);
    bool IsAvailableForPurchase() const { return IsMobileProductsReady; }
    void OnFilledProducts() { FilledProductAction.Raise(); }
    void OnEditorProductsReady() { OnMobileProductsReady.Raise(); }

private:
    Products _chips;
};

}    // namespace Tessaro
