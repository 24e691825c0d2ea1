/*
 * Creates banners, places and shows them, and passes the SDK's messages on as events. Banners
 * share ExistingBanners, where Create registers each one and messages look it up by hash.
 */
#include "ads/formats/BannerAd.h"

#include "ads/bridge/Logger.h"
#include "engine/base/console.h"
#include "engine/base/format.h"
#include "engine/base/text.h"

namespace Vantor::Ads::Engine {

static AdObject::Kind ExistingBanners{"BannerAd", NativeInterface::DestroyBannerAd};

std::shared_ptr<BannerAd> BannerAd::Create(const std::string& slotName, std::int32_t maxAdWidth,
                                           std::int32_t maxAdHeight) {
    // If the SDK gave no object, the banner is still returned, but it is not registered and gets
    // no events.
    return Register(
        new BannerAd(ExistingBanners, NativeInterface::CreateBannerAd(slotName, maxAdWidth, maxAdHeight), slotName));
}

void BannerAd::RaiseEventForNativeMessage(const std::string& message, NativeMessageType type) {
    // The hash comes first: "42:x" gives the fields "42" and "x".
    const Fields fields = engine::Split(message, ":");
    // The shared pointer held here keeps the banner alive if a listener drops it during the event.
    if (const auto ad = Find<BannerAd>(ExistingBanners, fields, "bannerAd")) ad->Raise(type, fields);
}

void BannerAd::Raise(NativeMessageType type, const Fields& fields) {
    using Type = NativeMessageType;
    switch (type) {
        case Type::AdDisplayed: return AdDisplayed.Raise(*this);
        case Type::AdClicked: return AdClicked.Raise(*this);
        case Type::AdFailedToDisplay: return AdFailedToDisplay.Raise(*this);
        case Type::AdFailedMemoryThreshold: return OnAdFailedMemoryThreshold(fields);
    }
}

// Null keeps the earlier place and only warns.
void BannerAd::SetPosition(const BannerRectangle* bannerRectangle) {
    if (bannerRectangle) SetPosition(bannerRectangle->Place());
    else
        Logger::LogWarning(
            engine::Format("SetPosition() of Banner Ad for {0} given null bannerRectangle.", SlotName()));
}

// Sends the stored place again on every call.
void BannerAd::Show() {
    const auto& [x, y, width, height] = _place.Area;
    engine::console.Plain(engine::Format("show Banner x {0} y {1} w {2} h {3} banner width {4} banner height {5}", x, y,
                                         width, height, _place.BannerWidth, _place.BannerHeight));
    NativeInterface::ShowBannerAd(Handle(), _place);
}

}    // namespace Vantor::Ads::Engine
