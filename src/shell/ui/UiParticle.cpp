#include "shell/ui/UiParticle.h"

namespace Tessaro {

void UiParticle::SetRotation(float degrees) {
    _angle = degrees;
    GetNode().SetLocalAngles({0, 0, degrees});
}

void UiParticle::SetInitialPosition(engine::Vec2 value) {
    _initialPosition = value;
    SetPosition(value);
}

void UiParticle::Update(float deltaTime) {
    SetPosition(Position() + _velocity * deltaTime);
    SetRotation(_angle + _angularVelocity * deltaTime);
    if (engine::Length(Position() - _initialPosition) >= _distance) OnDurationEnded.Raise(*this);
}

void UiParticle::UpdateState(float distance) {
    if (const float speed = engine::Length(_velocity); speed > 0) Update(distance / speed);
}

UiParticle& UiParticle::Clone() const {
    UiParticle& clone = *GetNode().Copy(Parent())->Get<UiParticle>();
    clone.Initialize();
    return clone;
}

}    // namespace Tessaro
