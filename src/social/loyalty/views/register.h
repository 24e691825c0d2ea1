#pragma once
#include "engine/scene/view_file.h"

namespace Tessaro {

void RegisterLoyaltyViews(engine::ComponentCatalogue& catalogue);

}
