#pragma once
#include <string>

#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct INotificationConsentPopupListener {
    virtual ~INotificationConsentPopupListener() = default;
    virtual void OnApproveButtonPressed() = 0;
    virtual void OnCloseButtonPressed() = 0;
};

struct INotificationConsentPopupView : IListenedView<INotificationConsentPopupListener> {
    virtual void SetUsernameText(const std::string& username) = 0;
};

}    // namespace Tessaro
