#include "store/models/PostPurchaseData.h"

#include <utility>

#include "shell/logging/Logger.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(PostPurchaseData::PurchaseCurrency) {
    using enum PostPurchaseData::PurchaseCurrency;
    static const auto names = engine::MakeEnumNames<PostPurchaseData::PurchaseCurrency>(
        {{None, "None"}, {Chip, "Chip"}, {Diamond, "Diamond"}, {Wheel, "Wheel"}});
    return names;
}

void PostPurchaseData::CompletePostPurchase(std::int64_t amount) {
    _isCompleting = true;
    OnPostPurchase.RaiseGuarded(PurchaseType, amount);
    Logger::Info("CompletePostPurchase; PurchaseType: {0}, Amount: {1}", engine::EnumName(PurchaseType), amount);
    Clear();
    _isCompleting = false;
    if (std::exchange(_hasEnded, false)) OnPostPurchaseCompleted.Raise();
}

void PostPurchaseData::InvokePostPurchaseEnd() {
    if (_isCompleting) _hasEnded = true;
    else OnPostPurchaseCompleted.Raise();
}

void PostPurchaseData::Clear() {
    PurchaseType = PurchaseCurrency::None;
    LastPurchaseTransactionId.clear();
}

}    // namespace Tessaro
