#pragma once
#include <memory>

#include "store/models/PostPurchaseData.h"
#include "web_api/events/BackendEvent.h"

namespace Tessaro {

// Asks the backend for chips or diamonds. The game server pushes the new balance, which is shown as a reward if
// PostPurchaseData awaits a credit. The push may come before the answer, so awaiting begins before the request.
template <class TAnswer> class ChipClaimEvent : public BackendEvent<TAnswer> {
public:
    void Execute() override {
        _credit = _postPurchaseData->Await(_currency);
        BackendEvent<TAnswer>::Execute();
    }

protected:
    using Currency = PostPurchaseData::PurchaseCurrency;

    explicit ChipClaimEvent(IServiceLocator& locator, Currency currency = Currency::Chip)
        : BackendEvent<TAnswer>(locator), _postPurchaseData(locator.Require<PostPurchaseData>()), _currency(currency) {}

    PostPurchaseData::Mark Credit() const { return _credit; }
    void FailClaim(const Error& error) {
        _postPurchaseData->TakeBack(_credit);
        this->OnEventFailed(error);
    }

private:
    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
    const Currency _currency;
    PostPurchaseData::Mark _credit = PostPurchaseData::NoMark;
};

}    // namespace Tessaro
