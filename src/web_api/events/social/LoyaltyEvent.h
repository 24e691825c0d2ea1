#pragma once
#include <memory>
#include <string>

#include "web_api/events/BackendEvent.h"
#include "web_api/responses/LoyaltyResponse.h"

namespace Tessaro {

struct LoyaltyInfoModel;
struct LoyaltyUserModel;
class UserModel;

// Replaces both models of the loyalty club, or neither. It can be run again and again.
class LoyaltyEvent : public BackendEvent<LoyaltyResponse> {
public:
    explicit LoyaltyEvent(IServiceLocator& locator);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const LoyaltyResponse& answer) override;
    void OnNullAnswer() override { OnAnswer({}); }
    void OnWebRequestFailure(const WebError& error) override;

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<LoyaltyInfoModel> _loyaltyInfo;
    const std::shared_ptr<LoyaltyUserModel> _loyaltyUser;
    std::string _userId;    // of who asked
};

}    // namespace Tessaro
