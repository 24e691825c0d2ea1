#include "payments/records/AdditionalPurchaseParams.h"

#include "core_runtime/logging/PrintUtil.h"
#include "engine/base/format.h"
#include "payments/models/Reading.h"
#include "payments/records/OptionText.h"

namespace Vantor::Payments::IAP::Impl {

using Core::Sorvel::PrintUtil::CollectionToString;

WebStoreCardInfo WebStoreCardInfo::FromDictionary(const engine::ValueMap& map, const WebStoreCardInfoKeySchema& keys) {
    return {.Id = Read::Text(map, keys.IdKey),
            .Brand = Read::Text(map, keys.BrandKey),
            .CardNumber = Read::Text(map, keys.CardNumber)};
}

std::vector<WebStoreCardInfo> WebStoreCardInfo::ListOf(const engine::ValueMap& serverAnswer, std::string_view key) {
    std::vector<WebStoreCardInfo> cards;
    for (const auto& card : Read::ObjectsOrEmpty(serverAnswer, key))
        cards.push_back(FromDictionary(card, ServerKeySchema));
    return cards;
}

engine::ValueMap WebStoreCardInfo::ToDictionary(const WebStoreCardInfoKeySchema& keys) const {
    return {{keys.IdKey, Id}, {keys.BrandKey, Brand}, {keys.CardNumber, CardNumber}};
}

std::string WebStoreCardInfo::ToString() const {
    return engine::Format("[Id={0}, Brand={1}, CardNumber={2}]", Id, Brand, CardNumber);
}

StripeDisplayParameters StripeDisplayParameters::FromDictionary(const engine::ValueMap& prePurchaseAnswer) {
    const auto player = Read::ObjectOrEmpty(prePurchaseAnswer, "player_data");
    return {.SavedCards = WebStoreCardInfo::ListOf(player, "saved_cards"),
            .Email = Read::Text(player, "receipt_email"),
            .IconUrl = ""};
}

std::string StripeDisplayParameters::ToString() const {
    return engine::Format("[Email={0}, SavedCards={1}, IconUrl={2}]", Email, CollectionToString(SavedCards), IconUrl);
}

Vendor Vendor::FromDictionary(const engine::ValueMap& map) {
    return {.Name = Read::Text(map, "name"),
            .Preferred = Read::Flag(map, "preferred"),
            .Metadata = Read::ObjectOrEmpty(map, "metadata"),
            .Attributes = Read::ObjectOrEmpty(map, "attributes"),
            .ProductPricing = Read::ObjectOrEmpty(map, "product_pricing")};
}

engine::ValueMap Vendor::ToDictionary() const {
    return {{"name", Name},
            {"preferred", Preferred},
            {"metadata", Metadata},
            {"attributes", Attributes},
            {"product_pricing", ProductPricing}};
}

std::string Vendor::ToString() const {
    return engine::Format("[Name={0}, Preferred={1}, Metadata={2} Attributes={3}, ProductPricing={4}]", Name, Preferred,
                          CollectionToString(Metadata), CollectionToString(Attributes),
                          CollectionToString(ProductPricing));
}

AdditionalPurchaseParams::AdditionalPurchaseParams(std::optional<std::string> userHash,
                                                   const engine::ValueMap& prePurchaseAnswer)
    : UserHash(std::move(userHash)), StripeDisplayParams(StripeDisplayParameters::FromDictionary(prePurchaseAnswer)) {
    for (const auto& vendor : Read::ObjectsOrEmpty(prePurchaseAnswer, "vendors"))
        Vendors.push_back(Vendor::FromDictionary(vendor));
}

std::string AdditionalPurchaseParams::ToString() const {
    return engine::Format("[UserHash={0}, Vendors={1}, StripeDisplayParams={2}]", UserHash, CollectionToString(Vendors),
                          OptionText(StripeDisplayParams));
}

}    // namespace Vantor::Payments::IAP::Impl
