#include "store/wheel/WheelOffers.h"

#include <algorithm>

#include "engine/base/format.h"
#include "sdk_services/game/IOptimizationService.h"
#include "shell/utils/Constants.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

PriceType SuperWheelPriceType(const IOptimizationService& experiments) {
    const auto priceType =
        experiments.GetVariableValueForExperiment(Constants::Optimization::FortuneWheelExperiment, "PriceType");
    return priceType == "inapp" ? PriceType::InApp : PriceType::Gem;
}

std::shared_ptr<ProductItem> FindWheelProduct(const std::vector<std::shared_ptr<ProductItem>>& products,
                                              const Wheel& wheel) {
    const auto found =
        std::ranges::find_if(products, [&](const auto& product) { return product->ProductId == wheel.ProductId; });
    return found == products.end() ? nullptr : *found;
}

std::string PriceText(const Wheel& wheel, const std::vector<std::shared_ptr<ProductItem>>& products) {
    if (wheel.PriceType != PriceType::InApp) return FirstPriceText(wheel);
    const auto product = FindWheelProduct(products, wheel);
    return product ? product->Price() : "";
}

const Price* PriceInDiamonds(const Wheel& wheel) {
    const auto price = std::ranges::find_if(
        wheel.Prices, [](const Price& each) { return each.PriceType == PriceType::Gem && each.PriceAmount > 0; });
    return price == wheel.Prices.end() ? nullptr : &*price;
}

std::string FirstPriceText(const Wheel& wheel) {
    const Price* price = PriceInDiamonds(wheel);
    return price ? engine::Format("{0}", price->PriceAmount) : "";
}

}    // namespace Tessaro
