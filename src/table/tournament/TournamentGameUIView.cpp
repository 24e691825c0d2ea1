#include "table/tournament/TournamentGameUIView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void TournamentGameUIView::Describe(engine::Fields& fields) {
    BaseGameUIView::Describe(fields);
    fields.Link("tournamentStepView", tournamentStepView);
}

void TournamentGameUIView::SetGameData(bool isGoldTournament, int requiredSteps, int currentStep) {
    tournamentStepView->SetTournamentType(isGoldTournament);
    tournamentStepView->SetRequiredSteps(requiredSteps);
    tournamentStepView->SetCurrentStep(currentStep);
}

}    // namespace Tessaro
