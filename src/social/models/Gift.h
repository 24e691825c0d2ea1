#pragma once
#include <string>

#include "engine/json/json.h"

namespace Tessaro {

// A permanent gift gives way only to one that costs as much; an emotion is shown and gone.
enum class GiftCategory {
    FoodDrinks = 2,
    Smoking = 3,
    Fun = 4,
    Flirt = 5,
    Permanent = 6,
    Emotions = 7,
    Ramazan = 9999,
    Winter = 10000
};

struct Gift {
    GiftCategory Category{};
    int Id = 0;
    std::string ImageName, Title;
    int Price = 0;    // in chips
    void Describe(engine::JsonFields& fields) {
        fields("category", Category);
        fields("id", Id);
        fields("price", Price);
        fields("title", Title);
        fields("image", ImageName);
    }
};

}    // namespace Tessaro
