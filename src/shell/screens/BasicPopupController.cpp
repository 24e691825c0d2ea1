#include "shell/screens/BasicPopupController.h"

#include "shell/logging/Logger.h"
#include "shell/screens/BackKey.h"

namespace Tessaro {

engine::Task<> BasicPopupController::LoadView() {
    return LoadInto(_basicPopupView, ViewName::BasicPopupView,
                    _basicPopupModel->IsOnTop ? ViewLayer::Top : ViewLayer::Middle, this);
}

void BasicPopupController::OnViewShown() {
    const auto& model = *_basicPopupModel;
    Logger::Info("The player reads: {0}", model.Message);
    _basicPopupView->SetMessageRich(model.IsMessageRich);
    _basicPopupView->SetMessage(model.Message, model.Title);
    if (const auto& button = model.LeftButton) _basicPopupView->AddLeftButton(button->Type, button->ButtonText);
    else _basicPopupView->RemoveLeftButton();
    if (const auto& button = model.RightButton) _basicPopupView->AddRightButton(button->Type, button->ButtonText);
    else _basicPopupView->RemoveRightButton();
    _basicPopupView->SetCanClickForeground(model.CanClickForeground);
    _basicPopupView->SetCanShowBackground(model.CanShowBackground);
}

void BasicPopupController::Hide() {
    BaseController::Hide();
    if (_basicPopupView) {
        _basicPopupView->RemoveLeftButton();
        _basicPopupView->RemoveRightButton();
    }
    _basicPopupModel->LeftButton.reset();
    _basicPopupModel->RightButton.reset();
}

// Presses the cross, or else the only button, if that just says that the message was read.
void BasicPopupController::OnAndroidBack() {
    using enum PopupButtonType;
    const auto &left = _basicPopupModel->LeftButton, &right = _basicPopupModel->RightButton;
    for (const auto* button : {&left, &right})
        if (*button && (*button)->Type == Close) return Press(*button);
    const auto& only = left ? left : right;
    if (!(left && right) && only && only->Type == Check && !only->GreysPopup) Press(only);
    else LogBackKeyOfButtonsOnly();
}

// A copy, as the action may hide or end the popup.
void BasicPopupController::Press(std::optional<BasicPopupButton> button) {
    const auto self = shared_from_this();
    if (!button) return;
    _basicPopupModel->FollowsPlayer = false;
    if (button->GreysPopup) _basicPopupView->GreyButtons();
    if (button->ButtonAction) button->ButtonAction();
    if (button->IsDisposableOnAction) Dispose();
}

}    // namespace Tessaro
