/*
 * Pays for a free spin with a rewarded video and then claims the spin. Pay prepares the claim,
 * shows the video and waits until OnVideoStatusChanged hands it the result. The claim outlives a
 * failed or cancelled video, so a reward that comes afterwards is still claimed, and OnPaidLate
 * tells of it.
 */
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
    , _claims(locator)
    , _onVideoStatus(
          _videos->OnVideoStatusChanged.Subscribe(std::bind_front(&FreeSpinPayment::OnVideoStatusChanged, this))) {}

engine::Task<WheelPayment> FreeSpinPayment::Pay(int segment, const FortuneWheelAdData& grant,
                                                const std::shared_ptr<IAdRewardListener>& listener) {
    using enum RewardedVideoResult;
    if (IsClaiming()) co_return WheelPayment::Refused("the last free spin is still being claimed");
    std::string funnelId;
    const bool isAvailable = _videos->IsRewardedAdAvailable(funnelId);
    _adsEngine->Track().SendRewardedAdClicked(
        engine::EnumName(RewardedVideoPlace::FortuneWheel) + (isAvailable ? ":available" : ":not_available"), "",
        funnelId);
    if (!isAvailable) co_return WheelPayment::Refused("no rewarded ad available", ErrorType::NoAdAvailable);

    // Made now, with the grant of this video: the next grant may come while it plays.
    _claim =
        std::make_shared<FortuneWheelPurchaseEvent>(_locator, WheelType::Free, segment, grant.Token, grant.Timestamp);
    // The task is taken before the video is shown, because a report may come during that call and
    // empties _video.
    const auto video = _video.emplace().Task();
    _videos->ShowRewardedAd(RewardedVideoPlace::FortuneWheel, listener);
    const RewardedVideoResult result = co_await video;
    if (result == Failed) co_return WheelPayment::Refused("rewarded ad failed", ErrorType::NoAdAvailable);
    if (result == Cancelled) co_return WheelPayment::Refused("rewarded ad cancelled");
    const ClaimAnswer answer = co_await Claim();
    if (answer == ClaimAnswer::Refused) co_return WheelPayment::Unanswered(Error(ErrorType::Default, "refused"));
    co_return WheelPayment();
}

engine::Task<ClaimAnswer> FreeSpinPayment::Claim() {
    // Moving the claim out means that one video is claimed once, even if its reward is reported
    // again.
    return _claims.Send(std::exchange(_claim, nullptr), [this] { OnPaidLate.RaiseGuarded(); });
}

engine::Task<> FreeSpinPayment::ClaimLateVideo() {
    const ClaimAnswer answer = co_await Claim();
    // With NotYet the callback given in Claim is left to raise the event later.
    if (answer != ClaimAnswer::NotYet) OnPaidLate.RaiseGuarded();
}

void FreeSpinPayment::OnVideoStatusChanged(RewardedVideoPlace place, RewardedVideoResult result) {
    using enum RewardedVideoResult;
    if (place != RewardedVideoPlace::FortuneWheel || (result != Failed && result != Cancelled && result != Rewarded))
        return;
    // After Failed and then Rewarded, the first report ends Pay's wait and the second goes to
    // ClaimLateVideo.
    if (const auto video = std::exchange(_video, std::nullopt)) video->SetResult(result);
    else if (result == Rewarded && _claim) engine::ReportIfFails(ClaimLateVideo());
}

void FreeSpinPayment::Clear() {
    EndTasks();
    DropVideo();
    // Without its claim, a reward that arrives after this is ignored.
    _claim = nullptr;
}

}    // namespace Tessaro
