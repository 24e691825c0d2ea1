#pragma once
#include <cstdint>
#include <string>

#include "engine/render/sprite.h"

namespace Tessaro {

// For players without a picture of their own: the same face wherever they are shown.
engine::SpritePtr DefaultFace(std::int64_t userId);

class RemoteImage;

// Shows that face until the picture at the address has come. Only Facebook users have one: their ids are above 0.
void ShowPlayerPicture(RemoteImage& image, std::int64_t userId, const std::string& url);

}    // namespace Tessaro
