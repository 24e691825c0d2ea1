/*
 * Gives the result popups their common opening. ShowRun sets look, ladder and headline, and Open
 * returns a sequence not yet started, to which the derived view appends its own part. That view
 * keeps the started tween in the shared member, so that Hide can end it.
 */
#include "social/tournament/views/TournamentResultView.h"

#include "engine/scene/fields.h"
#include "social/tournament/elements/TournamentLook.h"

namespace Tessaro {

void TournamentResultView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("title", title);
    fields.Link("centerMask", centerMask);
    fields.Link("ladder", ladder);
    fields.Link("stepView", stepView);
    fields.Link("stepText", stepText);
}

void TournamentResultView::Hide() {
    // Ended before the base hides the view, so the rest of the sequence does not play on in a
    // hidden popup.
    _animation = {};
    BaseView::Hide();
}

void TournamentResultView::ShowRun(int markedStep, bool isGold, const std::string& text) {
    TournamentLook::Apply(GetNode(), isGold);
    // Needs the ladder's steps to be set already.
    stepView->SetCurrentStep(markedStep);
    stepView->ShowLastElementChest();
    stepText->SetText(text);
}

engine::Sequence TournamentResultView::Open(Opening opening) {
    constexpr float maskSeconds = 1.5f, ladderSeconds = 0.75f;
    // Remembered before the ladder is moved to the mask, as this is where the last movement takes
    // it back to.
    const engine::Vec2 ladderPlace = ladder->AnchoredPosition();
    ladder->SetAnchoredPosition(centerMask->AnchoredPosition());
    ladder->GetNode().SetActive(false);
    title->SetOpacity(0);
    // The mask closes alongside the title's fade, starting at MaskDelay. The ladder stays off
    // until then and is switched on just before it moves.
    return engine::Sequence()
        .Append(engine::FadeTo(title->GetNode(), 1, opening.TitleSeconds))
        .Insert(opening.MaskDelay, engine::ResizeTo(centerMask->GetNode(), {0, centerMask->Height()}, maskSeconds)
                                       .With(engine::Easing::InCubic))
        .Call([this] { ladder->GetNode().SetActive(true); })
        .Append(engine::MoveAnchored(ladder->GetNode(), ladderPlace, ladderSeconds));
}

}    // namespace Tessaro
