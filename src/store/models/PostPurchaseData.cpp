#include "store/models/PostPurchaseData.h"

#include "shell/logging/Logger.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(PostPurchaseData::PurchaseCurrency) {
    using enum PostPurchaseData::PurchaseCurrency;
    static const auto names = engine::MakeEnumNames<PostPurchaseData::PurchaseCurrency>(
        {{None, "None"}, {Chip, "Chip"}, {Diamond, "Diamond"}, {Wheel, "Wheel"}});
    return names;
}

void PostPurchaseData::CompletePostPurchase(std::int64_t amount) {
    OnPostPurchase.Raise(PurchaseType, amount);
    Logger::Info("CompletePostPurchase; PurchaseType: {0}, Amount: {1}", engine::EnumName(PurchaseType), amount);
    Clear();
}

void PostPurchaseData::Clear() {
    PurchaseType = PurchaseCurrency::None;
    LastPurchaseTransactionId.clear();
}

}    // namespace Tessaro
