#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "social/catalogues/RemoteAssetLoader.h"
#include "social/gifts/IGiftInfoProvider.h"

namespace Tessaro {

// The catalogue of gifts, read at the first query, with those of the first season that the process sees.
class GiftInfoProvider : public IGiftInfoProvider, public engine::TaskOwner {
public:
    explicit GiftInfoProvider(IServiceLocator& locator);

    engine::Task<Gift> GetGift(int id) override;
    engine::Task<Gift> GetRandomGiftByTheme(ThemeType theme) override;
    engine::Task<std::vector<Gift>> GetGifts() override;
    void Dispose() override;

private:
    engine::Task<> Init();
    void OnThemeChanged(ThemeType theme);
    engine::Task<> MergeThemeGifts();

    std::vector<Gift> _gifts;
    RemoteAssetLoader<std::string> _loader;
    std::optional<RemoteAssetLoader<std::string>> _themeLoader;
    bool _isInitialized = false, _isThemeInitialized = false;
    engine::Subscription _onThemeChanged;
};

}    // namespace Tessaro
