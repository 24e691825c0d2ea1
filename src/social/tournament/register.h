/*
 * Declares the single call that makes the tournament's components known to a catalogue.
 */
#pragma once
#include "engine/scene/view_file.h"

namespace Tessaro {

void RegisterTournament(engine::ComponentCatalogue& catalogue);

}    // namespace Tessaro
