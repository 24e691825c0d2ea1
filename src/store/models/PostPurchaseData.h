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
    engine::Event<> OnPostPurchaseCompleted;                         // the player has seen the credit

    // Names one awaited credit. Whoever awaits it keeps the mark, and can take back only that credit.
    using Mark = int;
    static constexpr Mark NoMark = 0;

    PurchaseCurrency PurchaseType() const { return _purchaseType; }
    Mark SetPurchaseType(PurchaseCurrency value);    // in place of whatever was awaited
    Mark Await(PurchaseCurrency currency);           // NoMark while another credit is awaited
    bool IsAwaited(Mark mark) const { return mark != NoMark && mark == _mark; }
    void TakeBack(Mark mark);    // no effect once the credit has come, or another is awaited

    std::string LastPurchaseTransactionId;

    void CompletePostPurchase(std::int64_t amount);
    // Raises OnPostPurchaseCompleted; within a handler of OnPostPurchase only after all handlers have run, as a
    // listener may await the next credit.
    void InvokePostPurchaseEnd();
    void Clear();
    void Dispose() override { OnPostPurchase.Clear(); }

private:
    PurchaseCurrency _purchaseType = PurchaseCurrency::None;
    Mark _mark = NoMark, _lastMark = NoMark;
    bool _isCompleting = false, _hasEnded = false;
};

const engine::EnumNames& NamesOf(PostPurchaseData::PurchaseCurrency);

}    // namespace Tessaro
