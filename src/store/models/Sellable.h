#pragma once
#include <memory>

#include "web_api/models/ProductItem.h"

namespace Tessaro {

// Nobody should pay for a package that can't say what it holds or what it costs.
inline bool IsSellable(const std::shared_ptr<ProductItem>& product) {
    return !product->IsTapjoyOffer && !product->ProductId.empty() && product->AmountAsLong() > 0 &&
           !product->Amount().empty() && product->PriceAmount().ToDouble() > 0;
}

}    // namespace Tessaro
