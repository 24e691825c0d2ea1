#include "social/loyalty/LoyaltyNewsControllers.h"

namespace Tessaro {

void LoyaltyEndMonthController::OnRequestDisplaySucceed() {
    engine::ReportIfFails(LoadInto(_endMonthView, ViewName::LoyaltyEndMonthView, ViewLayer::Top, this));
}

void LoyaltyEndMonthController::OnViewLoaded() {
    LoyaltyPopupController::OnViewLoaded();
    const LoyaltyPrizeInfo month = _loyaltyUserModel->LastMonthPrizeInfo.value();
    _tier = _loyaltyUserModel->LoyaltyType;
    if (month.Prize.Chips > 0) {
        _endMonthView->FillWinSection(_tier, month);
    } else {
        const LoyaltyPrize next = LoyaltyUserModel::GetNextPrize(_loyaltyInfoModel->LoyaltyPrizes, month.Prize.Bonus);
        _endMonthView->FillLostSection(_tier, month, next);
    }
    _loyaltyUserModel->ResetLastMonthPrize();
}

void LoyaltyLevelUpController::OnRequestDisplaySucceed() {
    engine::ReportIfFails(LoadInto(_levelUpView, ViewName::LoyaltyLevelUpView, ViewLayer::Top, this));
}

void LoyaltyLevelUpController::OnViewShown() {
    _tier = _loyaltyUserModel->TypeChangeInfo.value().NewType;
    LoyaltyPopupController::OnViewShown();
    _loyaltyUserModel->ResetTypeChange();
}

void LoyaltyLevelUpController::OnDetailButtonPressed() {
    OpenInfo();
    OnCloseButtonPressed();
}

}    // namespace Tessaro
