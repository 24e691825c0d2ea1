#include "lobby/feedback/RateUsController.h"

#include "engine/base/clock.h"
#include "lobby/feedback/IReviewService.h"
#include "lobby/models/FeedbackModel.h"
#include "server_link/models/UserModel.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

RateUsController::RateUsController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context, {ViewName::RateUs, Constants::AutoViewPriority::RateUs})
    , _prefs(locator.Require<IPrefs>())
    , _userModel(locator.Require<UserModel>())
    , _feedbackModel(locator.Require<FeedbackModel>())
    , _reviewService(locator.Require<IReviewService>()) {}

bool RateUsController::IsPreconditionsSatisfied() const {
    constexpr std::int64_t pauseSeconds = 7 * 24 * 60 * 60;
    if (!AutoDisplayController::IsPreconditionsSatisfied()) return false;
    if (_prefs->GetData(Constants::PrefKeyIsUserRated, false)) return false;
    if (_userModel->LastGameStatus == LastGameStatus::None) return false;
    const std::int64_t lastSeen = _prefs->GetLong(Constants::PrefKeyRateUsLastSeen);
    return lastSeen == 0 || lastSeen <= engine::clock.UnixSeconds() - pauseSeconds;
}

void RateUsController::OnRateUsButtonClicked(int starRate) {
    constexpr int highestLowRating = 3;
    Context->Close<IRateUsController>();
    _prefs->SetData(Constants::PrefKeyIsUserRated, true);
    if (starRate > highestLowRating || !_userModel->IsRateUsActive) return _reviewService->ShowReview();
    _feedbackModel->Origin = "review";
    Context->Open<IFeedbackController>();
}

void RateUsController::OnLaterButtonClicked() {
    _prefs->SetLong(Constants::PrefKeyRateUsLastSeen, engine::clock.UnixSeconds());
    Context->Close<IRateUsController>();
}

}    // namespace Tessaro
