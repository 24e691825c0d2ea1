/*
 * Declares the single call that fills a component catalogue with these views.
 */
#pragma once
#include "engine/scene/view_file.h"

namespace Tessaro {

void RegisterWebApi(engine::ComponentCatalogue& catalogue);

}    // namespace Tessaro
