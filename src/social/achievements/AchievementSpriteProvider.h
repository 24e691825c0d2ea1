#pragma once
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"
#include "social/achievements/IAchievementSpriteProvider.h"
#include "social/catalogues/RemoteAssetLoader.h"

namespace Tessaro {

// Holds the badges from their first use until the next change of context.
class AchievementSpriteProvider : public IAchievementSpriteProvider {
public:
    explicit AchievementSpriteProvider(IServiceLocator& locator);
    engine::Task<Atlas> GetSpriteAtlas() override { return _loader.GetAsset(); }

private:
    RemoteAssetLoader<engine::SpriteAtlas> _loader;
    engine::Subscription _onTransitionCompleted;
};

}    // namespace Tessaro
