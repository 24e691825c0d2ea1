/*
 * Adds falling hearts to the shared result popup.
 */
#pragma once
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/elements/TournamentLoseHeartView.h"
#include "social/tournament/views/TournamentResultView.h"

namespace Tessaro {

class TournamentLoseView : public TournamentResultView, public ITournamentLoseView {
public:
    void SetTournamentInfo(int requiredWinCount, int initialLifeCount) override;
    // Expects the lives left after the loss, without the lost one, which the view adds itself. The
    // ladder must have its steps by then.
    void SetUserInfo(int currentStep, int currentLives, bool isGoldTournament) override;
    void PlayAnimations(std::function<void()> onAnimationCompleted) override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<TournamentLoseHeartView> heartView;
};

}    // namespace Tessaro
