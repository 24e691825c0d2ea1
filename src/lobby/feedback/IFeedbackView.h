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
    // A known address can't be changed.
    virtual void SetContent(const std::string& userMail, const std::string& typedMail, const std::string& message) = 0;
    virtual std::string TypedMail() const = 0;
    virtual std::string Message() const = 0;
};

}    // namespace Tessaro
