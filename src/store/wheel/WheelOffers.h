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
// Null when the catalogue has none for it.
std::shared_ptr<ProductItem> FindWheelProduct(const std::vector<std::shared_ptr<ProductItem>>& products,
                                              const Wheel& wheel);
std::string FirstPriceText(const Wheel& wheel);    // in diamonds; empty without a price
// What the wheel costs in the way that it is sold.
std::string PriceText(const Wheel& wheel, const std::vector<std::shared_ptr<ProductItem>>& products);

}    // namespace Tessaro
