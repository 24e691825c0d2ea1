#pragma once
#include <memory>

#include "store/models/PostPurchaseData.h"
#include "web_api/events/BackendEvent.h"

namespace Tessaro {

// Asks the backend for chips, or for diamonds. They come with a push of the game server, which shows as a reward while
// the credit is awaited. The push may overtake the answer, so the credit is awaited from before the request on.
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
