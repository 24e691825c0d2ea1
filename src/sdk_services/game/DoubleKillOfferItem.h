#pragma once
#include <optional>
#include <string>

#include "engine/json/json.h"

namespace Tessaro::Optimization {

// Which offer follows the purchase of a product.
struct DoubleKillOfferItem {
    std::optional<std::string> SoldProductId, OfferId;

    void Describe(engine::JsonFields& fields) {
        fields("sold_product", SoldProductId);
        fields("offer", OfferId);
    }
};

}    // namespace Tessaro::Optimization
