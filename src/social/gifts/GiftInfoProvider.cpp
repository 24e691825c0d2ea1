#include "social/gifts/GiftInfoProvider.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/random.h"
#include "shell/screens/ThemeModel.h"
#include "shell/utils/Constants.h"
#include "social/catalogues/CatalogueFile.h"

namespace Tessaro {

GiftInfoProvider::GiftInfoProvider(IServiceLocator& locator) : _loader(Constants::Profile::GiftsInfoTr) {
    const auto themeModel = locator.Require<ThemeModel>();
    _onThemeChanged = themeModel->OnThemeChanged.Subscribe([this](ThemeType theme) { OnThemeChanged(theme); });
    OnThemeChanged(themeModel->ActiveTheme());
}

void GiftInfoProvider::OnThemeChanged(ThemeType theme) {
    if (!ThemeTypeHelper::ToGiftCategory(theme) || _isThemeInitialized) return;
    _themeLoader.emplace(engine::EnumName(theme) + "_gifts.json");
    engine::ReportIfFails(MergeThemeGifts());
}

// A season whose file is missing or broken has no gifts; the others stay usable.
engine::Task<> GiftInfoProvider::MergeThemeGifts() {
    if (!_themeLoader) co_return;
    const auto file = co_await _themeLoader->GetAsset();
    MergeCatalogueFile(file.get(), _gifts);
    _isThemeInitialized = true;
}

engine::Task<> GiftInfoProvider::Init() {
    if (_isInitialized) co_return;
    const auto file = co_await _loader.GetAsset();
    if (!MergeCatalogueFile(file.get(), _gifts)) {
        _loader.Dispose();
        throw std::runtime_error("The gift catalogue is not available.");
    }
    co_await MergeThemeGifts();    // a second time, so the season's entries win
    _isInitialized = true;
}

engine::Task<Gift> GiftInfoProvider::GetGift(int id) {
    co_await Init();
    const auto gift = std::ranges::find(_gifts, id, &Gift::Id);
    if (gift == _gifts.end()) throw std::out_of_range("There is no gift " + std::to_string(id) + ".");
    co_return *gift;
}

engine::Task<Gift> GiftInfoProvider::GetRandomGiftByTheme(ThemeType theme) {
    co_await Init();
    const auto category = static_cast<GiftCategory>(ThemeTypeHelper::ToGiftCategory(theme));
    std::vector<Gift> free = _gifts;
    std::erase_if(free, [&](const Gift& gift) { return gift.Category != category || gift.Price != 0; });
    if (free.empty()) throw std::out_of_range("There is no free gift for " + engine::EnumName(theme) + ".");
    co_return free[engine::random.Index(static_cast<int>(free.size()))];
}

engine::Task<std::vector<Gift>> GiftInfoProvider::GetGifts() {
    co_await Init();
    std::vector<Gift> gifts = _gifts;
    std::ranges::stable_sort(gifts, {}, &Gift::Price);
    co_return gifts;
}

void GiftInfoProvider::Dispose() {
    _loader.Dispose();
    _themeLoader.reset();
    _onThemeChanged.Cancel();
}

}    // namespace Tessaro
