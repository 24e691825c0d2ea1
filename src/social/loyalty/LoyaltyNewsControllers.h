#pragma once
#include "social/SocialScreens.h"
#include "social/loyalty/LoyaltyScreenController.h"

// The club's two announcements. Each notes its news when it opens, since the next answer of the backend may replace
// them while the view loads, and clears them once they are shown.
namespace Tessaro {

class LoyaltyEndMonthController : public LoyaltyScreenController,
                                  public ILoyaltyEndMonthController,
                                  public ILoyaltyEndMonthListener {
public:
    using LoyaltyScreenController::LoyaltyScreenController;

    bool IsPreconditionsSatisfied() const override { return _loyaltyUserModel->LastMonthPrizeInfo && !ViewLoaded(); }
    void OnCloseButtonPressed() override { Context->Close<ILoyaltyEndMonthController>(); }
    void OnAndroidBack() override { OnCloseButtonPressed(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;

private:
    engine::Ref<ILoyaltyEndMonthView> _endMonthView;
    LoyaltyPrizeInfo _month;
};

class LoyaltyLevelUpController : public LoyaltyScreenController,
                                 public ILoyaltyLevelUpController,
                                 public ILoyaltyLevelUpListener {
public:
    using LoyaltyScreenController::LoyaltyScreenController;

    bool IsPreconditionsSatisfied() const override { return _loyaltyUserModel->TypeChangeInfo && !ViewLoaded(); }
    void OnCloseButtonPressed() override { Context->Close<ILoyaltyLevelUpController>(); }
    void OnDetailButtonPressed() override;
    void OnAndroidBack() override { OnCloseButtonPressed(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewShown() override;

private:
    engine::Ref<ILoyaltyLevelUpView> _levelUpView;
    LoyaltyType _newType = LoyaltyType::Plus;
};

}    // namespace Tessaro
