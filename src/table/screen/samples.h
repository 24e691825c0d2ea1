#pragma once
#include "engine/ui/view_samples.h"

namespace Tessaro {

void AddTableScreenSamples(engine::ViewSamples& samples);

}  // namespace Tessaro
