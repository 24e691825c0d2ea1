#pragma once
#include <memory>

#include "ads/game/IRewardedAdService.h"
#include "web_api/events/BackendEvent.h"
#include "web_api/responses/AdResponses.h"

namespace Tessaro {

class AdmobModelList;
class UserModel;

// Asks for a video that the player may watch for chips. It can be run again and again.
class AdmobDataEvent : public BackendEvent<AdmobDataResponse> {
public:
    AdmobDataEvent(IServiceLocator& locator, RewardedVideoPlace place);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const AdmobDataResponse& answer) override;
    void OnNullAnswer() override;

    const std::shared_ptr<AdmobModelList> _admobModels;
    const std::shared_ptr<UserModel> _userModel;
    const RewardedVideoPlace _place;
    int _removalsBefore = 0;
};

}    // namespace Tessaro
