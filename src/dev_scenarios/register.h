#pragma once
#include "engine/scene/view_file.h"

namespace dev_scenarios {

// The components of the views that only developers see.
void RegisterDeveloperViews(engine::ComponentCatalogue& catalogue);

}    // namespace dev_scenarios
