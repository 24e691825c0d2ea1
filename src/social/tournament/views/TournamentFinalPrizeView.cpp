/*
 * Shows the final prize and plays the celebration once it is claimed. Fill puts the popup into its
 * starting state, StartAnimations fades the prize in and then offers the claim button, and the
 * press runs the closing sequence. The listener is told at the end of that sequence. The fade and
 * the celebration share one tween member, as they follow each other.
 */
#include "social/tournament/views/TournamentFinalPrizeView.h"

#include "engine/scene/fields.h"
#include "social/tournament/elements/ButtonPulse.h"
#include "social/tournament/elements/TournamentLook.h"

namespace Tessaro {

void TournamentFinalPrizeView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("popup", popup);
    fields.Link("banner", banner);
    fields.Link("claimButton", claimButton);
    fields.Link("wonParticles", wonParticles);
    fields.Link("prizeView", prizeView);
    fields.Link("prizeTexts", prizeTexts);
    // Bound to this view and not to the listener, because the celebration comes between the press
    // and the listener's call.
    fields.Operation("OnClaimButtonPressed", this, &TournamentFinalPrizeView::OnClaimButtonPressed);
}

void TournamentFinalPrizeView::Fill(const std::string& prizeText, bool isGoldTournament) {
    TournamentLook::Apply(GetNode(), isGoldTournament);
    claimButton->SetActive(false);
    // The celebration squeezes the banner to no width, so a view filled again has to get it back.
    banner->SetLocalScale({1, 1, 1});
    prizeTexts->SetOpacity(0);
    // The lobby gives diamonds and chips separately here; this popup has one text for both.
    prizeView->SetPrizes(prizeText, prizeText);
}

void TournamentFinalPrizeView::StartAnimations() {
    constexpr float fadeSeconds = 1;
    // A second call while the button still pulses leaves that pulse alone. The button is hidden at
    // this point and appears when the fade is done.
    if (!_pulse->IsRunning()) _pulse = ButtonPulse(*claimButton).Start();
    _animation =
        engine::FadeTo(prizeTexts->GetNode(), 1, fadeSeconds).OnDone([this] { claimButton->SetActive(true); }).Start();
}

void TournamentFinalPrizeView::OnClaimButtonPressed() {
    constexpr float particleSeconds = 3, restSeconds = 2, moveSeconds = 0.5f, grown = 1.1f;
    // Hidden at once, so that the button cannot be pressed again during the celebration.
    claimButton->SetActive(false);
    wonParticles->SetActive(true);
    // Particles for 3 seconds, a rest of 2, then three moves of half a second: the listener hears
    // after 6.5 seconds.
    _animation = engine::Sequence()
                     .Pause(particleSeconds)
                     .Call([this] { wonParticles->SetActive(false); })
                     .Pause(restSeconds)
                     .Append(engine::ScaleTo(*banner, {0, 1, 1}, moveSeconds))
                     .Append(engine::ScaleTo(*popup, {grown, grown, 1}, moveSeconds))
                     .Append(engine::ScaleTo(*popup, {1, 1, 1}, moveSeconds))
                     .OnDone([this] {
                         if (_listener) _listener->OnClaimButtonPressed();
                     })
                     .Start();
}

}    // namespace Tessaro
