/*
 * Declares the one call that puts the render components into a catalogue.
 */
#pragma once
#include "engine/scene/view_file.h"

namespace engine {

void RegisterRender(ComponentCatalogue& catalogue);

}    // namespace engine
