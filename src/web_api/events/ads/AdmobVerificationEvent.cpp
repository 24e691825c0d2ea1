/*
 * Proves a watched video to the backend with the token and timestamp of its grant. Execute picks
 * the grant before the base class awaits the credit and sends the request. A status other than 1
 * takes that credit back and leaves the grant in the list.
 */
#include "web_api/events/ads/AdmobVerificationEvent.h"

#include "ads/game/AdmobModel.h"
#include "server_link/models/UserModel.h"
#include "web_api/requests/AdRequests.h"

namespace Tessaro {

AdmobVerificationEvent::AdmobVerificationEvent(IServiceLocator& locator, RewardedVideoPlace place)
    : ChipClaimEvent(locator)
    , _admobModels(locator.Require<AdmobModelList>())
    , _userModel(locator.Require<UserModel>())
    , _place(place) {}

void AdmobVerificationEvent::Execute() {
    // Kept between runs, so a repeat sends the same token even if the list has a newer grant.
    if (!_grant) _grant = _admobModels->GetAdmobModel();
    // Has to precede the base call, which would await a credit, and GenerateRequest, which
    // dereferences the grant.
    if (!_grant) return OnEventFailed(Error(ErrorType::NoAdAvailable));
    ChipClaimEvent::Execute();
}

std::shared_ptr<WebRequest> AdmobVerificationEvent::GenerateRequest() {
    return std::make_shared<AdmobVerificationRequest>(_userModel->UserId, _grant->Token, _grant->Timestamp,
                                                      _place == RewardedVideoPlace::DailyBonus);
}

void AdmobVerificationEvent::OnAnswer(const AdmobVerificationResponse& answer) {
    if (answer.Status != 1) return FailClaim(Error(ErrorType::Default, answer.Error));
    _admobModels->LastVerifiedModel = _grant;
    // A newer grant may have come in during the request, and it must stay.
    if (_admobModels->GetAdmobModel() == _grant) _admobModels->RemoveAdmobModel();
    OnEventSucceeded();
}

}    // namespace Tessaro
