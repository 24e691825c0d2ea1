/*
 * Gathers the declarations of the steps, so that the code that runs the start and the files that
 * define the steps share one header. The list is grouped by file and is not the order of calls:
 * CreateLogger stands above CreateDeviceInfo, yet requires what that step registers. Steps hand
 * services to each other through the locator, and one that requires a service must run after the
 * step that registers it.
 */
#pragma once
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"

// The steps of the start. Each is defined in the file named above it.
namespace Tessaro {

// ShellServices.cpp
void StartLog(const std::string& folder);    // by CreateLogger, or before it for a failure
// Takes the log folder from KovelaDeviceInfo, so CreateDeviceInfo comes first.
void CreateLogger(IServiceLocator& locator);
// Needs KovelaDeviceInfo as well, and belongs after CreateLogger because it may write to the log.
void CreatePreferences(IServiceLocator& locator);
void CreateTimingManager(IServiceLocator& locator);
// The subscription passes log lines to the crash reports.
[[nodiscard]] engine::Subscription CreateCrashReportService(IServiceLocator& locator);
void CreateLocalizationController(IServiceLocator& locator);
void SetApplicationEventHandler(IServiceLocator& locator);
void CreateTransitionManager(IServiceLocator& locator);
void CreateEventExecutor(IServiceLocator& locator);
void CreateThreadDispatcher(IServiceLocator& locator);
void CreateFpsLogger(IServiceLocator& locator);
void CreateAudioController(IServiceLocator& locator);
void CreateAutoDisplayService(IServiceLocator& locator);

// ServerLinkServices.cpp
void CreateDeviceInfo(IServiceLocator& locator);
// Belongs before CreateCrashReportService, which reads the environment set here.
void CreateBuildInfo();
// Runs after CreateThreadDispatcher and SetApplicationEventHandler, whose services it requires.
void CreateSocketService(IServiceLocator& locator);
// Runs after CreateSocketService and CreateTimingManager, and ends by making the remote layer the
// listener of the socket service.
void CreateRemoteLayer(IServiceLocator& locator);

// KitServices.cpp
void CreateVantorServicesAndPackages(IServiceLocator& locator);
void CreateOptimizationService(IServiceLocator& locator);
void CreateCrossPromoService(IServiceLocator& locator);

// WebApiServices.cpp
void CreateWebService(IServiceLocator& locator);
// Registers one object under two interfaces, one to fetch the device id and one to provide it.
void CreateDeviceIdService(IServiceLocator& locator);
void CreateAppleLoginService(IServiceLocator& locator);
void CreateLegalController(IServiceLocator& locator);
void CreateLoginService(IServiceLocator& locator);
void CreateIDFAServices(IServiceLocator& locator);
void CreateAgeGateService(IServiceLocator& locator);

// Models.cpp
void CreateModels(IServiceLocator& locator);

// AnalyticsServices.cpp
void CreateLocalTracker(IServiceLocator& locator);
void CreateSumoLogicService(IServiceLocator& locator);
void CreateAnalyticsService(IServiceLocator& locator);
void CreateMarketingAnalyticsService(IServiceLocator& locator);

// SettingsServices.cpp
void CreateVibrationService(IServiceLocator& locator);
void CreateNotificationService(IServiceLocator& locator);
void CreateNativeDialogService(IServiceLocator& locator);
void CreateRemoteNotificationService(IServiceLocator& locator);
void CreateReviewService(IServiceLocator& locator);
void CreatePushNotificationService(IServiceLocator& locator);

// SocialServices.cpp
void CreateFacebookService(IServiceLocator& locator);
void CreateTournamentTimeManager(IServiceLocator& locator);
// Runs after CreatePreferences, as it requires IPrefs at once.
void CreateFriendManager(IServiceLocator& locator);
void CreateProfileInfoProviders(IServiceLocator& locator);
void CreateProfileServices(IServiceLocator& locator);

// StoreServices.cpp
void CreateBillingService(IServiceLocator& locator);
void CreateCampaignStuff(IServiceLocator& locator);
void CreatePartnerService(IServiceLocator& locator);
void CreateStoreStock(IServiceLocator& locator);
void CreateFortuneWheelService(IServiceLocator& locator);
void CreateTimeBonusManager(IServiceLocator& locator);

// AdsServices.cpp
void CreatePeloraService(IServiceLocator& locator);
void CreateTapJoyService(IServiceLocator& locator);

}    // namespace Tessaro
