#pragma once
#include "ads/game/VideoRequest.h"
#include "analytics/game/ILocalTrackingService.h"
#include "engine/motion/tween.h"
#include "shell/screens/AutoDisplayController.h"
#include "store/StoreScreens.h"
#include "store/daily_bonus/IDailyBonusView.h"

namespace Tessaro {

class DailyBonusClaimEvent;
struct IAudioController;
struct IFortuneWheelService;
struct ITimingManager;
struct ITrackService;
class UserModel;

// Lets the player collect today's chips, or more of them after a video.
class DailyBonusController : public AutoDisplayController<IDailyBonusView, IDailyBonusListener>,
                             public IDailyBonusController,
                             public ITrackable,
                             public IAdRewardListener,
                             public IBackButtonClickable {
public:
    DailyBonusController(IServiceLocator& locator, IContext* context);

    bool IsPreconditionsSatisfied() const override;
    std::string TrackingName() const override { return "daily_bonus"; }
    std::int64_t GetRewardValue() const override { return _bonus->Ad ? _bonus->Ad->Prize : 0; }
    void OnClaim() override;
    void OnWatchAndClaim() override;
    void OnAndroidBack() override { OnClaim(); }

private:
    enum class Claim { None, Running, Done };

    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;

    void WatchAndClaim();
    void OnVideoStatusChange(RewardedVideoPlace place, RewardedVideoResult result);
    void ClaimWithVideo();
    void SendClaim();
    void OnClaimSucceeded();
    void Close();
    void TrackVideo(const char* step) const;
    void TrackClick(const char* button) const;

    const std::shared_ptr<DailyBonusData> _bonus;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IAudioController> _audioController;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<IRewardedAdService> _videos;
    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<IFortuneWheelService> _wheels;
    const std::shared_ptr<DailyBonusClaimEvent> _claimEvent;
    Claim _claim = Claim::None;
    LoadingHold _claimHold;
    bool _isVideoOwed = false;    // a video was watched before, but not rewarded
    bool _isSeeEventLogged = false;
    VideoRequest _videoRequest;
    engine::DelayedCall _closing;
};

}    // namespace Tessaro
