#pragma once
#include <cstdint>
#include <string>

#include "engine/base/enum_names.h"
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// The chips or diamonds that the game server is about to credit: for a purchase, a bonus, a video.
class PostPurchaseData : public IDisposable {
public:
    enum class PurchaseCurrency { None = 0, Chip = 1, Diamond = 2, Wheel = 3 };

    engine::Event<PurchaseCurrency, std::int64_t> OnPostPurchase;    // the credit is there
    engine::Event<> OnPostPurchaseCompleted;                         // and the player has seen it

    PurchaseCurrency PurchaseType = PurchaseCurrency::None;
    std::string LastPurchaseTransactionId;

    void CompletePostPurchase(std::int64_t amount);
    void InvokePostPurchaseEnd() { OnPostPurchaseCompleted.Raise(); }
    void Clear();
    void Dispose() override { OnPostPurchase.Clear(); }
};

const engine::EnumNames& NamesOf(PostPurchaseData::PurchaseCurrency);

}    // namespace Tessaro
