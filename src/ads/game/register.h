/*
 * Declares the one call that enters the ad views in a component catalogue.
 */
#pragma once
#include "engine/scene/view_file.h"

namespace Tessaro {

void RegisterAds(engine::ComponentCatalogue& catalogue);

}    // namespace Tessaro
