/*
 * Switches the lobby between two faces, the choice of a silver or gold entry and the run in
 * progress, and passes data down to the element views. Presses go straight to the listener.
 * Showing one face hides the other, and a real change first gives the player time to look at the
 * new one. The bar at the bottom is fitted to the safe area apart from this.
 */
#include "social/tournament/views/TournamentLobbyView.h"

#include <algorithm>

#include "engine/scene/fields.h"
#include "shell/ui/ButtonBase.h"

namespace Tessaro {

void TournamentLobbyView::Describe(engine::Fields& fields) {
    using Listener = ITournamentLobbyListener;
    BaseView::Describe(fields);
    fields.Link("selectionParent", selectionParent);
    fields.Link("silverSelectionView", silverSelectionView);
    fields.Link("goldSelectionView", goldSelectionView);
    fields.Link("mainView", mainView);
    fields.Link("badge", badge);
    fields.Link("timerCaption", timerCaption);
    fields.Link("timerText", timerText);
    fields.Link("bottomParent", bottomParent);
    fields.Operation("OnBackButtonPressed", _listener, &Listener::OnBackButtonPressed);
    fields.Operation("OnFriendButtonPressed", _listener, &Listener::OnFriendButtonPressed);
    fields.Operation("OnFeedbackButtonPressed", _listener, &Listener::OnFeedbackButtonPressed);
    fields.Operation("OnSettingsButtonPressed", _listener, &Listener::OnSettingsButtonPressed);
    fields.Operation("OnInfoButtonPressed", _listener, &Listener::OnInfoButtonPressed);
    fields.Operation("OnPlayButtonPressed", _listener, &Listener::OnPlayButtonPressed);
    fields.Operation("OnTournamentSelected", _listener, &Listener::OnTournamentSelected);
}

// While open, the caption announces the end and the time itself comes through SetTimer. While
// closed, a fixed text takes the place of the time, so a SetTimer after this call would overwrite
// it.
void TournamentLobbyView::SetOpen(bool isOpen) {
    timerCaption->SetKey(isOpen ? "tournament_ends_in" : "tournament_next");
    if (!isOpen) timerText->SetKey("tournament_remaining_time_coming_soon");
}

// Silver and gold open and close independently; the views themselves stop the pulse and the
// presses of a closed entry.
void TournamentLobbyView::SetEntriesOpen(bool isSilverOpen, bool isGoldOpen) {
    silverSelectionView->SetOpen(isSilverOpen);
    goldSelectionView->SetOpen(isGoldOpen);
}

void TournamentLobbyView::GiveTimeToLook() {
    // Takes in both faces, whichever is showing. The Tessaro:: is needed, since the member of the
    // same name hides the free function.
    for (const engine::Node* face : {selectionParent.Get(), &mainView->GetNode()}) Tessaro::GiveTimeToLook(*face);
}

void TournamentLobbyView::FillGoldSelectionView(std::int64_t prize, const std::string& costText, int loseCount,
                                                int totalStep) {
    goldSelectionView->Fill(prize, costText, loseCount, totalStep);
}

void TournamentLobbyView::FillSilverSelectionView(std::int64_t prize, const std::string& costText, int loseCount,
                                                  int totalStep) {
    silverSelectionView->Fill(prize, costText, loseCount, totalStep);
}

void TournamentLobbyView::FillMainView(std::int64_t prizeChips, std::int64_t prizeDiamonds, int initialLifeCount,
                                       int requiredWinCount) {
    // Chips and diamonds change places here: this interface takes chips first, the main view
    // diamonds first. Both are 64-bit integers, so the compiler would not notice a mix-up.
    mainView->SetTournamentData(prizeDiamonds, prizeChips, initialLifeCount, requiredWinCount);
}

// An entry lies where the player may be pressing to play on, and the button to play where he has chosen his entry.
static void Turn(engine::Node& next, engine::Node& last) {
    // Asked before the old face is switched off. If it is off already, nothing changes under the
    // player's finger, and showing the same face again brings no delay.
    if (last.IsActive()) GiveTimeToLook(next);
    next.SetActive(true);
    last.SetActive(false);
}

// Fills nothing; the entries keep what the two Fill calls gave them.
void TournamentLobbyView::ShowSelectionView() { Turn(*selectionParent, mainView->GetNode()); }

void TournamentLobbyView::ShowMainView(int currentLife, int currentStep, bool isGoldTournament) {
    Turn(mainView->GetNode(), *selectionParent);
    // The data is filled in even if this face was showing already, so the call also serves to
    // refresh lives and step.
    mainView->FillUserData(currentLife, currentStep, isGoldTournament);
}

// On a screen taller than 16:9 the bar takes a smaller part of the height.
void TournamentLobbyView::OnSafeAreaChanged(const engine::Rect& safeArea) {
    constexpr float usualRatio = 16.f / 9, usualPart = 0.16f, seconds = 0.5f;
    // Also keeps the division below from a height of zero.
    if (safeArea.height <= 0) return;    // before the first frame
    // Half of what the width-to-height ratio lacks to 16:9 is taken off. At 4:3 that is 1 - (1.778
    // - 1.333) / 2, about 0.78, so the bar gets 0.124 of the height and not 0.16. Wider screens
    // would come out above 1 and are held at 1.
    const float factor = std::min(1.f, 1 - (usualRatio - safeArea.width / safeArea.height) / 2);
    // Only the upper anchor moves; the new tween takes the place of one from an earlier change.
    _bottomTween = engine::MoveAnchorMax(*bottomParent, {1, usualPart * factor}, seconds).Start();
}

}    // namespace Tessaro
