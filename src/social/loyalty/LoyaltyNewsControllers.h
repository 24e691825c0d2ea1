#pragma once
#include "social/SocialScreens.h"
#include "social/loyalty/LoyaltyScreenController.h"

// The club's two announcements. Each clears its news once they are shown, and keeps the tier of which it tells.
namespace Tessaro {

class LoyaltyEndMonthController : public LoyaltyPopupController,
                                  public ILoyaltyEndMonthController,
                                  public ILoyaltyEndMonthListener {
public:
    using LoyaltyPopupController::LoyaltyPopupController;

    bool IsPreconditionsSatisfied() const override { return _loyaltyUserModel->LastMonthPrizeInfo && !ViewLoaded(); }
    void OnCloseButtonPressed() override { Context->Close<ILoyaltyEndMonthController>(); }
    void OnAndroidBack() override { OnCloseButtonPressed(); }

protected:
    void OnRequestDisplaySucceed() override;
    void OnViewLoaded() override;
    void ShowMember() override { _endMonthView->FillUserData(Member(_tier)); }

private:
    LoyaltyType _tier{};
    engine::Ref<ILoyaltyEndMonthView> _endMonthView;
};

class LoyaltyLevelUpController : public LoyaltyPopupController,
                                 public ILoyaltyLevelUpController,
                                 public ILoyaltyLevelUpListener {
public:
    using LoyaltyPopupController::LoyaltyPopupController;

    bool IsPreconditionsSatisfied() const override { return _loyaltyUserModel->TypeChangeInfo && !ViewLoaded(); }
    void OnCloseButtonPressed() override { Context->Close<ILoyaltyLevelUpController>(); }
    void OnDetailButtonPressed() override;
    void OnAndroidBack() override { OnCloseButtonPressed(); }

protected:
    void OnRequestDisplaySucceed() override;
    void OnViewShown() override;
    void ShowMember() override { _levelUpView->FillView(Member(_tier)); }

private:
    LoyaltyType _tier{};
    engine::Ref<ILoyaltyLevelUpView> _levelUpView;
};

}    // namespace Tessaro
