/*
 * Declares the controller behind the watch-ad popup, which is at once the view's listener, the
 * video's reward listener and a back button handler. Its state between calls is small: a request
 * that may be waiting for a video and a close that may be pending. The show and click history
 * lives in WatchAdVaroModel instead, so it doesn't depend on this object.
 */
#pragma once
#include "ads/game/AdScreens.h"
#include "ads/game/VideoRequest.h"
#include "ads/game/popups/WatchAdPopupView.h"
#include "analytics/game/ILocalTrackingService.h"
#include "engine/motion/tween.h"
#include "shell/screens/AutoDisplayController.h"

namespace Tessaro {

class AdmobModelList;
class IPrefs;
struct ITimingManager;
struct ITrackService;
class SettingsModel;
class UserModel;
struct WatchAdVaroModel;

// Invites the player to a video, a few times a day. `HomeVideos` has the reward verified.
class WatchAdPopupController : public AutoDisplayController<IWatchAdPopupView, IWatchAdPopupListener>,
                               public IWatchAdPopupController,
                               public ITrackable,
                               public IAdRewardListener,
                               public IBackButtonClickable {
public:
    WatchAdPopupController(IServiceLocator& locator, IContext* context);

    bool IsPreconditionsSatisfied() const override;
    std::string TrackingName() const override { return "watch_ad_popup"; }
    // Gives 0 while there is no grant.
    std::int64_t GetRewardValue() const override;
    void OnClosed() override;
    void OnWatchAdButtonPressed() override;
    // Back acts as the close button, including its tracking and its check for a loaded view.
    void OnAndroidBack() override { OnClosed(); }

private:
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;

    // Runs for videos of other places too, so the handler has to look at place where that matters.
    void OnVideoStatusChanged(RewardedVideoPlace place, RewardedVideoResult result);
    std::string Phylum() const;
    void TrackVideo(const char* step) const;
    void TrackClick(const char* button) const;

    const std::shared_ptr<IRewardedAdService> _videos;
    const std::shared_ptr<AdmobModelList> _grants;
    const std::shared_ptr<WatchAdVaroModel> _model;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<SettingsModel> _settings;
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    // Holds the wait for a video after a press found none; OnViewUnloadStarted ends it.
    VideoRequest _videoRequest;
    // Active from the reward until the popup closes, which also locks the watch button.
    engine::DelayedCall _closing;
};

}    // namespace Tessaro
