#include "social/loyalty/LoyaltyNewsControllers.h"

namespace Tessaro {

void LoyaltyEndMonthController::OnRequestDisplaySucceed() {
    engine::ReportIfFails(LoadInto(_endMonthView, ViewName::LoyaltyEndMonthView, ViewLayer::Top, this));
}

void LoyaltyEndMonthController::OnViewLoaded() {
    LoyaltyPopupController::OnViewLoaded();
    const LoyaltyMember member = Member();
    const LoyaltyPrizeInfo month = _loyaltyUserModel->LastMonthPrizeInfo.value();
    _endMonthView->FillUserData(member);
    if (month.Prize.Chips > 0) {
        _endMonthView->FillWinSection(member.Type, month);
    } else {
        const LoyaltyPrize next = LoyaltyUserModel::GetNextPrize(_loyaltyInfoModel->LoyaltyPrizes, month.Prize.Bonus);
        _endMonthView->FillLostSection(member.Type, month, next);
    }
    _loyaltyUserModel->ResetLastMonthPrize();
}

void LoyaltyLevelUpController::OnRequestDisplaySucceed() {
    engine::ReportIfFails(LoadInto(_levelUpView, ViewName::LoyaltyLevelUpView, ViewLayer::Top, this));
}

void LoyaltyLevelUpController::OnViewShown() {
    LoyaltyPopupController::OnViewShown();
    LoyaltyMember member = Member();
    member.Type = _loyaltyUserModel->TypeChangeInfo.value().NewType;
    _levelUpView->FillView(member);
    _loyaltyUserModel->ResetTypeChange();
}

void LoyaltyLevelUpController::OnDetailButtonPressed() {
    OpenInfo();
    OnCloseButtonPressed();
}

}    // namespace Tessaro
