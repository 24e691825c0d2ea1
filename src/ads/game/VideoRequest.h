#pragma once
#include <memory>
#include <string>

#include "ads/game/IRewardedAdService.h"
#include "engine/motion/tween.h"
#include "shell/screens/ILoadingController.h"

namespace Tessaro {

struct IBasicPopupManager;
struct IPeloraService;

// A popup's button for a rewarded video: counts the click, and lets the player wait a while when no video is ready.
class VideoRequest {
public:
    static constexpr int RewardedVideoTimeoutSeconds = 7;

    // `ownerName` is the popup's, for the log.
    VideoRequest(IServiceLocator& locator, RewardedVideoPlace place, std::string ownerName);

    bool ReportClick() const;    // whether a video is ready
    void Wait();                 // covers the screen; after the timeout a message says that there is no video
    bool EndWait();              // whether the player was waiting
    bool IsWaiting() const { return _hold != nullptr; }

private:
    void OnTimeout();

    const RewardedVideoPlace _place;
    const std::string _ownerName;
    const std::shared_ptr<IRewardedAdService> _videos;
    const std::shared_ptr<IPeloraService> _adsEngine;
    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    LoadingHold _hold;    // covers the screen while the player waits
    engine::DelayedCall _timeout;
    engine::Subscription _onVideoStatus;
};

}    // namespace Tessaro
