/*
 * Shows the hearts held before a lost game and lets the last one fall. SetActiveCount picks that
 * heart and remembers its index, so it has to run before AnimateLostHeart. HideAll prepares
 * ShowWithAnimationAll, which grows the hearts one after another. The motions are returned to the
 * caller, not started here.
 */
#include "social/tournament/elements/TournamentLoseHeartView.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace Tessaro {

void TournamentLoseHeartEntry::Describe(engine::Fields& fields) {
    fields.Link("heartImage", heartImage);
    fields.Link("animatedContainer", animatedContainer);
    fields.Links("wings", wings);
    fields.Link("target", target);
}

void TournamentLoseHeartEntry::Activate(bool isLast) {
    GetNode().SetActive(true);
    // Picture and container exclude each other, otherwise two hearts would be drawn in one place.
    heartImage->SetVisible(!isLast);
    animatedContainer->SetActive(isLast);
}

engine::Motion TournamentLoseHeartEntry::Fall() {
    constexpr float sinkTime = 1, beatTime = 0.75f, fallTime = 1.2f;
    constexpr float raised = -45, beat = 120;    // degrees
    // Half the picture's height below zero: a height of 80 gives -40.
    const float sunk = -heartImage->GetRectangle().Height() / 2;
    engine::Sequence fall;
    fall.Append(engine::MoveLocal(*animatedContainer, &engine::Vec3::y, sunk, sinkTime));
    for (const auto& wing : wings) fall.Join(engine::TurnTo(*wing, {0, 0, raised}, sinkTime));
    fall.Append(engine::MoveLocal(*animatedContainer, &engine::Vec3::y, target->LocalPosition().y, fallTime));
    // The wings go from -45 to 75 degrees and are done before the fall ends, as 0.75 is less than
    // 1.2 seconds.
    for (const auto& wing : wings) fall.Join(engine::TurnTo(*wing, {0, 0, raised + beat}, beatTime));
    return fall;
}

TournamentLoseHeartEntry& TournamentLoseHeartView::Entry(int index) const {
    return *hearts[index]->GetNode().Get<TournamentLoseHeartEntry>();
}

void TournamentLoseHeartView::SetActiveCount(int count) {
    // Needs at least one heart, or the bounds of clamp would cross. A count of 3 gives index 2, a
    // count of 0 gives index 0, and one beyond the row gives the last heart.
    _lostHeart = std::clamp(count, 1, static_cast<int>(hearts.size())) - 1;
    for (int i = 0; i < std::ssize(hearts); ++i) {
        if (i <= _lostHeart) Entry(i).Activate(i == _lostHeart);
        else Entry(i).Deactivate();
    }
}

void TournamentLoseHeartView::HideAll() {
    // Scaling to zero leaves the active states set by SetActiveCount as they are.
    for (const auto& heart : hearts) heart->GetNode().SetLocalScale({0, 0, 0});
}

engine::Motion TournamentLoseHeartView::ShowWithAnimationAll() {
    constexpr float secondsEach = 0.25f;
    engine::Sequence growing;
    // Hearts that are switched off take their turn too, so a row of 5 takes 1.25 seconds.
    for (const auto& heart : hearts)
        growing.Append(engine::ScaleTo(heart->GetNode(), {1, 1, 1}, secondsEach).With(engine::Easing::Linear));
    return growing;
}

engine::Motion TournamentLoseHeartView::AnimateLostHeart() { return Entry(_lostHeart).Fall(); }

}    // namespace Tessaro
