#include "lobby/home/HomeRewardedAd.h"

#include "ads/game/AdmobModel.h"
#include "ads/game/IHomeVideos.h"
#include "ads/game/IPeloraService.h"
#include "lobby/home/HomeScreen.h"
#include "shell/logging/Logger.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"

namespace Tessaro {

HomeRewardedAd::HomeRewardedAd(HomeScreen& screen, std::function<void()> onVideoLoaded)
    : _screen(screen)
    , _onVideoLoaded(std::move(onVideoLoaded))
    , _grants(screen.Locator->Require<AdmobModelList>())
    , _homeVideos(screen.Locator->Require<IHomeVideos>())
    , _videos(screen.Locator->Require<IRewardedAdService>())
    , _adsEngine(screen.Locator->Require<IPeloraService>()) {
    screen.Listen(_grants->OnListUpdated, [this](bool) { ShowGrant(); });
    screen.Listen(_videos->OnVideoStatusChanged,
                  [this](RewardedVideoPlace place, RewardedVideoResult result) { OnVideoStatus(place, result); });
    AskForNext();
}

void HomeRewardedAd::AskForNext() const { _homeVideos->AskForNext(); }

RewardedButtonState HomeRewardedAd::State() const {
    const auto& grant = _grants->GetAdmobModel();
    if (!grant || !_videos->IsSupported()) return {};
    RewardedButtonState state{.Remaining = grant->Remaining, .Reward = grant->Reward};
    if (grant->CooldownTime > 0) state.Cooldown = grant->CooldownLeft();
    return state;
}

void HomeRewardedAd::ShowGrant() {
    if (!_screen.View) return;
    std::string funnelId;
    if (_grants->GetAdmobModel() || _videos->IsRewardedAdAvailable(funnelId))
        _screen.View->SetInviteButtonActive(!State().IsVisible());
    ShowButton();
}

void HomeRewardedAd::ShowButton() {
    if (!_screen.View) return;
    const RewardedButtonState state = State();
    _screen.View->SetRewardedButtonState(state);
    if (!state.Cooldown && state.Remaining > 0 && !std::exchange(_isSeeEventLogged, true)) Track("see");
}

void HomeRewardedAd::Watch(const std::shared_ptr<IAdRewardListener>& listener) const {
    Track("click");
    std::string funnelId;
    const bool isAvailable = _videos->IsRewardedAdAvailable(funnelId);
    Logger::Info("[MainController]::OnRewardedButtonPressed IsRewardedAdAvailable: {0}", isAvailable);
    _adsEngine->Track().SendRewardedAdClicked(isAvailable ? "MainView:available" : "MainView:not_available", "",
                                              funnelId);
    if (isAvailable) return _videos->ShowRewardedAd(RewardedVideoPlace::MainView, listener);
    _screen.ShowPopup(Messages::Notice(Util::Localized("video_not_ready_message")));
}

void HomeRewardedAd::OnVideoStatus(RewardedVideoPlace place, RewardedVideoResult result) {
    using enum RewardedVideoResult;
    const bool isOurs = place == RewardedVideoPlace::MainView;
    if (result == Cancelled && isOurs) _screen.ShowPopup(Messages::Notice(Util::Localized("ads_cancelled_by_user")));
    if (result == Playing && isOurs) Track("ad_start");
    if (result == Loaded) _onVideoLoaded();
    ShowButton();
}

std::int64_t HomeRewardedAd::LastReward() const {
    return _grants->LastVerifiedModel ? _grants->LastVerifiedModel->Reward : 0;
}

void HomeRewardedAd::Track(const char* step) const {
    _screen.Track({.Counter = "ad_placement_performance", .Kingdom = "rewarded", .Phylum = "lobby", .Family = step});
}

}    // namespace Tessaro
