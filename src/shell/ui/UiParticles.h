#pragma once
#include <vector>

#include "shell/ui/UiParticle.h"

namespace Tessaro {

// A drift of small pictures that never ends: snow, lights, leaves. Each starts anew when it has gone its way.
class UiParticles : public engine::Component {
public:
    void SetParticleParameters(UiParticle& particle);
    void RandomizeParticles(const std::vector<UiParticle*>& particles);    // spreads them over their way
    engine::Vec2 GetEmitPosition() const;
    float GetRotation() const;
    float GetSize() const;
    engine::Vec2 GetVelocity(float particleSize) const;    // the larger, the nearer to maxLinearVelocity
    float GetAngularVelocity() const;

    void Describe(engine::Fields& fields) override;
    void OnCreated() override;

private:
    float distance = 5;    // interface units that each one goes
    int particleCount = 100;
    engine::Vec2 emitterSize{1, 1};    // around the middle
    engine::Vec2 minLinearVelocity{1, 1}, maxLinearVelocity{1, 1};
    engine::Vec2 minMaxAngularVelocity{1, 1}, minMaxSize{1, 1}, minMaxInitialRotation{1, 1};    // least and most
    std::vector<engine::Ref<UiParticle>> prototypes;
    engine::Subscriptions _onDurationEnded;
};

}    // namespace Tessaro
