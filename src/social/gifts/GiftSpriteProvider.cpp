#include "social/gifts/GiftSpriteProvider.h"

#include "shell/screens/ThemeModel.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

GiftSpriteProvider::GiftSpriteProvider(IServiceLocator& locator) : _loader(Constants::Profile::GiftAtlasInGame) {
    const auto themeModel = locator.Require<ThemeModel>();
    _onThemeChanged = themeModel->OnThemeChanged.Subscribe([this](ThemeType theme) { OnThemeChanged(theme); });
    OnThemeChanged(themeModel->ActiveTheme());
}

void GiftSpriteProvider::OnThemeChanged(ThemeType theme) {
    if (ThemeTypeHelper::ToGiftCategory(theme)) _themeLoader.emplace(engine::EnumName(theme) + "_Gift");
}

engine::Task<IGiftSpriteProvider::Atlas> GiftSpriteProvider::GetThemeSpriteAtlas() {
    return _themeLoader ? _themeLoader->GetAsset() : engine::Task<Atlas>::From(Atlas());
}

engine::Task<engine::SpritePtr> GiftSpriteProvider::GetSprite(std::string name) {
    const Atlas atlas = co_await GetSpriteAtlas();
    if (const engine::SpritePtr sprite = atlas ? atlas->Find(name) : nullptr) co_return sprite;
    const Atlas themeAtlas = co_await GetThemeSpriteAtlas();
    co_return themeAtlas ? themeAtlas->Find(name) : nullptr;
}

void GiftSpriteProvider::Dispose() {
    _loader.Dispose();
    _themeLoader.reset();
    _onThemeChanged.Cancel();
}

}    // namespace Tessaro
