#pragma once
#include "engine/scene/view_file.h"

namespace Tessaro {

void RegisterStore(engine::ComponentCatalogue& catalogue);

}    // namespace Tessaro
