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

    engine::Event<> OnPaidLate;    // the video, or the answer to its claim, came when nobody waited

    // Counts as paid when the claim gets no answer: the spin comes later.
    engine::Task<WheelPayment> Pay(int segment, const FortuneWheelAdData& grant,
                                   const std::shared_ptr<IAdRewardListener>& listener);
    bool AwaitsVideo() const { return _video.has_value(); }
    bool IsClaiming() const { return _claims.IsUnderWay(); }    // the grant can't be used for another video
    void DropVideo() { _video.reset(); }                        // the task of Pay that waits for it never ends
    void Clear();                                               // the same, also while a claim waits for its answer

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
