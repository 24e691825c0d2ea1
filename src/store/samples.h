#pragma once
#include "engine/ui/view_samples.h"

namespace Tessaro {

void AddStoreSamples(engine::ViewSamples& samples);

}  // namespace Tessaro
