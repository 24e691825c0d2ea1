/*
 * Works out how large a banner is drawn and where. A base size for phone or tablet is scaled by a
 * factor chosen from the screen's dpi, then placed by position, and the result is kept in _place.
 */
#include "ads/formats/BannerRectangle.h"

#include <algorithm>
#include <cmath>

#include "engine/base/console.h"
#include "engine/base/format.h"
#include "engine/device/screen.h"

namespace Vantor::Ads::Engine {

using engine::screen;

// Takes the first step that is not below the dpi: 200 passes 120 and 160 and gives 1.5, while
// anything above 480 gives 4.
static float AndroidScreenScaleFactor() {
    struct Density {
        float dotsPerInch, scale;
    };
    constexpr Density densities[] = {{120, 0.75f}, {160, 1}, {240, 1.5f}, {320, 2}, {480, 3}};
    constexpr float highestScale = 4;
    for (const Density& density : densities)
        if (screen.dpi <= density.dotsPerInch) return density.scale;
    return highestScale;
}

// Compares the diagonal in inches with MAX_PHONE_SIZE: 1200 by 1600 at 160 dpi is 2000 / 160 =
// 12.5.
bool BannerRectangle::IsTablet() {
    constexpr float usualDotsPerInch = 96;
    const bool isDisplayKnown = screen.mainWidth > 0;
    const auto width = static_cast<float>(isDisplayKnown ? screen.mainWidth : screen.width);
    const auto height = static_cast<float>(isDisplayKnown ? screen.mainHeight : screen.height);
    // A dpi of 0 means unknown and would divide by zero.
    return std::sqrt(width * width + height * height) / (screen.dpi == 0 ? usualDotsPerInch : screen.dpi) >
           MAX_PHONE_SIZE;
}

void BannerRectangle::CalculateDimensions(BannerPosition bannerPosition, bool useSafeAreaOnly) {
    SetBannerPosition(bannerPosition);
    CalculateDimensions(useSafeAreaOnly);
}

// The order matters: X needs the capped width, and CalculateY reads the stored screen height and
// area height.
void BannerRectangle::CalculateDimensions(bool useSafeAreaOnly) {
    const auto scaled = [](std::int32_t length) {
        return static_cast<std::int32_t>(AndroidScreenScaleFactor() * static_cast<float>(length));
    };
    _screenWidthInPoints = screen.width;
    _screenHeightInPoints = screen.height;
    _place.BannerWidth = _isTablet ? BANNER_WIDTH_TABLET : BANNER_WIDTH_PHONE;
    _place.BannerHeight = _isTablet ? BANNER_HEIGHT_TABLET : BANNER_HEIGHT_PHONE;
    AdArea& area = _place.Area;
    // Only the width is capped: 320 at factor 2 is 640, cut to 600 on a screen 600 wide.
    area.Width = std::min(scaled(_place.BannerWidth), _screenWidthInPoints);
    area.Height = scaled(_place.BannerHeight);
    area.X = _screenWidthInPoints / 2 - area.Width / 2;
    area.Y = CalculateY(useSafeAreaOnly);
    engine::console.Plain(engine::Format("CalculateDimensions Banner X {0} Y {1}", area.X, area.Y));
}

std::int32_t BannerRectangle::CalculateY(bool useSafeAreaOnly) const {
    const std::int32_t safeAreaTopOffset = useSafeAreaOnly ? screen.margins.top + screen.margins.bottom : 0;
    const std::int32_t safeAreaBottomOffset = useSafeAreaOnly ? screen.margins.top : 0;
    switch (_bannerPosition) {
        case BannerPosition::Middle: return _screenHeightInPoints / 2 - _place.Area.Height / 2;
        case BannerPosition::Top: return safeAreaTopOffset;
        // Y counts from the top: a screen 1920 high, a banner 100 high and no offset give 1820.
        default: return _screenHeightInPoints - _place.Area.Height - safeAreaBottomOffset;
    }
}

std::string BannerRectangle::ToString() const {
    const auto& [x, y, width, height] = _place.Area;
    return engine::Format("BannerRectangle: \nScreen DPI: {0} screen size : (w = {1}, h = {2}) screen size in points: "
                          "(w = {3}, h = {4})\n",
                          screen.dpi, screen.width, screen.height, _screenWidthInPoints, _screenHeightInPoints) +
           engine::Format("Rectangle: (X = {0}, Y = {1}, Width = {2}, Height = {3})", x, y, width, height);
}

}    // namespace Vantor::Ads::Engine
