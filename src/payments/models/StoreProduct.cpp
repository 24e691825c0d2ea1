#include "payments/models/StoreProduct.h"

#include "engine/base/format.h"
#include "payments/models/Reading.h"

namespace Vantor::Payments::IAP::Impl {

StoreProduct StoreProduct::FromDictionary(const engine::ValueMap& map, const StoreProductKeySchema& keys) {
    const std::string currency = Read::Text(map, keys.CurrencyKey);
    return {.ProductId = Read::OptionalText(map, keys.ProductIdKey),
            .Name = Read::OptionalText(map, keys.NameKey),
            .Description = Read::OptionalText(map, keys.DescriptionKey),
            .DisplayPrice = Read::OptionalText(map, keys.DisplayPriceKey),
            .Currency = currency.empty() ? NoCurrency : currency,
            .PriceAmount = Read::Amount(map, keys.PriceAmountKey)};
}

engine::ValueMap StoreProduct::ToDictionary(const StoreProductKeySchema& keys) const {
    return {{keys.ProductIdKey, ProductId},     {keys.NameKey, Name},
            {keys.DescriptionKey, Description}, {keys.DisplayPriceKey, DisplayPrice},
            {keys.CurrencyKey, Currency},       {keys.PriceAmountKey, PriceAmount.ToDouble()}};
}

Core::Util::ErrorInfo<> StoreProduct::ValidationErrorInfo() const {
    std::string lines;
    if (!ProductId) lines += "Product Id was null.\n";
    if (!Name) lines += "Name was null.\n";
    if (!Description) lines += "Description was null.\n";
    if (!DisplayPrice) lines += "DisplayPrice was null.\n";
    return Core::Util::ErrorInfo<>(lines);
}

std::string StoreProduct::GetErrorReasonString() const {
    std::string reasons;
    if (!ProductId) reasons += "ProductId is invalid. ";
    if (!Name) reasons += "Name is invalid. ";
    if (!Description) reasons += "Description is invalid. ";
    if (!DisplayPrice) reasons += "DisplayPrice is invalid.";
    return reasons;
}

std::string StoreProduct::ToString() const {
    return engine::Format(
        "[ ProductId={0}, Name={1}, Description={2}, DisplayPrice={3}, Currency={4}, PriceAmount={5} ]", ProductId,
        Name, Description, DisplayPrice, Currency, PriceAmount);
}

}    // namespace Vantor::Payments::IAP::Impl
