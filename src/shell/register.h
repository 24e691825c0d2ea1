#pragma once
#include "engine/scene/view_file.h"

namespace Tessaro {

void RegisterShell(engine::ComponentCatalogue& catalogue);

}    // namespace Tessaro
