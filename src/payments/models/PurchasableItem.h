#pragma once
#include <string>

#include "engine/base/decimal.h"

namespace Vantor::Payments::IAP {

// A product as the phone's store sells it.
struct PurchasableItem {
    std::string ProductCode;
    std::string Name, Description;
    std::string DisplayPrice;    // as the store writes it
    engine::Decimal PriceAmount;
    std::string Currency;
    std::string ProductId;    // the store's
};

}    // namespace Vantor::Payments::IAP
