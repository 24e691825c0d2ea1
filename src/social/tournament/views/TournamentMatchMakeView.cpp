/*
 * Shows the search for opponents and then reveals them. SetUserInfo fills the player's card, sets
 * the slots spinning and allows cancelling. SetOpponentsInfo takes the cancel button away and
 * uncovers the cards in turn. The ladder's length has to be set before either.
 */
#include "social/tournament/views/TournamentMatchMakeView.h"

#include <algorithm>

#include "engine/scene/fields.h"
#include "social/tournament/elements/TournamentLook.h"

namespace Tessaro {

void TournamentMatchMakeView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("stepView", stepView);
    fields.Link("playerView", playerView);
    fields.Links("opponentViews", opponentViews);
    fields.Link("cancelButton", cancelButton);
    fields.Operation("OnCancelButtonPressed", _listener, &ITournamentMatchMakeListener::OnCancelButtonPressed);
}

void TournamentMatchMakeView::SetUserInfo(int currentStep, bool isGoldTournament, const std::string& playerName,
                                          const TournamentMatchMakePlayer& player) {
    TournamentLook::Apply(GetNode(), isGoldTournament);
    stepView->SetCurrentStep(currentStep);
    stepView->ShowLastElementChest();
    // A copy, as the given player is const and the name to show comes separately.
    TournamentMatchMakePlayer card = player;
    card.Name = playerName;
    playerView->Fill(card);
    for (const auto& slot : opponentViews) slot->StartSpinner();
    cancelButton->SetActive(true);
}

void TournamentMatchMakeView::SetOpponentsInfo(const std::vector<TournamentMatchMakePlayer>& opponents) {
    constexpr float secondsBetween = 2;
    // Once opponents are known, the search can no longer be cancelled from here.
    cancelButton->SetActive(false);
    engine::Sequence revealing;
    // Stops at the shorter of the two lists, so extra opponents are dropped. Each step holds its
    // own copy of the opponent, because the vector may be gone when its turn comes. With three,
    // the cards fill at 0, 2 and 4 seconds.
    for (std::size_t i = 0; i < std::min(opponents.size(), opponentViews.size()); ++i)
        revealing.Call([this, i, opponent = opponents[i]] { opponentViews[i]->Fill(opponent); }).Pause(secondsBetween);
    _revealing = revealing.Start();
}

}    // namespace Tessaro
