/*
 * Turns the raw texts of a backend product into amounts, discounts and prices for display and
 * tracking. Price, currency and old price share one rule: a store price that isn't zero wins,
 * otherwise FirstWebPrice picks one from the backend. As each method asks anew, the results change
 * once the store's item is set. Amounts come from Interval and OldInterval, which stay texts until
 * they are needed, so unreadable ones show up here and not while the JSON is read.
 */
#include "web_api/models/ProductItem.h"

#include <cmath>

#include "engine/base/console.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"

namespace Tessaro {
namespace {

// Keeps "unreadable" apart from a real 0, which the callers treat differently.
std::optional<std::int64_t> ReadAmount(const std::string& text) {
    std::int64_t amount = 0;
    if (!engine::TryParseNumber(text, engine::NumberStyle::Whole, amount)) return std::nullopt;
    return amount;
}

}    // namespace

void ProductPrice::Describe(engine::JsonFields& fields) {
    fields("USD", USD);
    fields("TRY", TRY);
    fields("EUR", EUR);
}

// The keys are the backend's names and differ from some members, such as "interval" and
// "discount". PurchasableItem and the two flags are left out because they don't come from the
// JSON.
void ProductItem::Describe(engine::JsonFields& fields) {
    fields("id", ProductId);
    fields("title", Title);
    fields("description", Description);
    fields("image", Image);
    fields("interval", Interval);
    fields("old_interval", OldInterval);
    fields("campaign", Campaign);
    fields("prices", Prices);
    fields("url", Url);
    fields("discount", DiscountText);
}

std::int64_t ProductItem::AmountAsLong() const {
    // An offer wall has no fixed amount; Amount shows its title instead.
    if (IsTapjoyOffer) return 0;
    try {
        return Util::ConvertToInt(Interval);
    } catch (const std::runtime_error&) {    // no digits, or too many
        return 0;
    }
}

std::string ProductItem::Amount() const {
    if (IsTapjoyOffer) return Title;
    const auto amount = ReadAmount(Interval);
    return amount ? Util::NumberToString(*amount) : "";
}

std::string ProductItem::AmountBeforeCampaign() const {
    const auto amount = ReadAmount(OldInterval);
    // An old amount of 0 counts as unknown too, so no "0" is shown as the amount before a
    // campaign.
    return amount && *amount > 0 ? Util::NumberToString(*amount) : "";
}

float ProductItem::Discount() const {
    float discount = 0;
    engine::TryParseNumber(DiscountText, engine::NumberStyle::Float, discount);
    return discount;
}

// A discount of 0.5 is too small to show, and at 100 no old price can be worked out from the
// current one.
bool ProductItem::HasDiscount() const { return Discount() >= 1 && Discount() < 100; }

int ProductItem::GetDiscountOrAdvantagePercentage() const {
    float percentage = Discount();
    // The backend's own percentage wins. Only when it is practically zero is one derived from the
    // amounts; the tolerance avoids an exact comparison of floats.
    if (std::abs(percentage) <= 0.00001f) {
        const auto before = ReadAmount(OldInterval), now = ReadAmount(Interval);
        // Also keeps the division below from dividing by zero.
        if (!before || !now || *before == 0) return 0;
        engine::console.Plain(engine::Format("old - new {0} : {1}", *before, *now));
        // Positive when the player now gets more: from 100 to 150 gives 50 * 100 / 100 = 50, and
        // from 100 to 80 gives -20.
        percentage = static_cast<float>(*now - *before) * 100 / static_cast<float>(*before);
        engine::console.Plain(engine::Format("Calculated Discount is {0}", percentage));
    }
    return engine::ToWhole<int>(percentage);
}

// Text and currency are returned together, so that they can't come from different prices. With an
// empty TRY, "11.99" in EUR and "12.99" in USD, the result is "11.99" and "EUR".
std::optional<ProductItem::WebPrice> ProductItem::FirstWebPrice() const {
    if (Prices) {
        if (!Prices->TRY.empty()) return WebPrice{Prices->TRY, "TRY"};
        if (!Prices->EUR.empty()) return WebPrice{Prices->EUR, "EUR"};
        if (!Prices->USD.empty()) return WebPrice{Prices->USD, "USD"};
    }
    return std::nullopt;
}

std::string ProductItem::Price() const {
    // Checked before the store price, so an offer shows its description even if a store item is
    // set.
    if (IsTapjoyOffer) return Description;
    if (IsStorePriceKnown()) return PurchasableItem->DisplayPrice;
    const auto price = FirstWebPrice();
    return price ? price->Currency + " " + price->Text : "...";
}

engine::Decimal ProductItem::PriceAmount() const {
    if (IsStorePriceKnown()) return PurchasableItem->PriceAmount;
    engine::Decimal amount;
    if (const auto price = FirstWebPrice()) engine::Decimal::TryParse(price->Text, amount);
    return amount;
}

std::string ProductItem::Currency() const {
    if (IsStorePriceKnown()) return PurchasableItem->Currency;
    const auto price = FirstWebPrice();
    // Lira is also the answer when no price is known, so a currency alone doesn't prove that there
    // is a price.
    return price ? price->Currency : "TRY";
}

std::string ProductItem::PriceTaxonomy() const {
    const std::string price = PriceTaxonomyForAppsflyer();
    // The placeholder stays bare, as Currency would add "TRY" to a price that doesn't exist.
    return price == "..." ? price : price + ":" + Currency();
}

std::string ProductItem::PriceTaxonomyForAppsflyer() const {
    if (IsStorePriceKnown()) return PurchasableItem->PriceAmount.ToText();
    const auto price = FirstWebPrice();
    return price ? price->Text : "...";
}

std::string ProductItem::OldPrice() const {
    if (IsStorePriceKnown()) {
        Logger::Info("ProductItem.OldPrice: Id: {0}, PriceAmount: {1}, Currency: {2}, DisplayAmount: {3}", ProductId,
                     PurchasableItem->PriceAmount, PurchasableItem->Currency, PurchasableItem->DisplayPrice);
        return PurchasableItem->Currency + " " + GetOldPriceAsString(PurchasableItem->PriceAmount);
    }
    const auto price = FirstWebPrice();
    if (!price) return "...";
    if (price->Currency == "USD")
        Logger::Info("ProductItem.OldPrice: Id: {0}, PriceAmount: {1}, Currency: USD", ProductId, price->Text);
    engine::Decimal amount;
    // A price text that can't be read as a number is shown unchanged, without undoing the
    // discount.
    return price->Currency + " " +
           (engine::Decimal::TryParse(price->Text, amount) ? GetOldPriceAsString(amount) : price->Text);
}

std::string ProductItem::GetOldPriceAsString(const engine::Decimal& price) const {
    const float now = static_cast<float>(price.ToDouble()), discount = Discount();
    // Undoes the discount: 80 after 20 percent off gives 80 / (100 - 20) * 100 = 100. From 100
    // percent on, the divisor would be zero or negative, so the current price is returned.
    const float before = discount < 100 ? now / (100 - discount) * 100 : now;
    // The current culture sets the number's format, so the result is for display and shouldn't be
    // parsed again as a fixed format.
    const std::string result = engine::NumberText(before, "0.##", engine::Culture::Current());
    Logger::Info("FetchProductsResponse.GetOldPriceAsString: price: {0}, discount: {1}, Discount:{2} priceAsDecimal: "
                 "{3}, result:{4}",
                 price, DiscountText, discount, now, result);
    return result;
}

std::string ProductItem::ToString() const {
    return "ProductId: " + ProductId + ", Amount: " + Amount() + ", Price: " + Price();
}

}    // namespace Tessaro
