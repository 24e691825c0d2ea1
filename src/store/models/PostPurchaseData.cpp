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

PostPurchaseData::Mark PostPurchaseData::SetPurchaseType(PurchaseCurrency value) {
    _purchaseType = value;
    return _mark = value == PurchaseCurrency::None ? NoMark : ++_lastMark;
}

PostPurchaseData::Mark PostPurchaseData::Await(PurchaseCurrency currency) {
    return _purchaseType == PurchaseCurrency::None ? SetPurchaseType(currency) : NoMark;
}

void PostPurchaseData::TakeBack(Mark mark) {
    if (IsAwaited(mark)) SetPurchaseType(PurchaseCurrency::None);
}

void PostPurchaseData::CompletePostPurchase(std::int64_t amount) {
    _isCompleting = true;
    OnPostPurchase.RaiseGuarded(_purchaseType, amount);
    Logger::Info("CompletePostPurchase; PurchaseType: {0}, Amount: {1}", engine::EnumName(_purchaseType), amount);
    Clear();
    _isCompleting = false;
    if (std::exchange(_hasEnded, false)) OnPostPurchaseCompleted.Raise();
}

void PostPurchaseData::InvokePostPurchaseEnd() {
    if (_isCompleting) _hasEnded = true;
    else OnPostPurchaseCompleted.Raise();
}

void PostPurchaseData::Clear() {
    SetPurchaseType(PurchaseCurrency::None);
    LastPurchaseTransactionId.clear();
}

}    // namespace Tessaro
