#pragma once
#include "lobby/LobbyScreens.h"
#include "lobby/notifications/INotificationConsentPopupView.h"
#include "lobby/notifications/IPushNotificationService.h"
#include "shell/screens/AutoDisplayController.h"

namespace Tessaro {

class IPrefs;
class UserModel;

// Asks a player who hasn't allowed notifications once more: every few days at first, then once a month.
class NotificationConsentPopupController
    : public AutoDisplayController<INotificationConsentPopupView, INotificationConsentPopupListener>,
      public INotificationConsentPopupController,
      public IBackButtonClickable {
public:
    NotificationConsentPopupController(IServiceLocator& locator, IContext* context);

    bool IsPreconditionsSatisfied() const override;    // the first call begins the time in which the player is new
    void OnApproveButtonPressed() override;
    void OnCloseButtonPressed() override { Context->Close<INotificationConsentPopupController>(); }
    void OnAndroidBack() override { OnCloseButtonPressed(); }

protected:
    void OnViewLoaded() override;
    void OnViewShown() override;

private:
    bool IsNewPlayer() const;
    void OnConsentResult(bool isAuthorized);

    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IPushNotificationService> _pushNotificationService;
    mutable NotificationPermissionStatus _permissionStatus{};    // at the last test of the preconditions
    bool _isAsking = false;
};

}    // namespace Tessaro
