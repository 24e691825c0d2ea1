#pragma once
#include "shell/screens/IAutoDisplayViewService.h"
#include "social/SocialScreens.h"
#include "social/loyalty/LoyaltyScreenController.h"

namespace Tessaro {

// Introduces the club, when its turn comes.
class LoyaltyWelcomeController : public LoyaltyScreenController,
                                 public ILoyaltyWelcomeController,
                                 public ILoyaltyWelcomeListener,
                                 public IAutoDisplayable {
public:
    using LoyaltyScreenController::LoyaltyScreenController;

    int GetPriority() const override;
    bool IsPreconditionsSatisfied() const override;
    void OnMoreInfoButtonPressed() override { OpenInfo(); }
    void OnBackButtonPressed() override { Context->Close<ILoyaltyWelcomeController>(); }
    void OnAndroidBack() override { OnBackButtonPressed(); }

protected:
    engine::Task<> LoadView() override { return RequestAutoDisplay(); }
    void OnRequestDisplaySucceed() override;
    void OnRequestDisplayFailed() override;
    void ShowMember() override { _welcomeView->SetUserData(Member()); }
    void OnViewShown() override;

private:
    engine::Ref<ILoyaltyWelcomeView> _welcomeView;
};

}    // namespace Tessaro
