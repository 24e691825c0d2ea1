#pragma once
#include "engine/scene/view_file.h"

namespace engine {

void RegisterInput(ComponentCatalogue& catalogue);

}    // namespace engine
