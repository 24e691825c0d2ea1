/*
 * Joins the feedback view and the back key to the model and the event that is sent. The close
 * button and the back key take the same path, and Hide drops what was entered.
 */
#pragma once
#include "lobby/LobbyScreens.h"
#include "lobby/feedback/IFeedbackView.h"
#include "shell/screens/BaseController.h"

namespace Tessaro {

class FeedbackEvent;
struct FeedbackModel;
struct IBasicPopupManager;
class UserModel;

// The form in which the player writes to us. Whoever opens it sets the model's origin first.
class FeedbackController : public BaseController,
                           public IFeedbackController,
                           public IFeedbackListener,
                           public IBackButtonClickable {
public:
    // isAuthenticated is handed to the event and not kept, so it is settled for as long as this
    // form lives.
    FeedbackController(IServiceLocator& locator, IContext* context, bool isAuthenticated);

    // Refuses a second form while one is open.
    bool IsPreconditionsSatisfied() const override { return !Context->IsOpen<IFeedbackController>(); }
    void Hide() override;
    void OnAndroidBack() override { OnPopupCloseButtonPressed(); }

    void OnPopupCloseButtonPressed() override { Context->Close<IFeedbackController>(); }
    void OnSendFeedbackPressed() override;
    bool ValidateMailAndMessage(const std::string& email, const std::string& message) override;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;

private:
    const std::shared_ptr<FeedbackModel> _feedbackModel;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    // Made once in the constructor and executed again for each send.
    const std::shared_ptr<FeedbackEvent> _feedbackEvent;
    // Set by LoadView; OnViewShown relies on it.
    engine::Ref<IFeedbackView> _feedbackView;
};

}    // namespace Tessaro
