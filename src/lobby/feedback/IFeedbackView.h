#pragma once
#include <string>

#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct IFeedbackListener {
    virtual ~IFeedbackListener() = default;
    virtual void OnPopupCloseButtonPressed() = 0;
    virtual void OnSendFeedbackPressed() = 0;
    virtual bool ValidateMailAndMessage(const std::string& email, const std::string& message) = 0;
};

struct IFeedbackView : IListenedView<IFeedbackListener> {
    virtual void SetContent(const std::string& userMail) = 0;    // empties the form; a known address can't be changed
};

}    // namespace Tessaro
