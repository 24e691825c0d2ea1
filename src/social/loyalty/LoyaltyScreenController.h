#pragma once
#include "shell/screens/DisposableBaseController.h"
#include "shell/screens/IAutoDisplayViewService.h"
#include "social/loyalty/ILoyaltyViews.h"

namespace Tessaro {

class UserModel;

// What the club's five screens read of the models.
class LoyaltyScreenController : public DisposableBaseController, public IBackButtonClickable {
public:
    LoyaltyScreenController(IServiceLocator& locator, IContext* context);

protected:
    LoyaltyMember Member() const;
    LoyaltyMember Member(LoyaltyType tier) const;    // with that tier in place of his own
    LoyaltyProgress Progress() const;                // an unknown threshold is 0
    void OpenInfo();

    // Called when the view is shown and when the club's data change; ShowMember also when the player's chips change.
    virtual void ShowMember() {}
    virtual void ShowClub() {}
    void OnViewLoaded() override;
    void OnViewShown() override;

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<LoyaltyInfoModel> _loyaltyInfoModel;
    const std::shared_ptr<LoyaltyUserModel> _loyaltyUserModel;

private:
    void ShowAll();
};

// A club screen that opens by itself: when its turn comes, OnRequestDisplaySucceed loads its view.
class LoyaltyPopupController : public LoyaltyScreenController, public IAutoDisplayable {
public:
    using LoyaltyScreenController::LoyaltyScreenController;
    int GetPriority() const override;

protected:
    engine::Task<> LoadView() override { return RequestAutoDisplay(); }
};

}    // namespace Tessaro
