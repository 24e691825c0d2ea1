#pragma once
#include <memory>
#include <string>

#include "shell/locator/IServiceLocator.h"
#include "web_api/events/ChipClaimEvent.h"
#include "web_api/http/WebError.h"
#include "web_api/responses/BonusResponses.h"

namespace Tessaro {

struct DailyBonusData;
class UserModel;

class DailyBonusClaimEvent : public ChipClaimEvent<DailyBonusClaimResponse> {
public:
    explicit DailyBonusClaimEvent(IServiceLocator& locator);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const DailyBonusClaimResponse& answer) override;
    void OnWebRequestFailure(const WebError&) override {
        FailClaim(Error(ErrorType::Default, "OnDailyBonusClaimFail"));
    }

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<DailyBonusData> _dailyBonus;
    std::string _userId;    // who claims
};

}    // namespace Tessaro
