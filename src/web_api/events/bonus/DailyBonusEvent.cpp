#include "web_api/events/bonus/DailyBonusEvent.h"

#include "shell/logging/Logger.h"
#include "store/models/DailyBonusData.h"
#include "web_api/requests/BonusRequests.h"

namespace Tessaro {

DailyBonusEvent::DailyBonusEvent(IServiceLocator& locator)
    : BackendEvent(locator), _dailyBonus(locator.Require<DailyBonusData>()) {}

std::shared_ptr<WebRequest> DailyBonusEvent::GenerateRequest() { return std::make_shared<DailyBonusRequest>(); }

void DailyBonusEvent::OnAnswer(const DailyBonusResponse& answer) {
    if (!answer.Error.empty()) return FailWith(answer.Error);
    _dailyBonus->Fill(answer);
    OnEventSucceeded();
    Logger::Info("OnDailyBonusSuccess Succeed!");
}

}    // namespace Tessaro
