#pragma once
#include "engine/scene/view_file.h"

namespace engine {

void RegisterMotion(ComponentCatalogue& catalogue);

}    // namespace engine
