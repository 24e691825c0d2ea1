#include "engine/audio/register.h"

#include "engine/audio/audio_source.h"

namespace engine {

void RegisterAudio(ComponentCatalogue& catalogue) { catalogue.Add<AudioSource>("AudioSource"); }

}    // namespace engine
