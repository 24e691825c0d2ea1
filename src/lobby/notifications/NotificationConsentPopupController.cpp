#include "lobby/notifications/NotificationConsentPopupController.h"

#include "engine/base/clock.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

NotificationConsentPopupController::NotificationConsentPopupController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context,
                            {ViewName::NotificationConsentView, Constants::AutoViewPriority::NotificationConsent})
    , _prefs(locator.Require<IPrefs>())
    , _userModel(locator.Require<UserModel>())
    , _pushNotificationService(locator.Require<IPushNotificationService>()) {}

bool NotificationConsentPopupController::IsPreconditionsSatisfied() const {
    constexpr int newPlayersPauseDays = 4, pauseDays = 31;
    if (!AutoDisplayController::IsPreconditionsSatisfied()) return false;
    _permissionStatus = _pushNotificationService->GetPermissionStatus();
    if (_permissionStatus == NotificationPermissionStatus::Authorized) return false;
    const auto lastShown = _prefs->GetData(Constants::PrefKeyNotificationConsent, engine::DateTime::Min());
    return (engine::clock.LocalNow() - lastShown).Days() >= (IsNewPlayer() ? newPlayersPauseDays : pauseDays);
}

bool NotificationConsentPopupController::IsNewPlayer() const {
    constexpr std::int64_t newForSeconds = 10 * 24 * 60 * 60;
    const std::int64_t now = engine::clock.UnixSeconds();
    const std::int64_t firstOpen = _prefs->GetLong(Constants::PrefKeyNotificationConsentFirstOpen);
    if (firstOpen != 0) return firstOpen >= now - newForSeconds;
    _prefs->SetLong(Constants::PrefKeyNotificationConsentFirstOpen, now);
    return true;
}

void NotificationConsentPopupController::OnViewLoaded() { _popupView->SetUsernameText(_userModel->Username); }

void NotificationConsentPopupController::OnViewShown() {
    AutoDisplayController::OnViewShown();
    _prefs->SetData(Constants::PrefKeyNotificationConsent, engine::clock.LocalNow());
}

void NotificationConsentPopupController::OnApproveButtonPressed() {
    if (std::exchange(_isAsking, true)) return;
    Logger::Info("NotificationConsentPopupController.OnApproveButtonPressed: Current Perm Status: {0}",
                 engine::EnumName(_permissionStatus));
    _pushNotificationService->GetUserConsent(WhileHere([this](bool isAuthorized) { OnConsentResult(isAuthorized); }));
}

void NotificationConsentPopupController::OnConsentResult(bool isAuthorized) {
    _isAsking = false;
    if (isAuthorized) Context->Close<INotificationConsentPopupController>();
    else Logger::Info("NotificationConsentPopupController.OnApproveButtonPressed: Authorized false");
}

}    // namespace Tessaro
