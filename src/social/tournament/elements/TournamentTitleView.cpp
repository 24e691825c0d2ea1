#include "social/tournament/elements/TournamentTitleView.h"

#include "engine/scene/fields.h"
#include "social/tournament/elements/TournamentLook.h"

namespace Tessaro {

void TournamentTitleView::Describe(engine::Fields& fields) {
    fields.Link("sunburst", sunburst, engine::Need::Optional);
}

void TournamentTitleView::OnCreated() {
    constexpr float secondsPerDegree = 0.05f;
    if (!sunburst) return;
    _turning = engine::TurnTo(*sunburst, {0, 0, 1}, secondsPerDegree)
                   .With(engine::Easing::Linear)
                   .Loops(engine::Motion::Endless, engine::LoopKind::AddUp)
                   .Start();
}

void TournamentTitleView::SetTournamentType(bool isGold) { TournamentLook::Apply(GetNode(), isGold); }

}    // namespace Tessaro
