#pragma once
#include "engine/scene/view_file.h"

namespace engine {

void RegisterEngine(ComponentCatalogue& catalogue);

}    // namespace engine
