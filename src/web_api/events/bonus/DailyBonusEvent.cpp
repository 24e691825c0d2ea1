#include "web_api/events/bonus/DailyBonusEvent.h"

#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "store/models/DailyBonusData.h"
#include "web_api/requests/BonusRequests.h"

namespace Tessaro {

DailyBonusEvent::DailyBonusEvent(IServiceLocator& locator)
    : BackendEvent(locator), _userModel(locator.Require<UserModel>()), _dailyBonus(locator.Require<DailyBonusData>()) {}

std::shared_ptr<WebRequest> DailyBonusEvent::GenerateRequest() {
    _userId = _userModel->UserId;
    _claimsBefore = _dailyBonus->ClaimCount;
    return std::make_shared<DailyBonusRequest>();
}

void DailyBonusEvent::OnAnswer(const DailyBonusResponse& answer) {
    if (!answer.Error.empty()) return FailWith(answer.Error);
    if (_userModel->UserId != _userId) return FailWith("The player has signed out");
    if (_dailyBonus->ClaimCount != _claimsBefore) return FailWith("The bonus was claimed meanwhile");
    _dailyBonus->Fill(answer);
    OnEventSucceeded();
    Logger::Info("OnDailyBonusSuccess Succeed!");
}

}    // namespace Tessaro
