/*
 * Adds the render components to a catalogue, each under the name that is given beside its type.
 */
#include "engine/render/register.h"

#include "engine/render/particle_effect.h"
#include "engine/render/sprite_renderer.h"

namespace engine {

void RegisterRender(ComponentCatalogue& catalogue) {
    catalogue.Add<SpriteRenderer>("SpriteRenderer");
    catalogue.Add<Ring>("Ring");
    catalogue.Add<ParticleEffect>("ParticleEffect");
}

}    // namespace engine
