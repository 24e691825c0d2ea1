#include "social/loyalty/LoyaltyWelcomeController.h"

#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

int LoyaltyWelcomeController::GetPriority() const { return Constants::AutoViewPriority::LoyaltyWelcome; }

bool LoyaltyWelcomeController::IsPreconditionsSatisfied() const {
    const auto& tiers = _loyaltyInfoModel->UserTypes;
    return tiers.contains(LoyaltyType::Elite) && tiers.contains(LoyaltyType::Vip);
}

void LoyaltyWelcomeController::OnRequestDisplaySucceed() {
    (void)LoadInto(_welcomeView, ViewName::LoyaltyWelcomeView, ViewLayer::Top, this);
}

void LoyaltyWelcomeController::OnRequestDisplayFailed() {
    Logger::Info("RequestDisplay not permitted or request cancelled by requester in LoyaltyWelcomeController");
}

void LoyaltyWelcomeController::OnViewShown() {
    LoyaltyScreenController::OnViewShown();
    _welcomeView->SetLoyaltyData(Progress());
}

}    // namespace Tessaro
