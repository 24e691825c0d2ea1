#pragma once
#include <vector>

#include "engine/render/renderer.h"
#include "engine/render/sprite.h"

namespace engine {

// Small pictures that fly off and fade: sparks, stars, chips. `life`, `speed`, `size` and `spin` are random between two
// values.
class ParticleEffect : public Renderer {
public:
    void Play();    // from the start
    void Stop();    // makes no more; what flies fades by itself
    bool IsPlaying() const { return _playing; }
    bool HasParticles() const { return !_particles.empty(); }

    void SetStartDelay(float seconds) { startDelay = seconds; }
    float Duration() const { return duration; }    // of one run, without the delay

    Rect Area() const override;
    void Draw(Painter& painter) override;
    void OnEnabled() override {
        if (playsAtOnce) Play();
    }
    void OnDisabled() override;
    void OnUpdate(float seconds) override;
    void Describe(Fields& fields) override;

private:
    struct Particle {
        Vec2 place, speed;
        float size, angle, spin;
        float age, life;
        std::size_t sprite;
    };
    void Emit();

    std::vector<SpritePtr> sprites;
    bool playsAtOnce = false, loops = false;
    bool inWorld = false;    // what flies doesn't follow the node
    bool glows = false;      // adds light
    float startDelay = 0, duration = 1;
    int burst = 0;                                              // at the start of each run
    float rate = 0;                                             // a second
    Vec2 emitter;                                               // width and height around the node
    Vec2 life{0.5f, 1}, speed{1, 2}, size{0.1f, 0.2f}, spin;    // seconds, units, degrees
    float direction = 90, spread = 360;                         // degrees; 0 is to the right, 90 up
    float endSize = 1;                                          // times the size at the start
    Vec2 pull;                                                  // acceleration, in units

    std::vector<Particle> _particles;
    bool _playing = false;
    float _time = 0;    // of this run; negative during the delay
    float _due = 0;     // fraction of a particle, for the next frame
};

}    // namespace engine
