#include "lobby/feedback/RateUsView.h"

#include "engine/render/particle_effect.h"
#include "engine/scene/fields.h"
#include "shell/ui/UiButton.h"

namespace Tessaro {

void RateUsView::OnClickedStar(int rating) {
    if (rating == std::exchange(_selectedRating, rating)) return;
    ShowRating();
    AnimateStars();
}

void RateUsView::ShowRating() {
    descriptionText->SetKey(descriptions.at(static_cast<std::size_t>(_selectedRating)).key);
    rateButton->SetInteractable(_selectedRating != 0);
}

void RateUsView::AnimateStars() {
    constexpr float stagger = 0.1f, landingSeconds = 1, sparksAfter = 0.2f, startScale = 1.5f;
    _animation->Complete();    // no star stays half faded
    engine::Sequence sequence;
    float start = 0;
    for (int i = 0; i < std::ssize(activeStars); ++i) {
        engine::Node& star = activeStars[i]->GetNode();
        const bool isFilled = i < _selectedRating, isNew = isFilled && !star.IsActive();
        star.SetActive(isFilled);
        if (!isNew) continue;
        activeStars[i]->SetAlpha(0);
        star.SetLocalScale({startScale, startScale, 1});
        sequence.Insert(start, engine::ScaleTo(star, {1, 1, 1}, landingSeconds));
        sequence.Insert(start, engine::FadeTo(star, 1, landingSeconds));
        if (auto* sparks = star.Get<engine::ParticleEffect>()) {
            sparks->SetStartDelay(start + sparksAfter);
            sparks->Play();
        }
        start += stagger;
    }
    _animation = sequence.With(engine::Easing::OutBounce).Start();
}

void RateUsView::OnRatePressed() {
    if (_listener) _listener->OnRateUsButtonClicked(_selectedRating);
}

void RateUsView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Links("activeStars", activeStars);
    fields.Value("descriptions", descriptions);
    fields.Link("descriptionText", descriptionText);
    fields.Link("rateButton", rateButton);
    fields.Operation("OnClickedStar", this, &RateUsView::OnClickedStar);
    fields.Operation("OnRatePressed", this, &RateUsView::OnRatePressed);
    fields.Operation("OnLaterPressed", _listener, &IRateUsListener::OnLaterButtonClicked);
}

}    // namespace Tessaro
