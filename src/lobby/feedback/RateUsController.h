#pragma once
#include "lobby/LobbyScreens.h"
#include "lobby/feedback/IRateUsView.h"
#include "shell/screens/AutoDisplayController.h"

namespace Tessaro {

struct FeedbackModel;
class IPrefs;
struct IReviewService;
class UserModel;

// Asks for a rating after a game, once a week until the player has given one.
class RateUsController : public AutoDisplayController<IRateUsView, IRateUsListener>,
                         public IRateUsController,
                         public IBackButtonClickable {
public:
    RateUsController(IServiceLocator& locator, IContext* context);

    bool IsPreconditionsSatisfied() const override;
    void OnRateUsButtonClicked(int starRate) override;
    void OnLaterButtonClicked() override;
    void OnAndroidBack() override { OnLaterButtonClicked(); }

private:
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<FeedbackModel> _feedbackModel;
    const std::shared_ptr<IReviewService> _reviewService;
};

}    // namespace Tessaro
