/*
 * Fills the lobby's view of a run from two calls. SetTournamentData brings what holds for the
 * tournament, the prizes and the length of the ladder, and FillUserData what changes with the
 * player's progress. The first has to come before the second, as the ladder needs its steps before
 * a marker can be set.
 */
#include "social/tournament/views/TournamentLobbyMainView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"
#include "social/tournament/elements/ButtonPulse.h"
#include "social/tournament/elements/TournamentLook.h"

namespace Tessaro {

void TournamentLobbyMainView::Describe(engine::Fields& fields) {
    fields.Link("playButton", playButton);
    fields.Link("playButtonText", playButtonText);
    fields.Link("prizeView", prizeView);
    fields.Link("heartView", heartView);
    fields.Link("stepView", stepView);
}

// Pulses from creation on, whether or not the data has come yet.
void TournamentLobbyMainView::OnCreated() { _pulse = ButtonPulse(*playButton).Start(); }

void TournamentLobbyMainView::SetTournamentData(std::int64_t prizeDiamonds, std::int64_t prizeChips,
                                                int initialLifeCount, int requiredWinCount) {
    // Diamonds first, then chips, both through the same localized phrase.
    prizeView->SetPrizes(Util::Localized("tournament_prize", Util::NumberToString(prizeDiamonds)),
                         Util::Localized("tournament_prize", Util::NumberToString(prizeChips)));
    heartView->SetInitialCount(initialLifeCount);
    stepView->SetRequiredSteps(requiredWinCount);
}

void TournamentLobbyMainView::FillUserData(int lives, int step, bool isGold) {
    TournamentLook::Apply(GetNode(), isGold);
    heartView->SetInitialCount(lives);    // more can be bought than a run begins with
    heartView->SetActiveCount(lives);
    stepView->SetCurrentStep(step);
    // Steps count from 0 and the text from 1, so step 2 reads as 3. The sum is made in 64 bits and
    // cannot overflow an int.
    playButtonText->SetText(Util::Localized("tournament_play_text", step + std::int64_t{1}));
}

}    // namespace Tessaro
