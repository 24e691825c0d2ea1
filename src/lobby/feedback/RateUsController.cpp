#include "lobby/feedback/RateUsController.h"

#include "engine/base/clock.h"
#include "lobby/feedback/IReviewService.h"
#include "lobby/models/FeedbackModel.h"
#include "server_link/models/UserModel.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "social/models/TournamentOffersModel.h"

namespace Tessaro {

RateUsController::RateUsController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context, {ViewName::RateUs, Constants::AutoViewPriority::RateUs})
    , _prefs(locator.Require<IPrefs>())
    , _userModel(locator.Require<UserModel>())
    , _feedbackModel(locator.Require<FeedbackModel>())
    , _tournamentOffersModel(locator.Require<TournamentOffersModel>())
    , _reviewService(locator.Require<IReviewService>()) {}

bool RateUsController::IsPreconditionsSatisfied() const {
    constexpr std::int64_t pauseSeconds = 7 * 24 * 60 * 60;
    if (!AutoDisplayController::IsPreconditionsSatisfied()) return false;
    if (_prefs->GetData(Constants::PrefKeyIsUserRated, false)) return false;
    if (_userModel->LastGameStatus == LastGameStatus::None) return false;
    // The popup would cover the offers of a tournament run, which last only a minute.
    if (_userModel->ActiveTournamentState() && !_tournamentOffersModel->GetOffers().empty()) return false;
    const std::int64_t lastSeen = _prefs->GetLong(Constants::PrefKeyRateUsLastSeen);
    return lastSeen == 0 || lastSeen <= engine::clock.UnixSeconds() - pauseSeconds;
}

void RateUsController::OnRateUsButtonClicked(int starRate) {
    constexpr int highestLowRating = 3;
    _prefs->SetData(Constants::PrefKeyIsUserRated, true);
    if (starRate <= highestLowRating && _userModel->IsRateUsActive) return OpenFeedback();
    Context->Close<IRateUsController>();
    _reviewService->ShowReview();
}

// The popup is only hidden until the form closes, which keeps its turn: no waiting popup opens over the form.
void RateUsController::OpenFeedback() {
    _popupView->Hide();
    _onFormClosed = _feedbackModel->OnFormClosed.Subscribe([this] { Context->Close<IRateUsController>(); });
    _feedbackModel->Origin = "review";
    Context->Open<IFeedbackController>();
}

void RateUsController::OnLaterButtonClicked() {
    _prefs->SetLong(Constants::PrefKeyRateUsLastSeen, engine::clock.UnixSeconds());
    Context->Close<IRateUsController>();
}

}    // namespace Tessaro
