#pragma once
#include <memory>
#include <string>

#include "web_api/events/BackendEvent.h"
#include "web_api/responses/BonusResponses.h"

namespace Tessaro {

struct DailyBonusData;
class UserModel;

// Fetches today's bonus; fails when there is none to collect.
class DailyBonusEvent : public BackendEvent<DailyBonusResponse> {
public:
    explicit DailyBonusEvent(IServiceLocator& locator);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const DailyBonusResponse& answer) override;
    void OnWebRequestFailure(const WebError&) override { FailWith("OnDailyBonusFail"); }

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<DailyBonusData> _dailyBonus;
    std::string _userId;    // whose bonus was asked for
    int _claimsBefore = 0;
};

}    // namespace Tessaro
