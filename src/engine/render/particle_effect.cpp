/*
 * Simulates and draws short-lived sprites that an emitter throws out. Play starts a run, after a
 * delay if there is one; OnUpdate then moves and removes particles, and calls Emit for the burst
 * at the start and for the steady rate. Particles live on when a run ends or is stopped, while
 * OnDisabled drops them at once. Draw derives size and opacity from a particle's age, so nothing
 * about its looks is stored from frame to frame except its angle.
 */
#include "engine/render/particle_effect.h"

#include <array>
#include <cmath>
#include <numbers>

#include "engine/base/random.h"
#include "engine/render/painter.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

Random lot(1);    // apart from the game's, which effects must not disturb
float Between(Vec2 range) { return range.x + (range.y - range.x) * static_cast<float>(lot.Next()); }
Vec2 Toward(float degrees) {
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    return {std::cos(angle), std::sin(angle)};
}

}    // namespace

void ParticleEffect::Play() {
    if (!IsActive()) return;
    _playing = true;
    _time = -startDelay;
    _due = 0;
    // With a delay, OnUpdate makes the burst when the time passes 0. As the time isn't negative
    // here, it won't make a second one.
    if (_time >= 0)
        for (int i = 0; i < burst; i++) Emit();
}

void ParticleEffect::Stop() { _playing = false; }

void ParticleEffect::OnDisabled() {
    _playing = false;
    _particles.clear();
}

void ParticleEffect::Emit() {
    // There would be no sprite to choose, and Draw looks up the sprite of each particle without a
    // check.
    if (sprites.empty()) return;
    const Vec2 offset{Between({-0.5f, 0.5f}) * emitter.x, Between({-0.5f, 0.5f}) * emitter.y};
    // On a line of its own: the compiler chooses which factor of a product it works out first.
    const float pace = Between(speed);
    // With direction 90 and spread 40 the angles lie between 70 and 110.
    const Vec2 way = Toward(direction + spread * Between({-0.5f, 0.5f})) * pace;
    const Matrix& toWorld = GetNode().World();
    // Values within braces are worked out from left to right, so the order of random numbers is
    // fixed here. With `inWorld` the place and speed are converted once, at birth, and later moves
    // of the node don't matter. The lower limit for life keeps Draw from dividing by zero.
    _particles.push_back({inWorld ? toWorld.Point(offset).XY() : offset, inWorld ? toWorld.Direction(way).XY() : way,
                          Between(size), spin == Vec2() ? 0 : Between({0, 360}), Between(spin), 0,
                          std::max(Between(life), 0.01f),
                          static_cast<std::size_t>(lot.Index(static_cast<int>(sprites.size())))});
}

void ParticleEffect::OnUpdate(float seconds) {
    for (Particle& particle : _particles) {
        particle.age += seconds;
        particle.speed = particle.speed + pull * seconds;
        particle.place = particle.place + particle.speed * seconds;
        particle.angle += particle.spin * seconds;
    }
    // Removed before anything is drawn, so that the age in Draw stays below the whole life.
    std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.life; });
    if (!_playing) return;

    const float before = _time;
    _time += seconds;
    if (_time < 0) return;
    if (before < 0)
        for (int i = 0; i < burst; i++) Emit();
    // Only the time after the delay counts: from -0.1 with a frame of 0.25 seconds, _time is 0.15,
    // and a rate of 20 adds 3. A fraction that is left over waits for the next frame.
    _due += rate * std::min(seconds, _time);
    for (; _due >= 1; _due--) Emit();
    if (_time < duration) return;
    if (loops) {
        // The time past the end is dropped, so even a very long frame starts just one new run.
        _time = 0;
        for (int i = 0; i < burst; i++) Emit();
    } else {
        _playing = false;
    }
}

Rect ParticleEffect::Area() const { return {-emitter.x / 2, -emitter.y / 2, emitter.x, emitter.y}; }

void ParticleEffect::Draw(Painter& painter) {
    if (inWorld) painter.SetFrame({});
    painter.SetGlow(glows);
    for (const Particle& particle : _particles) {
        const Sprite& sprite = *sprites[particle.sprite];
        // From the full size at birth to `endSize` times that at the end: 0.2 with an `endSize` of
        // 3 is 0.4 at half its life.
        const float age = particle.age / particle.life, width = particle.size * (1 + (endSize - 1) * age);
        const Vec2 across = Toward(particle.angle) * (width / 2),
                   up = Vec2{-across.y, across.x} * (sprite.Size().y / sprite.Size().x);
        const Vec2 texture = sprite.GetTexture()->Size();
        const Rect part = sprite.Part();
        // Starts at a fifth of the opacity, is full from a tenth of its life on, and fades during
        // the last third.
        const Color faded = color.WithAlpha(color.a * std::min({1.f, 8 * age + 0.2f, 3 * (1 - age)}));
        const auto corner = [&](float x, float y) {
            return Painter::Corner{particle.place + across * (2 * x - 1) + up * (2 * y - 1),
                                   {(part.x + part.width * x) / texture.x, (part.y + part.height * y) / texture.y},
                                   faded};
        };
        const std::array corners{corner(0, 0), corner(1, 0), corner(1, 1), corner(1, 1), corner(0, 1), corner(0, 0)};
        painter.Triangles(sprite.GetTexture().get(), corners);
    }
    // The painter is shared, so what is drawn next must not glow too.
    painter.SetGlow(false);
}

void ParticleEffect::Describe(Fields& fields) {
    Renderer::Describe(fields);
    // The one field here that isn't optional, as nothing is emitted without sprites.
    fields.Value("sprites", sprites);
    fields.Value("playsAtOnce", playsAtOnce, Need::Optional);
    fields.Value("loops", loops, Need::Optional);
    fields.Value("inWorld", inWorld, Need::Optional);
    fields.Value("glows", glows, Need::Optional);
    fields.Value("startDelay", startDelay, Need::Optional);
    fields.Value("duration", duration, Need::Optional);
    fields.Value("burst", burst, Need::Optional);
    fields.Value("rate", rate, Need::Optional);
    fields.Value("emitter", emitter, Need::Optional);
    fields.Value("life", life, Need::Optional);
    fields.Value("speed", speed, Need::Optional);
    fields.Value("size", size, Need::Optional);
    fields.Value("spin", spin, Need::Optional);
    fields.Value("direction", direction, Need::Optional);
    fields.Value("spread", spread, Need::Optional);
    fields.Value("endSize", endSize, Need::Optional);
    fields.Value("pull", pull, Need::Optional);
}

}    // namespace engine
