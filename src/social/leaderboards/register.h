#pragma once
#include "engine/scene/view_file.h"

namespace Tessaro {

void RegisterLeaderboards(engine::ComponentCatalogue& catalogue);

}
