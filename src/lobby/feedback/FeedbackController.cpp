/*
 * Runs the feedback form: it fills in the user's mail, hands what the player enters to
 * FeedbackModel and executes a FeedbackEvent made in advance. Success shows a message and closes
 * the form, while failure leaves it open for another try. Hiding the form clears the model.
 */
#include "lobby/feedback/FeedbackController.h"

#include "lobby/models/FeedbackModel.h"
#include "server_link/models/UserModel.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"
#include "web_api/events/feedback/FeedbackEvent.h"

namespace Tessaro {

FeedbackController::FeedbackController(IServiceLocator& locator, IContext* context, bool isAuthenticated)
    : BaseController(locator, context)
    , _feedbackModel(locator.Require<FeedbackModel>())
    , _userModel(locator.Require<UserModel>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _feedbackEvent(std::make_shared<FeedbackEvent>(locator, isAuthenticated, /*skipLoading=*/false)) {}

engine::Task<> FeedbackController::LoadView() {
    return LoadInto(_feedbackView, ViewName::FeedbackView, ViewLayer::Top, this);
}

void FeedbackController::OnViewLoaded() {
    // Subscribed here and not at each send, so a second try does not show its message twice.
    WhileLoaded(_feedbackEvent->OnSucceeded, [this] {
        Messages::ShowOnTop(*_basicPopupManager, Util::Localized("feedback_send_success"), PopupButtonType::Check);
        Context->Close<IFeedbackController>();
    });
    WhileLoaded(_feedbackEvent->OnFailed, [this](const Error&) {
        Messages::ShowOnTop(*_basicPopupManager, Util::Localized("feedback_send_error"), PopupButtonType::Close);
    });
}

void FeedbackController::OnViewShown() {
    BaseController::OnViewShown();
    _feedbackView->SetContent(_userModel->Email);
}

void FeedbackController::Hide() {
    BaseController::Hide();
    _feedbackModel->Clear();
}

bool FeedbackController::ValidateMailAndMessage(const std::string& email, const std::string& message) {
    // This stores as well as checks: the model is given both texts and its answer is returned.
    return _feedbackModel->SetEmailAndMessage(email, message);
}

// Makes no check of its own; that is left to ValidateMailAndMessage.
void FeedbackController::OnSendFeedbackPressed() { _feedbackEvent->Execute(); }

}    // namespace Tessaro
