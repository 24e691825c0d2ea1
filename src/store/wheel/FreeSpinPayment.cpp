#include "store/wheel/FreeSpinPayment.h"

#include <functional>
#include <utility>

#include "ads/game/IPeloraService.h"
#include "web_api/events/bonus/FortuneWheelPurchaseEvent.h"

namespace Tessaro {

FreeSpinPayment::FreeSpinPayment(IServiceLocator& locator)
    : _locator(locator)
    , _videos(locator.Require<IRewardedAdService>())
    , _adsEngine(locator.Require<IPeloraService>())
    , _onVideoStatus(
          _videos->OnVideoStatusChanged.Subscribe(std::bind_front(&FreeSpinPayment::OnVideoStatusChanged, this))) {}

engine::Task<WheelPayment> FreeSpinPayment::Pay(int segment, const FortuneWheelAdData& grant,
                                                const std::shared_ptr<IAdRewardListener>& listener) {
    using enum RewardedVideoResult;
    const FortuneWheelAdData ownGrant = grant;    // the next one may come while the video plays
    std::string funnelId;
    const bool isAvailable = _videos->IsRewardedAdAvailable(funnelId);
    _adsEngine->Track().SendRewardedAdClicked(
        engine::EnumName(RewardedVideoPlace::FortuneWheel) + (isAvailable ? ":available" : ":not_available"), "",
        funnelId);
    if (!isAvailable) co_return WheelPayment::Refused("no rewarded ad available", ErrorType::NoAdAvailable);

    const auto video = _video.emplace().Task();
    _videos->ShowRewardedAd(RewardedVideoPlace::FortuneWheel, listener);
    const RewardedVideoResult result = co_await video;
    if (result == Failed) co_return WheelPayment::Refused("rewarded ad failed", ErrorType::NoAdAvailable);
    if (result == Cancelled) co_return WheelPayment::Refused("rewarded ad cancelled");
    co_return co_await Claim(segment, ownGrant);
}

engine::Task<WheelPayment> FreeSpinPayment::Claim(int segment, FortuneWheelAdData grant) {
    const Failure failure = co_await Execute(
        std::make_shared<FortuneWheelPurchaseEvent>(_locator, WheelType::Free, segment, grant.Token, grant.Timestamp));
    co_return failure ? WheelPayment::Unanswered(*failure) : WheelPayment();
}

void FreeSpinPayment::OnVideoStatusChanged(RewardedVideoPlace place, RewardedVideoResult result) {
    using enum RewardedVideoResult;
    if (place != RewardedVideoPlace::FortuneWheel || (result != Failed && result != Cancelled && result != Rewarded))
        return;
    if (const auto video = std::exchange(_video, std::nullopt)) video->SetResult(result);
}

void FreeSpinPayment::Clear() {
    EndTasks();
    DropVideo();
}

}    // namespace Tessaro
