#include "social/loyalty/LoyaltyWelcomeController.h"

namespace Tessaro {

bool LoyaltyWelcomeController::IsPreconditionsSatisfied() const {
    const auto& tiers = _loyaltyInfoModel->UserTypes;
    return tiers.contains(LoyaltyType::Elite) && tiers.contains(LoyaltyType::Vip);
}

void LoyaltyWelcomeController::OnRequestDisplaySucceed() {
    engine::ReportIfFails(LoadInto(_welcomeView, ViewName::LoyaltyWelcomeView, ViewLayer::Top, this));
}

void LoyaltyWelcomeController::OnViewShown() {
    LoyaltyPopupController::OnViewShown();
    _welcomeView->SetLoyaltyData(Progress());
}

}    // namespace Tessaro
