/*
 * Turns the optional rays behind the cup for as long as the view keeps the tween, and hands the
 * gold choice on to the look of its node.
 */
#include "social/tournament/elements/TournamentTitleView.h"

#include "engine/scene/fields.h"
#include "social/tournament/elements/TournamentLook.h"

namespace Tessaro {

void TournamentTitleView::Describe(engine::Fields& fields) {
    fields.Link("sunburst", sunburst, engine::Need::Optional);
}

void TournamentTitleView::OnCreated() {
    constexpr float secondsPerTurn = 18;
    if (!sunburst) return;
    // As a shortest way, a turn of 360 degrees would be no turn at all. Linear easing keeps the
    // speed even where one loop meets the next.
    _turning = engine::TurnTo(*sunburst, {0, 0, 360}, secondsPerTurn, /*shortestWay=*/false)
                   .With(engine::Easing::Linear)
                   .Loops(engine::Motion::Endless)
                   .Start();
}

void TournamentTitleView::SetTournamentType(bool isGold) { TournamentLook::Apply(GetNode(), isGold); }

}    // namespace Tessaro
