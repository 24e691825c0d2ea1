#pragma once
#include "shell/locator/IServiceLocator.h"

// The steps of the start that build what the settings and the notifications need of the phone.
namespace Tessaro {

void CreateVibrationService(IServiceLocator& locator);
void CreateNotificationService(IServiceLocator& locator);
void CreateNativeDialogService(IServiceLocator& locator);
void CreateRemoteNotificationService(IServiceLocator& locator);
void CreateReviewService(IServiceLocator& locator);
void CreatePushNotificationService(IServiceLocator& locator);

}    // namespace Tessaro
