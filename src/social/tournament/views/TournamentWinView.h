#pragma once
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/views/TournamentResultView.h"

namespace Tessaro {

class TournamentWinView : public TournamentResultView, public ITournamentWinView {
public:
    void SetListener(engine::Ref<ITournamentWinListener> listener) override { _listener = std::move(listener); }
    void SetTournamentInfo(int requiredWinCount) override { stepView->SetRequiredSteps(requiredWinCount); }
    void SetUserInfo(int currentStep, bool isGoldTournament) override;
    void PlayAnimations(int currentStep) override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Rectangle> okButton;
    engine::Ref<ITournamentWinListener> _listener;
};

}    // namespace Tessaro
