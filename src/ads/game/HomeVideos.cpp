#include "ads/game/HomeVideos.h"

#include <functional>

#include "ads/game/AdmobModel.h"
#include "server_link/models/UserModel.h"
#include "web_api/events/ads/AdmobDataEvent.h"
#include "web_api/events/ads/AdmobVerificationEvent.h"

namespace Tessaro {

HomeVideos::HomeVideos(IServiceLocator& locator)
    : _locator(locator)
    , _grants(locator.Require<AdmobModelList>())
    , _userModel(locator.Require<UserModel>())
    , _claims(locator)
    , _next(locator.Require<ITimingManager>(), [this] { return FetchNext(); })
    , _onVideoStatus(locator.Require<IRewardedAdService>()->OnVideoStatusChanged.Subscribe(
          std::bind_front(&HomeVideos::OnVideoStatus, this))) {}

// A claim may be answered after the sign-out: then the next player's home screen asks.
void HomeVideos::AskForNext() {
    if (_userModel->IsSignedIn() && !_claims.IsUnderWay()) engine::ReportIfFails(_next.Ask());
}

void HomeVideos::OnVideoStatus(RewardedVideoPlace place, RewardedVideoResult result) {
    const bool isOurs = place == RewardedVideoPlace::MainView || place == RewardedVideoPlace::WatchAdPopup;
    if (isOurs && result == RewardedVideoResult::Rewarded) engine::ReportIfFails(Claim(place));
}

engine::Task<> HomeVideos::Claim(RewardedVideoPlace place) {
    _next.Forget();
    const auto outcome =
        _claims.Send(std::make_shared<AdmobVerificationEvent>(_locator, place), [this] { AskForNext(); });
    _grants->RemoveAdmobModel();    // it is good for one video
    const ClaimAnswer answer = co_await outcome;
    if (answer != ClaimAnswer::NotYet) AskForNext();
}

engine::Task<HomeVideos::Failure> HomeVideos::FetchNext() {
    const auto last = _grants->GetAdmobModel();
    const Failure failure = KnownState::IfUnanswered(
        co_await Execute(std::make_shared<AdmobDataEvent>(_locator, RewardedVideoPlace::MainView)));
    // If there is no next video, a grant that only showed the countdown to one is removed.
    if (!failure && last && last->CooldownTime > 0 && last == _grants->GetAdmobModel()) _grants->RemoveAdmobModel();
    co_return failure;
}

}    // namespace Tessaro
