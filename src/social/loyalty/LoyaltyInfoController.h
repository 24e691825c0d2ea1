#pragma once
#include "social/loyalty/LoyaltyScreenController.h"

namespace Tessaro {

// How the club works: its tiers, what a purchase earns, and the prizes.
class LoyaltyInfoController : public LoyaltyScreenController, public ILoyaltyInfoListener {
public:
    using LoyaltyScreenController::LoyaltyScreenController;

    void OnBackButtonPressed() override { Context->Close<LoyaltyInfoController>(); }
    void OnAndroidBack() override { OnBackButtonPressed(); }

protected:
    engine::Task<> LoadView() override;
    void ShowMember() override { _infoView->SetUserData(Member()); }
    void ShowClub() override;

private:
    std::vector<LoyaltyPackage> Packages() const;    // the smallest first

    engine::Ref<ILoyaltyInfoView> _infoView;
};

}    // namespace Tessaro
