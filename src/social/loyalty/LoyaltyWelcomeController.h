#pragma once
#include "social/SocialScreens.h"
#include "social/loyalty/LoyaltyScreenController.h"

namespace Tessaro {

// Introduces the club, when its turn comes.
class LoyaltyWelcomeController : public LoyaltyPopupController,
                                 public ILoyaltyWelcomeController,
                                 public ILoyaltyWelcomeListener {
public:
    using LoyaltyPopupController::LoyaltyPopupController;

    bool IsPreconditionsSatisfied() const override;
    void OnMoreInfoButtonPressed() override { OpenInfo(); }
    void OnBackButtonPressed() override { Context->Close<ILoyaltyWelcomeController>(); }
    void OnAndroidBack() override { OnBackButtonPressed(); }

protected:
    void OnRequestDisplaySucceed() override;
    void ShowMember() override { _welcomeView->SetUserData(Member()); }
    void OnViewShown() override;

private:
    engine::Ref<ILoyaltyWelcomeView> _welcomeView;
};

}    // namespace Tessaro
