#pragma once
#include "engine/ui/text.h"

namespace Tessaro {

// The label with the prize: diamonds in the gold tournament, chips in the silver one.
class TournamentPrizeView : public engine::Component {
public:
    void SetPrizes(const std::string& gold, const std::string& silver);
    void SetTournamentType(bool isGold);

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> goldNumber, silverNumber;
};

}    // namespace Tessaro
