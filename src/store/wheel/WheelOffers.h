#pragma once
#include <memory>
#include <string>
#include <vector>

#include "store/models/Wheel.h"

// How super wheels are sold.
namespace Tessaro {

struct IOptimizationService;
struct ProductItem;

// InApp for the players of the experiment, else Gem.
PriceType SuperWheelPriceType(const IOptimizationService& experiments);
// The product that is a spin of this wheel; null when the catalogue has none.
std::shared_ptr<ProductItem> FindWheelProduct(const std::vector<std::shared_ptr<ProductItem>>& products,
                                              const Wheel& wheel);
const Price* PriceInDiamonds(const Wheel& wheel);    // null when it has none
std::string FirstPriceText(const Wheel& wheel);      // the one in diamonds; empty without one
// The price in diamonds or in money, whichever the wheel is sold for.
std::string PriceText(const Wheel& wheel, const std::vector<std::shared_ptr<ProductItem>>& products);

}    // namespace Tessaro
