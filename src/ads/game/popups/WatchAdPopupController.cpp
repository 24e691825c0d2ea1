/*
 * Offers the player a rewarded video, starts it on request and closes the popup shortly after the
 * reward. IsPreconditionsSatisfied reads the show history in the shared model, and OnViewShown
 * adds to it. A press either shows a video at once or leaves _videoRequest waiting for one, and
 * the video's progress comes back through OnVideoStatusChanged. Unloading ends both the wait and
 * the delayed close.
 */
#include "ads/game/popups/WatchAdPopupController.h"

#include "ads/game/AdmobModel.h"
#include "analytics/game/ITrackService.h"
#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/models/UserModel.h"
#include "shell/events/ITimingManager.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "shell/utils/IsRecent.h"
#include "store/models/PromotionModels.h"

namespace Tessaro {

WatchAdPopupController::WatchAdPopupController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context, {ViewName::WatchAdPopupView, Constants::AutoViewPriority::WatchAdPopup})
    , _videos(locator.Require<IRewardedAdService>())
    , _grants(locator.Require<AdmobModelList>())
    , _model(locator.Require<WatchAdVaroModel>())
    , _userModel(locator.Require<UserModel>())
    , _settings(locator.Require<SettingsModel>())
    , _prefs(locator.Require<IPrefs>())
    , _timingManager(locator.Require<ITimingManager>())
    , _trackService(locator.Require<ITrackService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _videoRequest(locator, RewardedVideoPlace::WatchAdPopup, "WatchAdPopupController") {}

bool WatchAdPopupController::IsPreconditionsSatisfied() const {
    constexpr double minutesBetweenShowings = 5;
    if (!AutoDisplayController::IsPreconditionsSatisfied()) return false;
    // A video alone is not enough: without an admob model there would be no reward to offer. The
    // call needs funnelId as an argument, but its value is not read here.
    if (std::string funnelId; !_videos->IsRewardedAdAvailable(funnelId) || !_grants->GetAdmobModel()) {
        Logger::Info("WatchAdPopupController ad not available or no admob model present yet!");
        return false;
    }
    // A showing at 12:00 blocks another at 12:03. The log text repeats the 5, so change both
    // together.
    if (IsRecent(_model->LastShowTime, engine::TimeSpan::FromMinutes(minutesBetweenShowings))) {
        Logger::Info("WatchAdPopupController last ad show time less than 5 minutes");
        return false;
    }
    const bool isNotEnough = _model->Source == PopupSource::NotEnoughChip;
    // MayShow gets 1 when the player ran out of chips and 3 for every other source.
    if (!_model->MayShow(isNotEnough ? 1 : 3)) {
        Logger::Info("WatchAdPopupController not intended to show!");
        return false;
    }
    // Used for the log only; a source that is neither MainMenu nor NotEnoughChip is logged as
    // "after game".
    const char* const visit = _model->Source == PopupSource::MainMenu ? "main menu" : "after game";
    Logger::Info("WatchAdPopupController show for {0}", isNotEnough ? "not enough" : visit);
    return true;
}

void WatchAdPopupController::OnViewLoaded() {
    // The handler is bound to this, so its subscription is tied to the loaded view.
    WhileLoaded(_videos->OnVideoStatusChanged, std::bind_front(&WatchAdPopupController::OnVideoStatusChanged, this));
}

void WatchAdPopupController::OnViewShown() {
    AutoDisplayController::OnViewShown();
    _popupView->SetTitleImage(_settings->LanguageCode());
    // Counted once the popup is on screen, so one that loads without being shown doesn't use up a
    // showing. The user id keeps accounts on one device apart.
    _model->CountShowing(*_prefs, WatchAdVaroModel::Keys, _userModel->UserId);
}

void WatchAdPopupController::OnViewUnloadStarted() {
    _videoRequest.EndWait();
    // The delayed call captures this and closes the popup, so it must not fire once the view is
    // going away.
    _closing.Cancel();
}

std::int64_t WatchAdPopupController::GetRewardValue() const {
    const auto& grant = _grants->GetAdmobModel();
    // Zero stands for "no grant yet"; the model can be absent even though the preconditions asked
    // for it earlier.
    return grant ? grant->Reward : 0;
}

void WatchAdPopupController::OnWatchAdButtonPressed() {
    if (_closing.IsActive()) return;    // a second video would earn nothing
    TrackVideo("click");
    const bool isAvailable = _videoRequest.ReportClick();
    Logger::Info("[WatchAdPopupController]::OnRewardedButtonPressed IsRewardedAdAvailable: {0}", isAvailable);
    // Ends the press here: "click" has been tracked, but no click time is stored and no "ad_watch"
    // is sent.
    if (!isAvailable) return _videoRequest.Wait();
    _model->LastClickTime = engine::clock.LocalNow();
    // Written to the model for this run and to the prefs for later ones, under a key made from the
    // user id.
    _prefs->SetData(engine::Format(WatchAdVaroModel::Keys.LastClick, _userModel->UserId), _model->LastClickTime);
    _videos->ShowRewardedAd(RewardedVideoPlace::WatchAdPopup,
                            std::shared_ptr<IAdRewardListener>(shared_from_this(), this));
    TrackClick("ad_watch");
}

void WatchAdPopupController::OnVideoStatusChanged(RewardedVideoPlace place, RewardedVideoResult result) {
    constexpr double secondsUntilClosed = 2;
    // The pause leaves the popup up for two seconds after the reward. While it runs, _closing is
    // active and further presses are ignored. This close bypasses OnClosed, so no "close" click is
    // tracked.
    if (result == RewardedVideoResult::Rewarded)
        _closing = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(secondsUntilClosed),
                                              [this] { Context->Close<IWatchAdPopupController>(); });
    // The place is checked so that videos started elsewhere don't count as starts for this popup.
    if (result == RewardedVideoResult::Playing && place == RewardedVideoPlace::WatchAdPopup) TrackVideo("ad_start");
}

void WatchAdPopupController::OnClosed() {
    // A back press can arrive before the view is loaded, when there is nothing to close.
    if (!ViewLoaded()) return;
    TrackClick("close");    // before the popup closes, as the count names the page below it
    Context->Close<IWatchAdPopupController>();
}

// Puts the source behind the tracking name, so both kinds of event can be split by what opened the
// popup.
std::string WatchAdPopupController::Phylum() const { return TrackingName() + ":" + engine::EnumName(_model->Source); }

// Reports the video's steps, "click" and "ad_start"; presses of the popup's buttons go through
// TrackClick under another counter.
void WatchAdPopupController::TrackVideo(const char* step) const {
    _trackService->Track({.Counter = "ad_placement_performance",
                          .Kingdom = "rewarded",
                          .Phylum = Phylum(),
                          .Family = step,
                          .Genus = _userModel->Genus()});
}

void WatchAdPopupController::TrackClick(const char* button) const {
    _trackService->Track({.Counter = "click",
                          .Kingdom = _localTrackingService->GetParentPath(),
                          .Phylum = Phylum(),
                          .Class = button,
                          .Genus = _userModel->Genus()});
}

}    // namespace Tessaro
