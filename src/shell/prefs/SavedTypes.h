#pragma once
#include "engine/storage/object_graph.h"

namespace Tessaro {

// The game's own types that the preferences file may hold; it accepts no others.
const engine::GraphTypes& SavedTypes();

}    // namespace Tessaro
