#pragma once
#include <functional>
#include <memory>

#include "ads/game/IRewardedAdService.h"
#include "lobby/home/IMainView.h"

namespace Tessaro {

class AdmobModelList;
class HomeScreen;
struct IHomeVideos;
struct IPeloraService;

// The button that offers chips for a video. The invite button is there whenever this one isn't.
class HomeRewardedAd {
public:
    HomeRewardedAd(HomeScreen& screen, std::function<void()> onVideoLoaded);

    void AskForNext() const;
    void ShowGrant();
    void Watch(const std::shared_ptr<IAdRewardListener>& listener) const;
    std::int64_t LastReward() const;

private:
    RewardedButtonState State() const;
    void ShowButton();
    void OnVideoStatus(RewardedVideoPlace place, RewardedVideoResult result);
    void Track(const char* step) const;

    HomeScreen& _screen;
    const std::function<void()> _onVideoLoaded;
    const std::shared_ptr<AdmobModelList> _grants;
    const std::shared_ptr<IHomeVideos> _homeVideos;
    const std::shared_ptr<IRewardedAdService> _videos;
    const std::shared_ptr<IPeloraService> _adsEngine;
    bool _isSeeEventLogged = false;
};

}    // namespace Tessaro
