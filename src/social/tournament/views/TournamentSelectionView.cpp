/*
 * Shows one entry to a tournament, silver or gold, with its prize, cost and terms. The kind is a
 * value of the scene and sets the look on creation; the rest comes through Fill and SetOpen, in
 * either order.
 */
#include "social/tournament/views/TournamentSelectionView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"
#include "social/tournament/elements/ButtonPulse.h"
#include "social/tournament/elements/TournamentLook.h"

namespace Tessaro {

void TournamentSelectionView::Describe(engine::Fields& fields) {
    // May be left out, as one class serves both entries.
    fields.Value("isGold", isGold, engine::Need::Optional);
    fields.Link("playButton", playButton);
    fields.Link("playButtonText", playButtonText);
    fields.Link("infoText", infoText);
    fields.Link("prizeText", prizeText);
}

void TournamentSelectionView::OnCreated() { TournamentLook::Apply(GetNode(), isGold); }

void TournamentSelectionView::SetOpen(bool isOpen) {
    engine::Node& button = playButton->GetNode();
    playButton->SetInteractable(isOpen);
    // A pulse may be stopped halfway, so the scale is put back before a new one starts or the
    // button comes to rest.
    button.SetLocalScale({1, 1, 1});
    // An empty tween takes the old one's place when closed, so a button that cannot be pressed
    // does not invite a press.
    _pulse = isOpen ? ButtonPulse(button).Start() : engine::Tween();
}

void TournamentSelectionView::Fill(std::int64_t prize, const std::string& costText, int loseCount, int totalStep) {
    prizeText->SetText(Util::Localized("tournament_prize", Util::NumberToString(prize)));
    playButtonText->SetText(costText);
    infoText->SetText(Util::Localized("tournament_enter_info_text", loseCount, totalStep));
}

}    // namespace Tessaro
