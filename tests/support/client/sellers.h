#pragma once
#include <functional>
#include <string>
#include <vector>

#include "standin/world.h"

namespace tests {

// A screen that sells something for money.
struct Seller {
    const char* name;
    std::string productId;
    void (*offer)(standin::World&) = [](auto&) {};    // before the sign-in: not everything is always for sale
    bool isAtTable = false;
    std::vector<std::string> way;    // the buttons from the home screen or the table to this one
    std::string buyButton;
    // How often an account has got the goods.
    std::function<int(const standin::World&, std::int64_t account)> deliveries;
    const char* goods = nullptr;    // the screen that opens by itself once they are paid
};
const std::vector<Seller>& AllSellers();

}    // namespace tests
