#include "web_api/events/bonus/DailyBonusClaimEvent.h"

#include "shell/logging/Logger.h"
#include "store/models/DailyBonusData.h"
#include "web_api/requests/BonusRequests.h"

namespace Tessaro {

DailyBonusClaimEvent::DailyBonusClaimEvent(IServiceLocator& locator)
    : ChipClaimEvent(locator), _dailyBonus(locator.Require<DailyBonusData>()) {}

std::shared_ptr<WebRequest> DailyBonusClaimEvent::GenerateRequest() {
    const bool withAd = _dailyBonus->IsAdWatched && _dailyBonus->Ad;    // only a video that was offered counts
    const auto request = std::make_shared<DailyBonusClaimRequest>(*_dailyBonus, withAd);
    if (withAd) request->SetAd(_dailyBonus->Ad->Token, _dailyBonus->Ad->Timestamp);
    return request;
}

void DailyBonusClaimEvent::OnAnswer(const DailyBonusClaimResponse& answer) {
    if (!answer.Error.empty()) return OnWebRequestFailure(WebError());
    _dailyBonus->Credit = Credit();
    _dailyBonus->Claim(answer.TotalPrize);
    OnEventSucceeded();
    Logger::Info("OnDailyBonusClaimSuccess Succeed!");
}

}    // namespace Tessaro
