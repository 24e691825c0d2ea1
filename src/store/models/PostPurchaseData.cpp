#include "store/models/PostPurchaseData.h"

#include "engine/base/enum_names.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

void PostPurchaseData::CompletePostPurchase(std::int64_t amount) {
    static const auto names = engine::MakeEnumNames<PurchaseCurrency>({{PurchaseCurrency::None, "None"},
                                                                       {PurchaseCurrency::Chip, "Chip"},
                                                                       {PurchaseCurrency::Diamond, "Diamond"},
                                                                       {PurchaseCurrency::Wheel, "Wheel"}});
    OnPostPurchase.Raise(PurchaseType, amount);
    Logger::Info("CompletePostPurchase; PurchaseType: {0}, Amount: {1}", names.NameOf(static_cast<int>(PurchaseType)),
                 amount);
    Clear();
}

void PostPurchaseData::Clear() {
    PurchaseType = PurchaseCurrency::None;
    LastPurchaseTransactionId.clear();
}

}    // namespace Tessaro
