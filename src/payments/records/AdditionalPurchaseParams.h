#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/value.h"

namespace Vantor::Payments::IAP::Impl {

// A payment card that the web store has saved.
struct WebStoreCardInfo {
    struct WebStoreCardInfoKeySchema {
        const char *IdKey, *BrandKey, *CardNumber;
    };
    static constexpr WebStoreCardInfoKeySchema JsKeySchema{"id", "brand", "cardNumber"},
        ServerKeySchema{"id", "brand", "card_number"};

    std::string Id, Brand;
    std::string CardNumber;    // as the server sends it for display

    static WebStoreCardInfo FromDictionary(const engine::ValueMap& map, const WebStoreCardInfoKeySchema& keys);
    static std::vector<WebStoreCardInfo> ListOf(const engine::ValueMap& serverAnswer, std::string_view key);
    engine::ValueMap ToDictionary(const WebStoreCardInfoKeySchema& keys) const;
    std::string ToString() const;
};

// What a web store shows before a payment by card.
struct StripeDisplayParameters {
    std::vector<WebStoreCardInfo> SavedCards;
    std::string Email, IconUrl;

    static StripeDisplayParameters FromDictionary(const engine::ValueMap& prePurchaseAnswer);
    std::string ToString() const;
};

// A payment vendor that the purchase server offers.
struct Vendor {
    std::string Name;
    bool Preferred = false;
    engine::ValueMap Metadata, Attributes, ProductPricing;

    static Vendor FromDictionary(const engine::ValueMap& map);
    engine::ValueMap ToDictionary() const;
    std::string ToString() const;
};

// What the store gets besides the purchase request.
struct AdditionalPurchaseParams {
    AdditionalPurchaseParams() = default;
    AdditionalPurchaseParams(std::optional<std::string> userHash, const engine::ValueMap& prePurchaseAnswer);

    std::optional<std::string> UserHash;
    std::vector<Vendor> Vendors;
    std::optional<StripeDisplayParameters> StripeDisplayParams;

    std::string ToString() const;
};

}    // namespace Vantor::Payments::IAP::Impl
