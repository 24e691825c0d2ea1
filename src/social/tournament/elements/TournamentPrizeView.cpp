/*
 * Writes both prizes whatever the type, and leaves the change of look to the TournamentLook
 * components on this node and below.
 */
#include "social/tournament/elements/TournamentPrizeView.h"

#include "engine/scene/fields.h"
#include "social/tournament/elements/TournamentLook.h"

namespace Tessaro {

void TournamentPrizeView::Describe(engine::Fields& fields) {
    fields.Link("goldNumber", goldNumber);
    fields.Link("silverNumber", silverNumber);
}

// The strings are shown as given, so amounts must arrive already formatted.
void TournamentPrizeView::SetPrizes(const std::string& gold, const std::string& silver) {
    goldNumber->SetText(gold);
    silverNumber->SetText(silver);
}

void TournamentPrizeView::SetTournamentType(bool isGold) { TournamentLook::Apply(GetNode(), isGold); }

}    // namespace Tessaro
