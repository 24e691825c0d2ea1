#pragma once
#include "shell/screens/BaseView.h"
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/elements/TournamentOpponentView.h"
#include "social/tournament/elements/TournamentStepView.h"

namespace Tessaro {

// The player's card beside those of the opponents, which are revealed one by one. A slot without one spins on.
class TournamentMatchMakeView : public BaseView, public ITournamentMatchMakeView {
public:
    void SetTournamentInfo(int requiredWinCount) override { stepView->SetRequiredSteps(requiredWinCount); }
    void SetUserInfo(int currentStep, bool isGoldTournament, const std::string& playerName,
                     const TournamentMatchMakePlayer& player) override;
    void SetOpponentsInfo(const std::vector<TournamentMatchMakePlayer>& opponents) override;

    void OnDisabled() override { _revealing = {}; }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<TournamentStepView> stepView;
    engine::Ref<TournamentPlayerView> playerView;
    std::vector<engine::Ref<TournamentOpponentView>> opponentViews;
    engine::Ref<engine::Node> cancelButton;
    engine::OwnedTween _revealing;
};

}    // namespace Tessaro
