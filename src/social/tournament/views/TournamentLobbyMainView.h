/*
 * Joins the prize, heart and ladder elements into one component, which the lobby view shows, hides
 * and fills as a whole.
 */
#pragma once
#include <cstdint>

#include "social/tournament/elements/TournamentHeartView.h"
#include "social/tournament/elements/TournamentPrizeView.h"
#include "social/tournament/elements/TournamentStepView.h"

namespace Tessaro {

// The lobby's face during a run: prize, hearts, ladder and the play button.
class TournamentLobbyMainView : public engine::Component {
public:
    // Call it before FillUserData, for it builds the ladder. Diamonds come before chips here, the
    // other way round from the lobby's FillMainView.
    void SetTournamentData(std::int64_t prizeDiamonds, std::int64_t prizeChips, int initialLifeCount,
                           int requiredWinCount);
    // The step counts from 0, as in the ladder.
    void FillUserData(int lives, int step, bool isGold);

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> playButton;
    engine::Ref<engine::Text> playButtonText;
    engine::Ref<TournamentPrizeView> prizeView;
    engine::Ref<TournamentHeartView> heartView;
    engine::Ref<TournamentStepView> stepView;
    // Held as long as the component, so the pulse has an owner.
    engine::OwnedTween _pulse;
};

}    // namespace Tessaro
