#pragma once
#include "engine/scene/view_file.h"

namespace engine {

void RegisterAudio(ComponentCatalogue& catalogue);

}    // namespace engine
