#include "store/daily_bonus/DailyBonusController.h"

#include <utility>

#include "analytics/game/ITrackService.h"
#include "server_link/models/UserModel.h"
#include "shell/audio/IAudioController.h"
#include "shell/events/ITimingManager.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "store/wheel/IFortuneWheelService.h"
#include "web_api/events/bonus/DailyBonusClaimEvent.h"

namespace Tessaro {

DailyBonusController::DailyBonusController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context, {ViewName::DailyBonusNewView, Constants::AutoViewPriority::DailyBonus})
    , _bonus(locator.Require<DailyBonusData>())
    , _userModel(locator.Require<UserModel>())
    , _audioController(locator.Require<IAudioController>())
    , _trackService(locator.Require<ITrackService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _videos(locator.Require<IRewardedAdService>())
    , _loadingController(locator.Require<ILoadingController>())
    , _timingManager(locator.Require<ITimingManager>())
    , _wheels(locator.Require<IFortuneWheelService>())
    , _claimEvent(std::make_shared<DailyBonusClaimEvent>(locator))
    , _videoRequest(locator, RewardedVideoPlace::DailyBonus, "DailyBonusController") {}

bool DailyBonusController::IsPreconditionsSatisfied() const {
    return _bonus->Show() && AutoDisplayController::IsPreconditionsSatisfied();
}

void DailyBonusController::OnViewLoaded() {
    // If the video had been paid, his days in a row would have gone on.
    const auto& video = _bonus->UnpaidVideo;
    _isVideoOwed = _bonus->Ad && video && video->first == _userModel->UserId && _bonus->Sequence <= video->second;
    auto prizes = _bonus->TotalBonusByDay;
    for (auto& [day, chips] : prizes)
        if (day == std::to_string(_bonus->Sequence))
            chips = chips.value_or(_bonus->TotalBonus) + (_isVideoOwed ? _bonus->Ad->Prize : 0);
    _popupView->SetDailyBonusData(prizes, _bonus->Sequence);
    WhileLoaded(_videos->OnVideoStatusChanged, std::bind_front(&DailyBonusController::OnVideoStatusChange, this));
    WhileLoaded(_claimEvent->OnSucceeded, [this] { OnClaimSucceeded(); });
    WhileLoaded(_claimEvent->OnFailed, [this](const Error&) { Close(); });
}

void DailyBonusController::OnViewShown() {
    AutoDisplayController::OnViewShown();
    const bool hasVideo = _bonus->Ad && !_isVideoOwed && _videos->IsSupported();
    _popupView->SetAdmobData(hasVideo ? GetRewardValue() + _bonus->TotalBonus : 0, hasVideo, LayoutOption::Default);
    if (hasVideo && !std::exchange(_isSeeEventLogged, true)) TrackVideo("see");
    _trackService->Track({.Counter = "view",
                          .Kingdom = _localTrackingService->GetParentPath(),
                          .Phylum = TrackingName(),
                          .Class = std::to_string(_bonus->Sequence),
                          .Genus = _userModel->Genus()});
}

void DailyBonusController::OnViewUnloadStarted() {
    _closing.Cancel();
    _videoRequest.EndWait();
    _videos->WithdrawRewardedAd(RewardedVideoPlace::DailyBonus);
    _claim = Claim::None;
    _claimHold = nullptr;
}

void DailyBonusController::OnClaim() {
    if (!ViewLoaded() || _claim != Claim::None) return;
    TrackClick("accept");
    _videos->WithdrawRewardedAd(RewardedVideoPlace::DailyBonus);    // it would earn nothing any more
    _bonus->IsAdWatched = _isVideoOwed;
    _bonus->UnpaidVideo.reset();    // tried once: should the backend refuse the video, the next claim goes without it
    SendClaim();
}

void DailyBonusController::OnWatchAndClaim() {
    if (!ViewLoaded() || _claim != Claim::None) return;
    Logger::Info("[DailyBonusController]::OnWatchAndClaim");
    if (_videoRequest.ReportClick()) WatchAndClaim();
    else _videoRequest.Wait();
}

void DailyBonusController::WatchAndClaim() {
    _videos->ShowRewardedAd(RewardedVideoPlace::DailyBonus,
                            std::shared_ptr<IAdRewardListener>(shared_from_this(), this));
    TrackVideo("click");
    TrackClick("ad_watch");
}

void DailyBonusController::OnVideoStatusChange(RewardedVideoPlace place, RewardedVideoResult result) {
    using enum RewardedVideoResult;
    if (result == Rewarded && _claim == Claim::None) ClaimWithVideo();
    if (result == Loaded && _videoRequest.EndWait()) WatchAndClaim();
    if (result == Playing && place == RewardedVideoPlace::DailyBonus) TrackVideo("ad_start");
}

void DailyBonusController::ClaimWithVideo() {
    _popupView->DeactivateRewardButton();
    _bonus->IsAdWatched = _bonus->Ad.has_value();
    if (_bonus->Ad) _bonus->UnpaidVideo.emplace(_userModel->UserId, _bonus->Sequence);
    SendClaim();
}

void DailyBonusController::SendClaim() {
    _claim = Claim::Running;
    _claimHold = _loadingController->Hold();
    _claimEvent->Execute();
}

void DailyBonusController::OnClaimSucceeded() {
    constexpr double secondsUntilClosed = 1.5;
    _claim = Claim::Done;
    _claimHold = nullptr;
    _popupView->CompleteClaimed();
    _popupView->DeactivateRewardButton();
    _closing = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(secondsUntilClosed), [this] { Close(); });
    _audioController->PlaySfx(AudioClipType::Coins);
}

// The wheel opens only here, not when the popup ends with its context.
void DailyBonusController::Close() {
    Context->Close<IDailyBonusController>();
    if (_wheels->WheelPurchaseCount() == 0 && _wheels->IsAnyWheelAvailable())
        Context->Open<IFortuneWheelScrollController>();
}

void DailyBonusController::TrackVideo(const char* step) const {
    _trackService->Track({.Counter = "ad_placement_performance",
                          .Kingdom = "rewarded",
                          .Phylum = TrackingName(),
                          .Family = step,
                          .Genus = _userModel->Genus()});
}

void DailyBonusController::TrackClick(const char* button) const {
    _trackService->Track({.Counter = "click",
                          .Kingdom = _localTrackingService->GetParentPath(),
                          .Phylum = TrackingName(),
                          .Class = button,
                          .Family = std::to_string(_bonus->Sequence),
                          .Genus = _userModel->Genus()});
}

}    // namespace Tessaro
