/*
 * Claims the daily bonus, with the proof of a watched video if one was offered, and writes the
 * prize into DailyBonusData. An answer with an error text, or one for a player who has since left,
 * doesn't reach that data.
 */
#include "web_api/events/bonus/DailyBonusClaimEvent.h"

#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "store/models/DailyBonusData.h"
#include "web_api/requests/BonusRequests.h"

namespace Tessaro {

DailyBonusClaimEvent::DailyBonusClaimEvent(IServiceLocator& locator)
    : ChipClaimEvent(locator)
    , _userModel(locator.Require<UserModel>())
    , _dailyBonus(locator.Require<DailyBonusData>()) {}

std::shared_ptr<WebRequest> DailyBonusClaimEvent::GenerateRequest() {
    _userId = _userModel->UserId;
    const bool withAd = _dailyBonus->IsAdWatched && _dailyBonus->Ad;    // only a video that was offered counts
    const auto request = std::make_shared<DailyBonusClaimRequest>(*_dailyBonus, withAd);
    // withAd implies that Ad is set, so it can be dereferenced here.
    if (withAd) request->SetAd(_dailyBonus->Ad->Token, _dailyBonus->Ad->Timestamp);
    return request;
}

void DailyBonusClaimEvent::OnAnswer(const DailyBonusClaimResponse& answer) {
    if (!answer.Error.empty()) return OnWebRequestFailure(WebError());
    // The shared bonus data may belong to another player by now.
    if (_userModel->UserId != _userId) return FailClaim(Error(ErrorType::Default, "The player has signed out"));
    // Stored before Claim, so the prize never stands there without the mark of its credit.
    _dailyBonus->Credit = Credit();
    _dailyBonus->Claim(answer.TotalPrize);
    OnEventSucceeded();
    Logger::Info("OnDailyBonusClaimSuccess Succeed!");
}

}    // namespace Tessaro
