#pragma once
#include "engine/ui/view_samples.h"

namespace Tessaro {

void AddSeatAndChatSamples(engine::ViewSamples& samples);

}  // namespace Tessaro
