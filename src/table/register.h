#pragma once
#include "engine/scene/view_file.h"

namespace Tessaro {

void RegisterTable(engine::ComponentCatalogue& catalogue);

}    // namespace Tessaro
