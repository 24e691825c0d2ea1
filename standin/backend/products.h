#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace standin {

enum class Shelf { Chips, Diamonds, Wheels, ChipOffer, AutoCampaign, AlmostFree };

struct Product {
    std::string id;
    Shelf shelf = Shelf::Chips;
    std::int64_t amount = 0;          // of chips or diamonds; of a wheel, its segment
    std::int64_t priceMicros = 0;     // millionths of a Turkish lira
    std::int64_t formerAmount = 0;    // that is shown struck through; 0: none

    std::string Title() const;
};

// What the backend sells, and so what the phone's store must know.
const std::vector<Product>& AllProducts();

}    // namespace standin
