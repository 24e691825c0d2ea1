#pragma once
#include <string>

#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

struct INotificationConsentPopupListener {
    virtual ~INotificationConsentPopupListener() = default;
    virtual void OnApproveButtonPressed() = 0;
    virtual void OnCloseButtonPressed() = 0;
};

struct INotificationConsentPopupView : virtual IView {
    virtual void SetListener(engine::Ref<INotificationConsentPopupListener> listener) = 0;
    virtual void SetUsernameText(const std::string& username) = 0;
};

}    // namespace Tessaro
