#include "standin/store/purchase_token.h"

#include "engine/base/bytes.h"

namespace standin {

std::string PurchaseToken(const PaidOrder& order) {
    constexpr const char* PracticeKey = "practice store";    // guards no money: only stand-ins accept it
    return "paid." + engine::HmacSha256(PracticeKey, order.orderId + '\n' + order.packageName + '\n' + order.productId);
}

bool IsPaid(const PaidOrder& order, const std::string& token) { return token == PurchaseToken(order); }

}    // namespace standin
