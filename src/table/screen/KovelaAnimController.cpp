#include "table/screen/KovelaAnimController.h"

#include "engine/scene/fields.h"

namespace Tessaro::Core::KovelaAnimation {

static void Call(const std::function<void()>& action) {
    if (const auto copy = action) copy();    // a copy, as the action may end the animation and clear itself
}

void KovelaAnimController::Describe(engine::Fields& fields) {
    fields.Value("scaleCurve", scaleCurve);
    fields.Value("scaleDuration", scaleDuration, engine::Need::Optional);
    fields.Value("deactiveDelay", deactiveDelay);
    fields.Link("text", text);
    fields.Links("fractures", fractures);
    fields.Operation("OnPotExplode", this, &KovelaAnimController::OnPotExplode);
    fields.Operation("OnChipParticle", this, &KovelaAnimController::OnChipParticle);
    fields.Operation("OnAnimationEnd", this, &KovelaAnimController::OnAnimationEnd);
}

void KovelaAnimController::OnCreated() {
    for (const auto& piece : fractures) {
        _copyPosition.push_back(piece->LocalPosition());
        _copyRotation.push_back(piece->LocalAngles());
    }
}

void KovelaAnimController::StartAnimation(Action animationEndCallback, Action potExplodedCallback,
                                          Action chipParticleCallback) {
    OnAnimationEndCallback = std::move(animationEndCallback);
    OnPotExplodedCallback = std::move(potExplodedCallback);
    OnChipParticleCallback = std::move(chipParticleCallback);
    text->SetLocalScale({});
    engine::ScaleTo(*text, {1, 1, 1}, scaleDuration).With(scaleCurve).Start();
    GetNode().SetActive(true);
}

void KovelaAnimController::OnPotExplode() { Call(OnPotExplodedCallback); }
void KovelaAnimController::OnChipParticle() { Call(OnChipParticleCallback); }

void KovelaAnimController::OnAnimationEnd() {
    StopRoutine(_deactivation);
    _deactivation = StartRoutine(DelayForDeactivate(deactiveDelay));
}

engine::Routine KovelaAnimController::DelayForDeactivate(float duration) {
    co_await engine::Seconds{duration};
    Call(OnAnimationEndCallback);
    GetNode().SetActive(false);
}

void KovelaAnimController::OnDisabled() {
    OnAnimationEndCallback = OnPotExplodedCallback = OnChipParticleCallback = nullptr;
    for (std::size_t i = 0; i < fractures.size(); ++i) {
        fractures[i]->SetLocalPosition(_copyPosition[i]);
        fractures[i]->SetLocalAngles(_copyRotation[i]);
    }
}

}    // namespace Tessaro::Core::KovelaAnimation
