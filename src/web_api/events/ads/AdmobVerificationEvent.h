#pragma once
#include <memory>

#include "ads/game/IRewardedAdService.h"
#include "shell/locator/IServiceLocator.h"
#include "web_api/events/ChipClaimEvent.h"
#include "web_api/http/WebError.h"
#include "web_api/responses/AdResponses.h"

namespace Tessaro {

struct AdmobModel;
class AdmobModelList;
class UserModel;

// Claims the chips of the active grant after its video was watched. Without a grant it fails at once. Run again, it
// sends the same claim.
class AdmobVerificationEvent : public ChipClaimEvent<AdmobVerificationResponse> {
public:
    AdmobVerificationEvent(IServiceLocator& locator, RewardedVideoPlace place);
    void Execute() override;

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const AdmobVerificationResponse& answer) override;
    void OnNullAnswer() override { FailClaim(Error(ErrorType::Default, "response is null", /*isUnanswered=*/true)); }
    void OnWebRequestFailure(const WebError& error) override { FailClaim(error); }

    const std::shared_ptr<AdmobModelList> _admobModels;
    const std::shared_ptr<UserModel> _userModel;
    const RewardedVideoPlace _place;
    std::shared_ptr<const AdmobModel> _grant;
};

}    // namespace Tessaro
