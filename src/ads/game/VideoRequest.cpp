/*
 * Keeps the screen covered while a player waits for a rewarded video. Wait takes the hold and
 * starts the timer; the wait ends when a video for this place starts playing, when the owner calls
 * EndWait, or when the timeout shows a message. The hold is the only record of whether someone is
 * waiting.
 */
#include "ads/game/VideoRequest.h"

#include <utility>

#include "ads/game/IPeloraService.h"
#include "shell/logging/Logger.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"

namespace Tessaro {

VideoRequest::VideoRequest(IServiceLocator& locator, RewardedVideoPlace place, std::string ownerName)
    : _place(place)
    , _ownerName(std::move(ownerName))
    , _videos(locator.Require<IRewardedAdService>())
    , _adsEngine(locator.Require<IPeloraService>())
    , _loadingController(locator.Require<ILoadingController>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _onVideoStatus(
          _videos->OnVideoStatusChanged.Subscribe([this](RewardedVideoPlace shown, RewardedVideoResult result) {
              // Videos started from other places, and other results for this one, leave the wait
              // running.
              if (shown == _place && result == RewardedVideoResult::Playing) EndWait();
          })) {}

bool VideoRequest::ReportClick() const {
    std::string funnelId;
    // Must run before the click is sent, as it also fills in the funnel id.
    const bool isAvailable = _videos->IsRewardedAdAvailable(funnelId);
    _adsEngine->Track().SendRewardedAdClicked(
        engine::EnumName(_place) + (isAvailable ? ":available" : ":not_available"), "", funnelId);
    return isAvailable;
}

void VideoRequest::Wait() {
    _hold = _loadingController->Hold();
    _timeout = engine::DelayedCall(RewardedVideoTimeoutSeconds, [this] { OnTimeout(); });
}

// True only for the call that really ended a wait; a second call returns false.
bool VideoRequest::EndWait() {
    _timeout.Cancel();
    return std::exchange(_hold, nullptr) != nullptr;
}

void VideoRequest::OnTimeout() {
    Logger::Info("[{0}] Rewarded Video Timeout", _ownerName);
    // The cover is released first, so the message doesn't come up while the screen is still held.
    _hold = nullptr;
    const auto popup = Messages::Notice(Util::Localized("video_not_ready_message")).Build();
    _basicPopupManager->CreateBasicPopup(popup);
}

}    // namespace Tessaro
