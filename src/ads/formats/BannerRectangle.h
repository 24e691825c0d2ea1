/*
 * Keeps the wanted position of a banner together with the last calculated place and screen size,
 * and the banner sizes for phones and tablets. SetBannerPosition() only stores the position and
 * leaves the place as it was, so CalculateDimensions() has to run before Place() or the screen
 * sizes are read.
 */
#pragma once
#include <cstdint>
#include <string>

#include "ads/records/AdArea.h"

namespace Vantor::Ads::Engine {

// Where a standard banner goes on this screen. All lengths are pixels, also those called points.
class BannerRectangle {
public:
    enum class BannerPosition { Bottom = 0, Top = 1, Middle = 2 };

    static constexpr std::int32_t BANNER_WIDTH_PHONE = 320, BANNER_HEIGHT_PHONE = 50;
    static constexpr std::int32_t BANNER_WIDTH_TABLET = 728, BANNER_HEIGHT_TABLET = 90;
    static constexpr float MAX_PHONE_SIZE = 7;    // inches across

    explicit BannerRectangle(BannerPosition bannerPosition = BannerPosition::Bottom)
        : _bannerPosition(bannerPosition) {}
    static bool IsTablet();

    void SetBannerPosition(BannerPosition bannerPosition) { _bannerPosition = bannerPosition; }
    void CalculateDimensions(BannerPosition bannerPosition, bool useSafeAreaOnly);
    void CalculateDimensions(bool useSafeAreaOnly);

    // As last calculated.
    const BannerPlace& Place() const { return _place; }
    std::int32_t ScreenWidthInPoints() const { return _screenWidthInPoints; }
    std::int32_t ScreenHeightInPoints() const { return _screenHeightInPoints; }
    std::string ToString() const;

private:
    std::int32_t CalculateY(bool useSafeAreaOnly) const;

    BannerPlace _place;
    // Initialised before _bannerPosition, as members follow their order of declaration; IsTablet()
    // is static and so can't depend on either.
    bool _isTablet = IsTablet();
    std::int32_t _screenWidthInPoints = 0, _screenHeightInPoints = 0;
    BannerPosition _bannerPosition;
};

}    // namespace Vantor::Ads::Engine
