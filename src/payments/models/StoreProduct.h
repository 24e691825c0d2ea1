#pragma once
#include <optional>
#include <string>

#include "core_runtime/results/ErrorInfo.h"
#include "engine/base/value.h"

namespace Vantor::Payments::IAP::Impl {

struct StoreProductKeySchema {
    const char *ProductIdKey, *NameKey, *DescriptionKey, *DisplayPriceKey, *CurrencyKey, *PriceAmountKey;
};

// A product as the phone's store describes it, in the buyer's language and currency.
struct StoreProduct {
    static constexpr const char* NoCurrency = "XXX";
    static constexpr StoreProductKeySchema DefaultKeySchema{"productId",    "name",     "description",
                                                            "displayPrice", "currency", "priceAmount"};

    std::optional<std::string> ProductId = {}, Name = {}, Description = {}, DisplayPrice = {};
    std::string Currency = NoCurrency;
    engine::Decimal PriceAmount = 0;

    static StoreProduct FromDictionary(const engine::ValueMap& map,
                                       const StoreProductKeySchema& keys = DefaultKeySchema);
    engine::ValueMap ToDictionary(const StoreProductKeySchema& keys = DefaultKeySchema) const;

    bool IsValid() const { return ProductId && Name && Description && DisplayPrice; }
    Core::Util::ErrorInfo<> ValidationErrorInfo() const;
    std::string GetErrorReasonString() const;
    std::string ToString() const;
    friend bool operator==(const StoreProduct&, const StoreProduct&) = default;
};

}    // namespace Vantor::Payments::IAP::Impl
