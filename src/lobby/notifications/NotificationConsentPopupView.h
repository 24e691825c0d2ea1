#pragma once
#include "engine/ui/text.h"
#include "lobby/notifications/INotificationConsentPopupView.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

class NotificationConsentPopupView : public BaseView, public INotificationConsentPopupView {
public:
    void SetUsernameText(const std::string& username) override { usernameText->SetText(username); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> usernameText;
};

}    // namespace Tessaro
