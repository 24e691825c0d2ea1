#include "app/startup/CommonContextInitializer.h"

#include "ads/game/AdmobModel.h"
#include "analytics/game/ISumoLogicService.h"
#include "analytics/game/LocalTrackingService.h"
#include "app/contexts/TransitionManager.h"
#include "core_runtime/dispatch/MainThreadDispatcher.h"
#include "engine/scene/scenes.h"
#include "lobby/models/Announcements.h"
#include "lobby/models/FeedbackModel.h"
#include "lobby/models/LevelUpModel.h"
#include "lobby/models/RoomModel.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/messaging/NetworkUILocker.h"
#include "server_link/messaging/RemoteLayer.h"
#include "server_link/messaging/ResponseFactory.h"
#include "server_link/messaging/SocketService.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/GameRequest.h"
#include "server_link/requests/GameServerRequestService.h"
#include "shell/audio/AudioController.h"
#include "shell/audio/AudioMixerService.h"
#include "shell/events/ApplicationEventHandler.h"
#include "shell/events/EventExecutor.h"
#include "shell/events/TweenTimingManager.h"
#include "shell/logging/FirebaseCrashReportService.h"
#include "shell/logging/FpsLogger.h"
#include "shell/logging/LoggingSystem.h"
#include "shell/prefs/BinaryPrefs.h"
#include "shell/screens/AutoDisplayService.h"
#include "shell/screens/LocalizationController.h"
#include "shell/screens/ThemeModel.h"
#include "social/models/FriendsManager.h"
#include "social/models/KovelaErrorModel.h"
#include "social/models/LoyaltyModels.h"
#include "social/models/Top100Model.h"
#include "social/models/TournamentInfoModel.h"
#include "social/models/TournamentLobbyModel.h"
#include "social/models/TournamentOffersModel.h"
#include "store/models/CampaignModels.h"
#include "store/models/DailyBonusData.h"
#include "store/models/InvitedUsersList.h"
#include "store/models/PaymentInfoModel.h"
#include "store/models/PostPurchaseData.h"
#include "store/models/ProductsData.h"
#include "store/models/PromotionModels.h"
#include "store/models/StoreData.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/ChatMessageModel.h"
#include "table/model/ServerConfigModel.h"
#include "web_api/device/AndroidDeviceIdService.h"
#include "web_api/device/IdfaDummyAuthorizationService.h"
#include "web_api/http/WebService.h"
#include "web_api/models/SessionModel.h"
#include "web_api/models/TosPpModel.h"
#include "web_api/models/UserBannedData.h"

namespace Tessaro {

using Vantor::Core::Util::ThreadDispatcherBase;

static void CreateLogger(const KovelaDeviceInfo& deviceInfo) {
    Logging::LoggerConfig::Builder config;
    config.LogPrefix = "tessaro-";
    config.RotationThreshold = 7;
    config.AutoSaveInterval = engine::TimeSpan::FromSeconds(5);
    config.Path = deviceInfo.PersistentDataPath();
    config.EnableNativeLogs = true;
    const auto system = std::make_shared<Logging::LoggingSystem>();
    system->Initialize(config.Build());
    Logger::SetLogger(system);
}

static void CreateDeviceIdService(IServiceLocator& locator) {
    const auto service = std::make_shared<AndroidDeviceIdService>(locator);
    locator.Add<IDeviceIdFetcherService>(service);
    locator.Add<IDeviceIdProviderService>(service);
}

std::shared_ptr<ICrashReportService> CommonContextInitializer::CreateCrashReportService() {
    const auto service = std::make_shared<FirebaseCrashReportService>();
    service->SetAppVersion(engine::Format("v{0}({1})", BuildInfo::Version(), BuildInfo::BuildNumber()));
    if (BuildInfo::Environment == Web::Environment::Production)
        _reportedLines = Logger::Subscribe([service](const std::string& line) { service->Log(line); });
    return service;
}

static void CreateModels(IServiceLocator& locator) {
    locator.Add<UserModel>(std::make_shared<UserModel>());
    locator.Add<TosPpModel>(std::make_shared<TosPpModel>());
    locator.Add<RoomModelList>(std::make_shared<RoomModelList>());
    locator.Add<FeedbackModel>(std::make_shared<FeedbackModel>());
    locator.Add<UserBannedData>(std::make_shared<UserBannedData>());
    locator.Add<ActiveGameModel>(std::make_shared<ActiveGameModel>());
    locator.Add<ProductsData>(std::make_shared<ProductsData>());
    locator.Add<DailyBonusData>(std::make_shared<DailyBonusData>());
    locator.Add<CampaignModel>(std::make_shared<CampaignModel>());
    locator.Add<CurrentRoomModel>(std::make_shared<CurrentRoomModel>());
    locator.Add<SettingsModel>(std::make_shared<SettingsModel>());
    locator.Add<TournamentInfoModel>(std::make_shared<TournamentInfoModel>());
    locator.Add<TournamentLobbyModel>(std::make_shared<TournamentLobbyModel>());
    locator.Add<TournamentOffersModel>(std::make_shared<TournamentOffersModel>());
    locator.Add<PostPurchaseData>(std::make_shared<PostPurchaseData>());
    locator.Add<LoyaltyInfoModel>(std::make_shared<LoyaltyInfoModel>());
    locator.Add<LoyaltyUserModel>(std::make_shared<LoyaltyUserModel>());
    locator.Add<StoreData>(std::make_shared<StoreData>());
    locator.Add<AdmobModelList>(std::make_shared<AdmobModelList>());
    locator.Add<ThemeModel>(std::make_shared<ThemeModel>());
    locator.Add<PaymentInfoModel>(std::make_shared<PaymentInfoModel>());
    locator.Add<Announcements>(std::make_shared<Announcements>());
    locator.Add<LevelUpModel>(std::make_shared<LevelUpModel>());
    locator.Add<WatchAdVaroModel>(std::make_shared<WatchAdVaroModel>());
    locator.Add<GameChatMessages>(std::make_shared<GameChatMessages>());
    locator.Add<Top100Model>(std::make_shared<Top100Model>());
    locator.Add<PreviousTop100Model>(std::make_shared<PreviousTop100Model>());
    locator.Add<KovelaErrorModel>(std::make_shared<KovelaErrorModel>());
    locator.Add<InviteVaroModel>(std::make_shared<InviteVaroModel>());
    locator.Add<InvitedUsersList>(std::make_shared<InvitedUsersList>());
    locator.Add<ShownPopupList>(std::make_shared<ShownPopupList>());
    locator.Add<SessionModel>(std::make_shared<SessionModel>());
    locator.Add<ServerConfigModel>(std::make_shared<ServerConfigModel>());
}

static void CreateSocketService(IServiceLocator& locator) {
    auto transportClient = std::make_unique<TessaroTransportClient>(
        *locator.Get<ThreadDispatcherBase>(), TransportSettings(), Ping::PingRequest, locator.Get<ISumoLogicService>());
    const auto socketService =
        std::make_shared<SocketService>(std::move(transportClient), *locator.Get<IApplicationEventHandler>());
    const auto responseFactory = std::make_shared<CommonResponseFactory>(locator, socketService);
    locator.Add<ISocketService>(socketService);
    locator.Add<IResponseFactory>(responseFactory);
}

static void CreateRemoteLayer(IServiceLocator& locator) {
    const auto socketService = locator.Get<ISocketService>();
    auto locker = std::make_unique<NetworkUILocker>(locator);
    locator.Add<IRemoteLayer>(
        std::make_shared<RemoteLayer>(socketService, locator.Get<ITimingManager>(), std::move(locker)));
    locator.Add<IRequestService>(std::make_shared<GameServerRequestService>(locator));
    socketService->SetRemoteLayerListener(locator.Get<IRemoteLayer>());
}

static void CreateCampaignStuff(IServiceLocator& locator) {
    locator.Add<SubPackageCampaignModel>(std::make_shared<SubPackageCampaignModel>());
    locator.Add<ChipOfferCampaignModel>(std::make_shared<ChipOfferCampaignModel>());
    locator.Add<AutoCampaignModel>(std::make_shared<AutoCampaignModel>());
    locator.Add<CheapestCampaignModel>(std::make_shared<CheapestCampaignModel>());
}

// A node of that name with the component on it.
template <class T> static std::shared_ptr<T> MakeSceneObject(const char* name) {
    return engine::Ref<T>(engine::Node::Make(name)->Add<T>()).Lock();
}

std::shared_ptr<IServiceLocator> CommonContextInitializer::Initialize(MasterServiceLocator& masterLocator) {
    const auto locator = std::make_shared<ContextServiceLocator>(ContextInitializerType::Master, masterLocator);
    const auto deviceInfo = std::make_shared<KovelaDeviceInfo>();
    locator->Add<KovelaDeviceInfo>(deviceInfo);
    CreateLogger(*deviceInfo);
    locator->Add<IPrefs>(
        std::make_shared<BinaryPrefs>(deviceInfo->PersistentDataPath(), std::make_shared<EmptyFileSystemSyncer>()));
    BuildInfo::Environment = Web::Environment::Production;
    locator->Add<IWebService>(std::make_shared<WebService>(Vantor::Core::Net::NetSettings::Builder().Build()));
    locator->Add<ILocalTrackingService>(std::make_shared<LocalTrackingService>());
    locator->Add<ITimingManager>(std::make_shared<TweenTimingManager>());
    CreateDeviceIdService(*locator);
    locator->Add<ICrashReportService>(CreateCrashReportService());
    CreateModels(*locator);
    locator->Add<ILocalizationController>(std::make_shared<LocalizationController>(*locator));
    locator->Add<IApplicationEventHandler>(MakeSceneObject<ApplicationEventHandler>("ApplicationEventHandler"));
    locator->Add<IJSMessageReceiver>(MakeSceneObject<JSMessageReceiver>("JSMessageReceiver"));
    locator->Add<ITransitionManager>(std::make_shared<TransitionManager>());
    locator->Add<IEventExecutor>(std::make_shared<FrameEventExecutor>());
    locator->Add<ThreadDispatcherBase>(std::make_shared<Vantor::Core::Util::MainThreadDispatcher>());
    CreateSocketService(*locator);
    CreateRemoteLayer(*locator);
    locator->Add<IFpsLogger>(std::make_shared<FpsLogger>());
    const engine::Ref<IAudioMixerService> audioMixerService = engine::scenes.First<AudioMixerService>();
    locator->Add<IAudioController>(std::make_shared<AudioController>(audioMixerService, *locator));
    locator->Add<IFriendsManager>(std::make_shared<FriendsManager>(locator->Get<IPrefs>()));
    CreateCampaignStuff(*locator);
    locator->Add<IIdfaAuthorizationService>(std::make_shared<IdfaDummyAuthorizationService>());
    locator->Add<IAutoDisplayViewService>(std::make_shared<AutoDisplayService>(*locator));
    return locator;
}

}    // namespace Tessaro
