#pragma once
#include "engine/ui/view_samples.h"

namespace Tessaro {

void AddShellSamples(engine::ViewSamples& samples);

}  // namespace Tessaro
