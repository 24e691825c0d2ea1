/*
 * Declares the view of a won step, which adds an OK button to the shared result view and passes
 * its press on to the listener.
 */
#pragma once
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/views/TournamentResultView.h"

namespace Tessaro {

class TournamentWinView : public TournamentResultView, public ITournamentWinView {
public:
    // Goes straight to the step view that the base class holds.
    void SetTournamentInfo(int requiredWinCount) override { stepView->SetRequiredSteps(requiredWinCount); }
    void SetUserInfo(int currentStep, bool isGoldTournament) override;
    void PlayAnimations(int currentStep) override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Rectangle> okButton;
};

}    // namespace Tessaro
