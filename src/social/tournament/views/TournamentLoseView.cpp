/*
 * Shows a lost game: the ladder with the step marked red, and the hearts, of which one falls.
 * SetTournamentInfo comes first, then SetUserInfo, then PlayAnimations. The opening is shared with
 * the other result popup through the base class.
 */
#include "social/tournament/views/TournamentLoseView.h"

#include <algorithm>

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void TournamentLoseView::Describe(engine::Fields& fields) {
    TournamentResultView::Describe(fields);
    fields.Link("heartView", heartView);
}

void TournamentLoseView::SetTournamentInfo(int requiredWinCount, int initialLifeCount) {
    stepView->SetRequiredSteps(requiredWinCount);
    heartView->SetInitialCount(initialLifeCount);
}

void TournamentLoseView::SetUserInfo(int currentStep, int currentLives, bool isGoldTournament) {
    // The text counts games from 1, the ladder from 0.
    ShowRun(currentStep, isGoldTournament, Util::Localized("tournament_lose_text", currentStep + std::int64_t{1}));
    stepView->SetRedButton();
    // One more than is left, so that there is a heart to lose: with 2 lives left, 3 are shown and
    // one falls. Limiting before adding also keeps the sum from overflowing.
    const int livesBefore = std::min(currentLives, TournamentHeartView::MostHearts) + 1;
    heartView->SetInitialCount(livesBefore);    // more can be bought than a run begins with
    heartView->SetActiveCount(livesBefore);
    // Hidden until PlayAnimations brings them in.
    heartView->HideAll();
}

void TournamentLoseView::PlayAnimations(std::function<void()> onAnimationCompleted) {
    constexpr float beforeFall = 0.25f, afterFall = 2;
    // The hearts wait for the ladder to reach its place, and the callback for 2 seconds after the
    // fall.
    _animation = Open({.TitleSeconds = 0.75f})
                     .Append(heartView->ShowWithAnimationAll())
                     .Pause(beforeFall)
                     .Append(heartView->AnimateLostHeart())
                     .Pause(afterFall)
                     .OnDone(std::move(onAnimationCompleted))
                     .Start();
}

}    // namespace Tessaro
