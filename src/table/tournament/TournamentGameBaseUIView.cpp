#include "table/tournament/TournamentGameBaseUIView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void TournamentGameBaseUIView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Links("backgroundImages", backgroundImages);
    fields.Value("goldBackgroundSprite", goldBackgroundSprite);
    fields.Value("silverBackgroundSprite", silverBackgroundSprite);
}

void TournamentGameBaseUIView::SetTournamentType(bool isGoldTournament) {
    for (const auto& image : backgroundImages)
        image->SetSprite(isGoldTournament ? goldBackgroundSprite : silverBackgroundSprite);
}

}    // namespace Tessaro
