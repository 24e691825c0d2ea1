/*
 * Fetches a video grant and hands it to the shared AdmobModelList. The list's removal count is
 * noted with the request and compared when the answer comes, so that an outdated grant isn't put
 * back. A null answer puts null in the grant's place and fails the event.
 */
#include "web_api/events/ads/AdmobDataEvent.h"

#include "ads/game/AdmobModel.h"
#include "server_link/models/UserModel.h"
#include "web_api/requests/AdRequests.h"

namespace Tessaro {

AdmobDataEvent::AdmobDataEvent(IServiceLocator& locator, RewardedVideoPlace place)
    : BackendEvent(locator)
    , _admobModels(locator.Require<AdmobModelList>())
    , _userModel(locator.Require<UserModel>())
    , _place(place) {}

std::shared_ptr<WebRequest> AdmobDataEvent::GenerateRequest() {
    _removalsBefore = _admobModels->RemovalCount();
    return std::make_shared<AdmobDataRequest>(_userModel->UserId);
}

void AdmobDataEvent::OnAnswer(const AdmobDataResponse& answer) {
    // With 2 removals at the request and 3 now, the answer may describe a grant that is already
    // spent, so the list is left alone.
    if (_admobModels->RemovalCount() != _removalsBefore) return FailWith("The video was watched meanwhile");
    const AdmobModel grant{.Place = _place,
                           .Id = answer.Id,
                           .Remaining = answer.Remaining,
                           .Token = answer.Token,
                           .Timestamp = answer.CreatedAt,
                           .Reward = answer.Prize,
                           .Uid = _userModel->UserId,
                           .CooldownTime = answer.WaitingTime};
    // With 0 remaining there is nothing to watch: the list gets null, yet the event succeeds.
    _admobModels->AddAdmobModel(grant.Remaining != 0 ? std::make_shared<AdmobModel>(grant) : nullptr);
    OnEventSucceeded();
}

void AdmobDataEvent::OnNullAnswer() {
    _admobModels->AddAdmobModel(nullptr);
    FailWith("response is null");
}

}    // namespace Tessaro
