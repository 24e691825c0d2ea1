#pragma once
#include <memory>
#include <string>

#include "engine/assets/sprite_atlas.h"
#include "engine/async/task.h"
#include "engine/render/sprite.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// The pictures of gifts. A task's result is null if there is none.
struct IGiftSpriteProvider : IDisposable {
    using Atlas = std::shared_ptr<const engine::SpriteAtlas>;
    virtual engine::Task<Atlas> GetSpriteAtlas() = 0;
    virtual engine::Task<Atlas> GetThemeSpriteAtlas() = 0;    // of the season
    virtual engine::Task<engine::SpritePtr> GetSprite(std::string name) = 0;
};

}    // namespace Tessaro
