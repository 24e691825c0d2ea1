/*
 * Declares the one call that enters the interface's components in a catalogue.
 */
#pragma once
#include "engine/scene/view_file.h"

namespace engine {

void RegisterUi(ComponentCatalogue& catalogue);

}    // namespace engine
