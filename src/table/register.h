#pragma once
#include "engine/scene/view_file.h"

namespace Tessaro {

void RegisterTable(engine::ComponentCatalogue& catalogue);    // and the samples of its views

}  // namespace Tessaro
