#pragma once
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/format.h"
#include "social/models/TournamentUserModel.h"

namespace Tessaro {

// More lives for a price.
struct TournamentOfferModel {
    Tessaro::PaymentType PaymentType = Tessaro::PaymentType::Chip;
    int LifeCount = 0;
    std::int64_t Price = 0;
    std::string ToString() const {
        return engine::Format("TournamentOfferModel; PaymentType: {0}, LifeCount: {1}, Price: {2}",
                              engine::EnumName(PaymentType), LifeCount, Price);
    }
};

class TournamentOffersModel {
public:
    engine::Event<> OnOffersCleared;
    engine::Event<> OnOfferRefused;    // by the server, after the player accepted it

    const std::vector<TournamentOfferModel>& GetOffers() const { return _offers; }
    void SetOffers(std::vector<TournamentOfferModel> offers) { _offers = std::move(offers); }
    void Clear() {
        _offers.clear();
        OnOffersCleared.Raise();
    }

private:
    std::vector<TournamentOfferModel> _offers;
};

}    // namespace Tessaro
