#pragma once
#include <memory>

#include "engine/assets/sprite_atlas.h"
#include "engine/async/task.h"

namespace Tessaro {

struct IAchievementSpriteProvider {
    using Atlas = std::shared_ptr<const engine::SpriteAtlas>;
    virtual ~IAchievementSpriteProvider() = default;
    virtual engine::Task<Atlas> GetSpriteAtlas() = 0;    // null when it can't be loaded
};

}    // namespace Tessaro
