#include "social/tournament/TournamentFinalPrizeController.h"

#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/utils/Util.h"

namespace Tessaro {

TournamentFinalPrizeController::TournamentFinalPrizeController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _userModel(locator.Require<UserModel>())
    , _requestService(locator.Require<IRequestService>())
    , _tracker(locator) {}

engine::Task<> TournamentFinalPrizeController::LoadView() {
    return LoadInto(_prizeView, ViewName::TournamentFinalPrizeView, ViewLayer::Top, this);
}

void TournamentFinalPrizeController::OnViewLoaded() {
    TournamentTracker::Event event = _tracker.RunEvent("tournament_end", "chips:" + std::to_string(Prize()));
    if (event) event->Class = std::to_string(_userModel->ActiveTournamentState()->CurrentWinCount);
    _tracker.Track(event);
}

// At every showing: after a claim that the server didn't take, the popup opens again and needs its button back.
void TournamentFinalPrizeController::OnViewShown() {
    BaseController::OnViewShown();
    _prizeView->Fill(Util::NumberToString(Prize()), IsGold());
    _prizeView->StartAnimations();
}

void TournamentFinalPrizeController::OnClaimButtonPressed() {
    Context->Close<TournamentFinalPrizeController>();
    _requestService->SendTournamentClaimPrize();
}

bool TournamentFinalPrizeController::IsGold() const {
    const auto& run = _userModel->ActiveTournamentState();
    return run && run->Type() == TournamentType::Gold;
}

std::int64_t TournamentFinalPrizeController::Prize() const {
    const auto& run = _userModel->ActiveTournamentState();
    return run ? run->Prize : 0;
}

}    // namespace Tessaro
