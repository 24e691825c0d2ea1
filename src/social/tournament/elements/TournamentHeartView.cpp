/*
 * Lengthens a row of hearts with copies of its first one and shows the lives by swapping sprites.
 */
#include "social/tournament/elements/TournamentHeartView.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace Tessaro {

void TournamentHeartView::Describe(engine::Fields& fields) {
    fields.Links("hearts", hearts);
    fields.Value("activeSprite", activeSprite);
    fields.Value("inactiveSprite", inactiveSprite);
}

void TournamentHeartView::SetInitialCount(int count) {
    if (hearts.empty()) return;
    const engine::Node& first = hearts.front()->GetNode();
    // With 3 hearts, a count of 5 adds two and a count of 50 stops at MostHearts.
    while (std::ssize(hearts) < std::min(count, MostHearts))
        hearts.push_back(first.Copy(first.Parent())->Get<engine::Image>());
}

void TournamentHeartView::SetActiveCount(int count) {
    // A count beyond the row lights every heart; zero or less lights none.
    for (int i = 0; i < std::ssize(hearts); ++i) hearts[i]->SetSprite(i < count ? activeSprite : inactiveSprite);
}

}    // namespace Tessaro
