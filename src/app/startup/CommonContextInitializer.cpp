#include "app/startup/CommonContextInitializer.h"

#include "app/startup/Steps.h"

namespace Tessaro {

std::shared_ptr<IServiceLocator> CommonContextInitializer::Initialize(MasterServiceLocator& masterLocator) {
    const auto commonLocator = std::make_shared<ContextServiceLocator>(ContextInitializerType::Master, masterLocator);
    IServiceLocator& locator = *commonLocator;

    // What every other step uses.
    CreateDeviceInfo(locator);
    CreateLogger(locator);
    CreatePreferences(locator);
    CreateBuildInfo();

    // The foundation and the models.
    CreateVantorServicesAndPackages(locator);
    CreateWebService(locator);
    CreateLocalTracker(locator);
    CreateTimingManager(locator);
    CreateDeviceIdService(locator);
    _reportedLines = CreateCrashReportService(locator);
    CreateModels(locator);
    CreateLocalizationController(locator);
    SetApplicationEventHandler(locator);
    CreateFacebookService(locator);
    CreateAppleLoginService(locator);
    CreateTransitionManager(locator);
    CreateEventExecutor(locator);
    CreateThreadDispatcher(locator);
    CreateSumoLogicService(locator);
    CreateOptimizationService(locator);
    CreateLegalController(locator);

    // The game server.
    CreateSocketService(locator);
    CreateRemoteLayer(locator);

    // The features.
    CreateFpsLogger(locator);
    CreateBillingService(locator);
    CreateAnalyticsService(locator);
    CreateMarketingAnalyticsService(locator);
    CreatePeloraService(locator);
    CreateAudioController(locator);
    CreateFriendManager(locator);
    CreateProfileInfoProviders(locator);
    CreateCampaignStuff(locator);
    CreateVibrationService(locator);
    CreateNotificationService(locator);
    CreateNativeDialogService(locator);
    CreateRemoteNotificationService(locator);
    CreateLoginService(locator);
    CreateIDFAServices(locator);
    CreatePartnerService(locator);
    CreateStoreStock(locator);
    CreateReviewService(locator);
    CreateAutoDisplayService(locator);
    CreateFortuneWheelService(locator);
    CreateAgeGateService(locator);
    CreatePushNotificationService(locator);
    CreateCrossPromoService(locator);
    CreateTapJoyService(locator);

    return commonLocator;
}

}    // namespace Tessaro
