/*
 * Chooses the implementations for vibration, notifications, native dialogs and reviews, and
 * registers them in the locator under the interfaces that callers ask for. The steps keep no state
 * of their own. CreateVibrationService is the one that requires another service at once.
 */
#include "app/Register.h"
#include "app/startup/Steps.h"
#include "lobby/feedback/AndroidReviewService.h"
#include "lobby/models/SettingsModel.h"
#include "lobby/notifications/AndroidLocalNotificationService.h"
#include "lobby/notifications/LocalNotificationScheduler.h"
#include "lobby/notifications/MobileRemoteNotificationService.h"
#include "lobby/notifications/PushNotificationService.h"
#include "lobby/settings/EditorNativeDialogService.h"
#include "lobby/settings/MobileVibrationService.h"

namespace Tessaro {

void CreateVibrationService(IServiceLocator& locator) {
    // The model is dereferenced here, so a SettingsModel must be in the locator before this step.
    Register<MobileVibrationService, IVibrationService>(locator, *locator.Require<SettingsModel>());
}

void CreateNotificationService(IServiceLocator& locator) {
    Register<AndroidLocalNotificationService, ILocalNotificationService>(locator);
    // Has no interface and is found by its own type. It comes second, so that the notification
    // service can already be found through the locator it gets.
    Register<LocalNotificationScheduler>(locator, locator);
}

void CreateNativeDialogService(IServiceLocator& locator) {
    Register<EditorNativeDialogService, INativeDialogService>(locator);
}

void CreateRemoteNotificationService(IServiceLocator& locator) {
    Register<MobileRemoteNotificationService, IRemoteNotificationService>(locator, locator);
}

void CreateReviewService(IServiceLocator& locator) { Register<AndroidReviewService, IReviewService>(locator); }

void CreatePushNotificationService(IServiceLocator& locator) {
    Register<PushNotificationService, IPushNotificationService>(locator, locator);
}

}    // namespace Tessaro
