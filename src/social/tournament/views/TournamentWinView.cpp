/*
 * Fills the screen for a won step and plays its entrance: the opening from the base class, then
 * the step view's advance, then the OK button's slide into place.
 */
#include "social/tournament/views/TournamentWinView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void TournamentWinView::Describe(engine::Fields& fields) {
    TournamentResultView::Describe(fields);
    fields.Link("okButton", okButton);
    fields.Operation("OnOkButtonPressed", _listener, &ITournamentWinListener::OnOkButtonPressed);
}

void TournamentWinView::SetUserInfo(int currentStep, bool isGoldTournament) {
    // For currentStep 3, ShowRun gets 2 and the text gets 4.
    ShowRun(currentStep - 1, isGoldTournament,
            Util::Localized("tournament_continue_text", currentStep + std::int64_t{1}));
}

void TournamentWinView::PlayAnimations(int currentStep) {
    constexpr float buttonSeconds = 0.7f;
    const engine::Vec2 buttonPlace = okButton->AnchoredPosition();
    // The place is read before the button drops by two heights: at y = 40 and a height of 100 it
    // starts from -160 and ends at 40 again.
    okButton->SetAnchoredPosition({buttonPlace.x, buttonPlace.y - 2 * okButton->Height()});
    _animation = Open({.TitleSeconds = 1.5f, .MaskDelay = 0.7f})
                     .Append(stepView->SetNextStepWithAnimation(currentStep))
                     .Append(engine::MoveAnchored(okButton->GetNode(), buttonPlace, buttonSeconds))
                     .Start();
}

}    // namespace Tessaro
