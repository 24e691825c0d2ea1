#pragma once
#include <string>

namespace standin {

// What a store knows of a purchase, and a client tells the backend.
struct PaidOrder {
    std::string orderId, packageName, productId;
};

// The token of a paid order. It is a signature of the order, so a backend in another process can check it.
std::string PurchaseToken(const PaidOrder& order);
bool IsPaid(const PaidOrder& order, const std::string& token);

}    // namespace standin
