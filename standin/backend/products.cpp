/*
 * Holds the catalogue and words the products' titles. The list is built on the first call and
 * shared from then on; `BackendOptions` starts with a copy, so changes to a running backend's
 * products don't reach it.
 */
#include "standin/backend/products.h"

namespace standin {

std::string Product::Title() const {
    // Segments count from 0 and titles from 1: `wheel_1`, with amount 0, ends in 1.
    if (shelf == Shelf::Wheels) return "Süper Çark " + std::to_string(amount + 1);
    std::string grouped = std::to_string(amount);
    // Goes from right to left, so the places still to come don't shift: 2100000 becomes 2100.000,
    // then 2.100.000. Stopping above 0 avoids a leading dot.
    for (int place = static_cast<int>(grouped.size()) - 3; place > 0; place -= 3) grouped.insert(place, ".");
    return grouped + (shelf == Shelf::Diamonds ? " Elmas" : " Çip");
}

const std::vector<Product>& AllProducts() {
    // The quote in a price only separates digits: 19'99 is 1999, times 10'000 is 19'990'000
    // millionths, or 19.99 liras. It must stay 64 bits wide, as 2999'99 gives 2'999'990'000.
    constexpr std::int64_t kurus = 10'000;
    static const std::vector<Product> products{
        {"chips_1", Shelf::Chips, 25'000, 19'99 * kurus},
        {"chips_2", Shelf::Chips, 60'000, 39'99 * kurus},
        {"chips_3", Shelf::Chips, 150'000, 79'99 * kurus},
        {"chips_4", Shelf::Chips, 400'000, 149'99 * kurus, 320'000},
        {"chips_5", Shelf::Chips, 900'000, 299'99 * kurus},
        {"chips_6", Shelf::Chips, 2'100'000, 499'99 * kurus, 1'500'000},
        {"chips_7", Shelf::Chips, 4'500'000, 999'99 * kurus},
        {"chips_8", Shelf::Chips, 10'000'000, 1799'99 * kurus},
        {"chips_9", Shelf::Chips, 30'000'000, 2999'99 * kurus, 20'000'000},
        {"diamonds_1", Shelf::Diamonds, 20, 19'99 * kurus},
        {"diamonds_2", Shelf::Diamonds, 50, 39'99 * kurus},
        {"diamonds_3", Shelf::Diamonds, 120, 79'99 * kurus},
        {"diamonds_4", Shelf::Diamonds, 300, 149'99 * kurus, 240},
        {"diamonds_5", Shelf::Diamonds, 650, 299'99 * kurus},
        {"diamonds_6", Shelf::Diamonds, 1500, 499'99 * kurus, 1000},
        {"diamonds_7", Shelf::Diamonds, 3200, 999'99 * kurus},
        {"diamonds_8", Shelf::Diamonds, 6500, 1799'99 * kurus},
        {"diamonds_9", Shelf::Diamonds, 12'000, 2999'99 * kurus},
        {"wheel_1", Shelf::Wheels, 0, 29'99 * kurus},
        {"wheel_2", Shelf::Wheels, 1, 99'99 * kurus},
        {"wheel_3", Shelf::Wheels, 2, 249'99 * kurus},
        {"chip_offer_1", Shelf::ChipOffer, 120'000, 39'99 * kurus, 60'000},
        {"chip_offer_2", Shelf::ChipOffer, 375'000, 79'99 * kurus, 150'000},
        {"chip_offer_3", Shelf::ChipOffer, 1'200'000, 149'99 * kurus, 400'000},
        {"auto_campaign", Shelf::AutoCampaign, 450'000, 79'99 * kurus, 150'000},
        {"almost_free", Shelf::AlmostFree, 100'000, 4'99 * kurus, 25'000},
    };
    return products;
}

}    // namespace standin
