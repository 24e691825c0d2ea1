#pragma once
#include <optional>

#include "ads/game/IRewardedAdService.h"
#include "shell/locator/IServiceLocator.h"
#include "store/models/FortuneWheelUserData.h"
#include "store/wheel/WheelPayment.h"
#include "web_api/events/RepeatedClaims.h"

namespace Tessaro {

struct IPeloraService;

// Pays for a free spin: the player watches a video, which is then claimed at the backend.
class FreeSpinPayment : public engine::TaskOwner {
public:
    explicit FreeSpinPayment(IServiceLocator& locator);

    engine::Event<> OnPaidLate;    // when nobody waited any more: for the video, or for the answer to its claim

    // Without an answer to the claim it counts as paid: the spin comes later.
    engine::Task<WheelPayment> Pay(int segment, const FortuneWheelAdData& grant,
                                   const std::shared_ptr<IAdRewardListener>& listener);
    bool AwaitsVideo() const { return _video.has_value(); }
    bool IsClaiming() const { return _claims.IsUnderWay(); }    // the grant can't be used for another video
    void DropVideo() { _video.reset(); }                        // who waits for that payment gets no answer
    void Clear();                                               // nor does anybody else

private:
    engine::Task<ClaimAnswer> Claim();
    engine::Task<> ClaimLateVideo();
    void OnVideoStatusChanged(RewardedVideoPlace place, RewardedVideoResult result);

    IServiceLocator& _locator;
    const std::shared_ptr<IRewardedAdService> _videos;
    const std::shared_ptr<IPeloraService> _adsEngine;
    RepeatedClaims _claims;
    std::shared_ptr<QueueableEvent> _claim;                           // of the last video, until it is sent
    std::optional<engine::TaskSource<RewardedVideoResult>> _video;    // from the press until the video has ended
    engine::Subscription _onVideoStatus;
};

}    // namespace Tessaro
