#pragma once
#include <memory>
#include <utility>

#include "store/models/PostPurchaseData.h"
#include "web_api/events/BackendEvent.h"

namespace Tessaro {

// Asks the backend for chips. They come with a push of the game server, which is shown as a reward while the credit is
// marked as awaited: so it is marked before the request goes, and no longer when the claim fails. The mark of another
// credit, as of a purchase, stays as it is.
template <class TAnswer> class ChipClaimEvent : public BackendEvent<TAnswer> {
public:
    void Execute() override {
        using enum PostPurchaseData::PurchaseCurrency;
        _hasMarked = _postPurchaseData->PurchaseType() == None;
        if (_hasMarked) _postPurchaseData->SetPurchaseType(Chip);
        BackendEvent<TAnswer>::Execute();
    }

protected:
    explicit ChipClaimEvent(IServiceLocator& locator)
        : BackendEvent<TAnswer>(locator), _postPurchaseData(locator.Require<PostPurchaseData>()) {}

    void FailClaim(const Error& error) {
        if (std::exchange(_hasMarked, false))
            _postPurchaseData->SetPurchaseType(PostPurchaseData::PurchaseCurrency::None);
        this->OnEventFailed(error);
    }

    const std::shared_ptr<PostPurchaseData> _postPurchaseData;

private:
    bool _hasMarked = false;
};

}    // namespace Tessaro
