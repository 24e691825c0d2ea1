#pragma once
#include "engine/scene/view_file.h"

namespace Tessaro {

void RegisterSocial(engine::ComponentCatalogue& catalogue);

}    // namespace Tessaro
