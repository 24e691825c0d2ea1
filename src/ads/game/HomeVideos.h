#pragma once
#include <memory>

#include "ads/game/IHomeVideos.h"
#include "ads/game/IRewardedAdService.h"
#include "shell/events/KnownState.h"
#include "web_api/events/RepeatedClaims.h"

namespace Tessaro {

class AdmobModelList;
class UserModel;

// Claims the chips of watched videos, and knows which one may be watched next, whatever screen is open.
class HomeVideos : public IHomeVideos, public IClearable, public EventAwaiter {
public:
    explicit HomeVideos(IServiceLocator& locator);

    void AskForNext() override;
    void Clear() override { _next.Forget(); }

private:
    void OnVideoStatus(RewardedVideoPlace place, RewardedVideoResult result);
    engine::Task<> Claim(RewardedVideoPlace place);
    engine::Task<Failure> FetchNext();

    IServiceLocator& _locator;
    const std::shared_ptr<AdmobModelList> _grants;
    const std::shared_ptr<UserModel> _userModel;
    RepeatedClaims _claims;
    KnownState _next;
    engine::Subscription _onVideoStatus;
};

}    // namespace Tessaro
