#pragma once
#include "engine/scene/view_file.h"

namespace Tessaro {

void RegisterLobby(engine::ComponentCatalogue& catalogue);

}    // namespace Tessaro
