#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "lobby/feedback/IRateUsView.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

class UiButton;

class RateUsView : public BaseView, public IRateUsView {
public:
    void OnClickedStar(int rating);    // the star's place, from 1
    void OnCreated() override { ShowRating(); }
    void Describe(engine::Fields& fields) override;

private:
    void ShowRating();
    void AnimateStars();
    void OnRatePressed();

    std::vector<engine::Ref<engine::Image>> activeStars;    // each with a ParticleEffect on its node
    std::vector<engine::TextKey> descriptions;              // by rating, from 0
    engine::Ref<engine::Text> descriptionText;
    engine::Ref<UiButton> rateButton;
    int _selectedRating = 0;
    engine::OwnedTween _animation;
};

}    // namespace Tessaro
