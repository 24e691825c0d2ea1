#pragma once
#include <cstdint>

#include "engine/render/sprite.h"

namespace Tessaro {

// For players without a picture of their own: the same face wherever they are shown.
engine::SpritePtr DefaultFace(std::int64_t userId);

}    // namespace Tessaro
