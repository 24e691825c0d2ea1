#pragma once
#include "engine/ui/view_samples.h"

namespace Tessaro {

void AddTableSamples(engine::ViewSamples& samples);    // how the table's views look by themselves

}  // namespace Tessaro
