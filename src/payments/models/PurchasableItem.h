#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/decimal.h"
#include "payments/models/CatalogProduct.h"
#include "payments/models/StoreProduct.h"

namespace Vantor::Payments::IAP {

// A product as the game sees it: a row of the catalogue with the store's name and price, or with a price in US dollars
// until the store has told them.
struct PurchasableItem {
    PurchasableItem() = default;
    explicit PurchasableItem(std::string productId) : ProductId(std::move(productId)) {}
    explicit PurchasableItem(const CatalogProduct& row, const std::optional<Impl::StoreProduct>& storeProduct = {});

    std::string ProductCode;
    int GameSkuId = 0;
    std::optional<std::string> Name, Description;
    std::string DisplayPrice;    // as the store writes it
    engine::Decimal PriceAmount;
    std::string Currency;
    std::string ProductId;    // the id in the phone's store
    std::optional<std::string> Type, Category;
    int Priority = 0;
    std::optional<std::vector<std::string>> Tags;
    engine::ValueMap Metadata;
    std::map<std::string, std::int64_t> Adjustments;
    bool Subscription = false;
    std::optional<IAP::BillingPeriod> BillingPeriod;
    std::optional<Impl::StoreProduct> StoreInfo;
    std::optional<CatalogProduct> CatalogInfo;

    // Null without a product code or id. Throws for an unknown billing period.
    static std::shared_ptr<PurchasableItem> FromDictionary(const engine::ValueMap& map);
    engine::ValueMap ToDictionary() const;

    const std::string& Id() const { return ProductCode; }
    bool Validate() const { return !ProductCode.empty() && !ProductId.empty(); }
    std::string ToString() const;
    bool operator==(const PurchasableItem& other) const;    // ignores Description, Category, StoreInfo and CatalogInfo
};

using PurchasableItemList = std::vector<std::shared_ptr<PurchasableItem>>;

}    // namespace Vantor::Payments::IAP
