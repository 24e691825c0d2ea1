#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/decimal.h"
#include "engine/base/value.h"
#include "engine/json/json.h"
#include "payments/models/PurchasableItem.h"

namespace Tessaro {

struct ProductPrice {
    std::string USD, TRY, EUR;    // "12.99"
    void Describe(engine::JsonFields& fields);
};

// A product of the game backend. Until the store's price is known it shows the backend's, in lira if possible.
struct ProductItem {
    std::string ProductId, Title, Description, Image;
    std::string Interval, OldInterval;    // chips or diamonds, now and before the campaign
    engine::Value Campaign;
    std::optional<ProductPrice> Prices;
    std::string Url;
    std::string DiscountText;

    // The store's code sets these.
    std::shared_ptr<Vantor::Payments::IAP::PurchasableItem> PurchasableItem;
    bool IsTapjoyOffer = false;    // opens an offer wall instead of a purchase
    bool IsStoreProduct = false;

    void Describe(engine::JsonFields& fields);

    std::int64_t AmountAsLong() const;
    std::string Amount() const;                  // empty when it isn't known
    std::string AmountBeforeCampaign() const;    // empty when it isn't known
    float Discount() const;                      // in percent
    bool HasDiscount() const;                    // one that can be shown, with the old price
    int GetDiscountOrAdvantagePercentage() const;
    std::string Price() const;    // "..." when it isn't known, as in the other price texts
    engine::Decimal PriceAmount() const;
    std::string Currency() const;
    std::string PriceTaxonomy() const;    // "12.99:TRY"
    std::string PriceTaxonomyForAppsflyer() const;
    std::string OldPrice() const;    // before the discount
    std::string ToString() const;

private:
    struct WebPrice {
        std::string Text, Currency;
    };
    bool IsStorePriceKnown() const { return PurchasableItem && !PurchasableItem->PriceAmount.IsZero(); }
    std::optional<WebPrice> FirstWebPrice() const;
    std::string GetOldPriceAsString(const engine::Decimal& price) const;
};

}    // namespace Tessaro
