#include "social/loyalty/LoyaltyNewsControllers.h"

namespace Tessaro {

engine::Task<> LoyaltyEndMonthController::LoadView() {
    _month = _loyaltyUserModel->LastMonthPrizeInfo.value();
    return LoadInto(_endMonthView, ViewName::LoyaltyEndMonthView, ViewLayer::Top, this);
}

void LoyaltyEndMonthController::OnViewLoaded() {
    const LoyaltyMember member = Member();
    _endMonthView->FillUserData(member);
    if (_month.Prize.Chips > 0) {
        _endMonthView->FillWinSection(member.Type, _month);
    } else {
        const LoyaltyPrize next = LoyaltyUserModel::GetNextPrize(_loyaltyInfoModel->LoyaltyPrizes, _month.Prize.Bonus);
        _endMonthView->FillLostSection(member.Type, _month, next);
    }
    _loyaltyUserModel->ResetLastMonthPrize();
}

engine::Task<> LoyaltyLevelUpController::LoadView() {
    _newType = _loyaltyUserModel->TypeChangeInfo.value().NewType;
    return LoadInto(_levelUpView, ViewName::LoyaltyLevelUpView, ViewLayer::Top, this);
}

void LoyaltyLevelUpController::OnViewShown() {
    LoyaltyScreenController::OnViewShown();
    LoyaltyMember member = Member();
    member.Type = _newType;
    _levelUpView->FillView(member);
    _loyaltyUserModel->ResetTypeChange();
}

void LoyaltyLevelUpController::OnDetailButtonPressed() {
    OpenInfo();
    OnCloseButtonPressed();
}

}    // namespace Tessaro
