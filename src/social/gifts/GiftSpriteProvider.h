#pragma once
#include <optional>
#include <string>

#include "engine/base/event.h"
#include "shell/screens/ThemeType.h"
#include "social/catalogues/RemoteAssetLoader.h"
#include "social/gifts/IGiftSpriteProvider.h"

namespace Tessaro {

// Holds the gifts' pictures for one stay at a table.
class GiftSpriteProvider : public IGiftSpriteProvider, public engine::TaskOwner {
public:
    explicit GiftSpriteProvider(IServiceLocator& locator);

    engine::Task<Atlas> GetSpriteAtlas() override { return _loader.GetAsset(); }
    engine::Task<Atlas> GetThemeSpriteAtlas() override;
    engine::Task<engine::SpritePtr> GetSprite(std::string name) override;
    void Dispose() override;

private:
    void OnThemeChanged(ThemeType theme);

    RemoteAssetLoader<engine::SpriteAtlas> _loader;
    std::optional<RemoteAssetLoader<engine::SpriteAtlas>> _themeLoader;
    engine::Subscription _onThemeChanged;
};

}    // namespace Tessaro
