#include "table/tournament/TournamentPlayerRackView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void TournamentPlayerRackView::Describe(engine::Fields& fields) {
    BasicPlayerRackView::Describe(fields);
    fields.Link("tournamentTypeSpriteRenderer", tournamentTypeSpriteRenderer);
    fields.Value("silverRackSprite", silverRackSprite);
    fields.Value("goldRackSprite", goldRackSprite);
    fields.Value("winGlow", winGlow);
    fields.Value("loseGlow", loseGlow);
    fields.Links("gameEndGlows", gameEndGlows);
    fields.Link("helperButtons", helperButtons);
}

void TournamentPlayerRackView::SetTournamentType(bool isGoldTournament) {
    tournamentTypeSpriteRenderer->SetSprite(isGoldTournament ? goldRackSprite : silverRackSprite);
}

void TournamentPlayerRackView::SetGlow(bool isWinner) {
    for (const auto& glow : gameEndGlows) {
        glow->GetNode().SetActive(true);
        glow->SetSprite(isWinner ? winGlow : loseGlow);
    }
    helperButtons->SetActive(false);
}

}    // namespace Tessaro
