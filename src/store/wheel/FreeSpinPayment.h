#pragma once
#include <optional>

#include "ads/game/IRewardedAdService.h"
#include "shell/events/EventAwaiter.h"
#include "shell/locator/IServiceLocator.h"
#include "store/models/FortuneWheelUserData.h"
#include "store/wheel/WheelPayment.h"

namespace Tessaro {

struct IPeloraService;

// Pays for a free spin: the player watches a video, which is then claimed at the backend.
class FreeSpinPayment : public EventAwaiter {
public:
    explicit FreeSpinPayment(IServiceLocator& locator);

    engine::Task<WheelPayment> Pay(int segment, const FortuneWheelAdData& grant,
                                   const std::shared_ptr<IAdRewardListener>& listener);
    bool AwaitsVideo() const { return _video.has_value(); }
    void DropVideo() { _video.reset(); }    // who waits for that payment gets no answer
    void Clear();                           // nor does anybody else

private:
    engine::Task<WheelPayment> Claim(int segment, FortuneWheelAdData grant);
    void OnVideoStatusChanged(RewardedVideoPlace place, RewardedVideoResult result);

    IServiceLocator& _locator;
    const std::shared_ptr<IRewardedAdService> _videos;
    const std::shared_ptr<IPeloraService> _adsEngine;
    std::optional<engine::TaskSource<RewardedVideoResult>> _video;    // from the press until the video has ended
    engine::Subscription _onVideoStatus;
};

}    // namespace Tessaro
