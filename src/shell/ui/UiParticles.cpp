#include "shell/ui/UiParticles.h"

#include "engine/base/random.h"
#include "engine/scene/fields.h"

namespace Tessaro {
namespace {

float Between(engine::Vec2 ends) { return engine::Lerp(ends.x, ends.y, engine::random.Between(0, 1)); }

}    // namespace

void UiParticles::Describe(engine::Fields& fields) {
    fields.Value("distance", distance, engine::Need::Optional);
    fields.Value("particleCount", particleCount, engine::Need::Optional);
    fields.Value("emitterSize", emitterSize, engine::Need::Optional);
    fields.Value("minLinearVelocity", minLinearVelocity, engine::Need::Optional);
    fields.Value("maxLinearVelocity", maxLinearVelocity, engine::Need::Optional);
    fields.Value("minMaxAngularVelocity", minMaxAngularVelocity, engine::Need::Optional);
    fields.Value("minMaxSize", minMaxSize, engine::Need::Optional);
    fields.Value("minMaxInitialRotation", minMaxInitialRotation, engine::Need::Optional);
    fields.Links("prototypes", prototypes);
}

void UiParticles::OnCreated() {
    if (prototypes.empty()) return;
    const auto startAnew = [this](UiParticle& ended) { SetParticleParameters(ended); };
    std::vector<UiParticle*> particles;
    for (int i = 0; i < particleCount; ++i) {
        UiParticle& particle = prototypes[engine::random.Index(static_cast<int>(prototypes.size()))]->Clone();
        particle.Activate();
        _onDurationEnded.Add(particle.OnDurationEnded, startAnew);
        SetParticleParameters(particle);
        particles.push_back(&particle);
    }
    RandomizeParticles(particles);
}

void UiParticles::RandomizeParticles(const std::vector<UiParticle*>& particles) {
    for (UiParticle* particle : particles) particle->UpdateState(Between({0, distance}));
}

void UiParticles::SetParticleParameters(UiParticle& particle) {
    const float size = GetSize();
    particle.SetInitialPosition(GetEmitPosition());
    particle.SetDistance(distance);
    particle.SetRotation(GetRotation());
    particle.SetSize(size);
    particle.SetVelocity(GetVelocity(size));
    particle.SetAngularVelocity(GetAngularVelocity());
}

engine::Vec2 UiParticles::GetEmitPosition() const {
    return emitterSize * engine::Vec2{Between({-0.5f, 0.5f}), Between({-0.5f, 0.5f})};
}

float UiParticles::GetRotation() const { return Between(minMaxInitialRotation); }
float UiParticles::GetSize() const { return Between(minMaxSize); }
float UiParticles::GetAngularVelocity() const { return Between(minMaxAngularVelocity); }

engine::Vec2 UiParticles::GetVelocity(float particleSize) const {
    const float range = minMaxSize.y - minMaxSize.x;
    return engine::Lerp(minLinearVelocity, maxLinearVelocity, range == 0 ? 0 : (particleSize - minMaxSize.x) / range);
}

}    // namespace Tessaro
