#include "tracking/OrvikDependencyServicesTrack.h"

#include "sdk_services/container/PackageDataManager.h"
#include "tracking/PackageInfo.h"
#include "tracking/batched/BatchedTrackService.h"
#include "tracking/batched/TrackCallPriorityResolver.h"
#include "tracking/batched/TrackHeartbeat.h"
#include "tracking/model/TrackSettings.h"
#include "tracking/storage/TrackStorages.h"
#include "tracking/transport/TrackServiceJson.h"

namespace Vantor::Orvik::Services::Track::Impl {

namespace {

using Kit = Core::Orvik::Initializer;
using Common::ServiceClientBase, Core::Platform::DeviceInfoBase, Core::Util::IHeartBeat, Core::Util::PreferencesBase;

std::shared_ptr<TrackSettings> MakeSettings(Kit& kit) {
    TrackSettings::Builder settings;
    settings.AppVersion = kit.Get<Core::OrvikSettings>()->AppVersion;
    settings.BatchedTrackSettings = *kit.Get<BatchedTrackSettings::Builder>();
    settings.StoragePath = kit.Get<DeviceInfoBase>()->PersistentDataPath();
    return settings.Build();
}

std::shared_ptr<TrackAppLoadIdProviderBase> MakeAppLoadIdProvider(Kit& kit) {
    const auto settings = kit.Get<TrackSettings>();
    return std::make_shared<TrackAppLoadIdProvider>(
        TrackAppLoadIdProvider::Setup{.Prefs = kit.Get<PreferencesBase>(),
                                      .ServiceClient = kit.Get<ServiceClientBase>(),
                                      .Hooks = kit.Get<TrackHooks>(),
                                      .DeviceInfo = kit.Get<DeviceInfoBase>(),
                                      .AppVersion = settings->AppVersion,
                                      .InitializeForServer = settings->InitializeForServer});
}

std::shared_ptr<TrackAppTransparencyProviderBase> MakeTransparencyProvider(Kit& kit) {
    return std::make_shared<TrackAppTransparencyProvider>(kit.Get<PreferencesBase>(),
                                                          kit.Get<TrackSettings>()->InitializeForServer);
}

std::shared_ptr<TrackServiceJson> MakeTransport(Kit& kit) {
    return std::make_shared<TrackServiceJson>(
        TrackServiceJson::Setup{.ServiceClient = kit.Get<ServiceClientBase>(),
                                .AppLoadIdProvider = kit.Get<TrackAppLoadIdProviderBase>(),
                                .Hooks = kit.Get<TrackHooks>(),
                                .DeviceInfo = kit.Get<DeviceInfoBase>(),
                                .StandardPropsStrategy = kit.Get<TrackSettings>()->StandardPropsStrategy});
}

template <class Storage> std::shared_ptr<Storage> MakeStorage(Kit& kit) {
    const auto settings = kit.Get<TrackSettings>();
    if (settings->StoragePath.empty()) return nullptr;
    const FileTrackStorageSetup setup{.MainThreadDispatcher = kit.Get<Core::Util::ThreadDispatcherBase>(),
                                      .TrackCallFactory = kit.Get<TrackServiceJson>()->GetTrackCallFactory(),
                                      .Path = settings->StoragePath};
    return std::make_shared<Storage>(setup, *settings->BatchedTrackSettings);
}

std::shared_ptr<BatchedTrackServiceBase> MakeBatchedService(Kit& kit) {
    const auto resolver = kit.Get<ITrackCallPriorityResolver>();
    return std::make_shared<BatchedTrackService>(BatchedTrackService::Setup{
        .TrackService = kit.Get<TrackServiceJson>(),
        .ServiceClient = kit.Get<ServiceClientBase>(),
        .NetStatus = kit.Get<Core::Net::NetStatusBase>(),
        .HeartBeat = kit.Get<IHeartBeat>(),
        .Settings = kit.Get<BatchedTrackSettings>(),
        .NormalPriorityStorage = kit.Get<NormalPriorityFileTrackStorage>(),
        .HighPriorityStorage = kit.Get<HighPriorityFileTrackStorage>(),
        .CheckHighPriority = [resolver](const TrackCallBase& call) { return resolver->IsHighPriorityTrackCall(call); },
        .AppLoadIdProvider = kit.Get<TrackAppLoadIdProviderBase>(),
        .Hooks = kit.Get<TrackHooks>(),
        .AppTransparencyProvider = kit.Get<TrackAppTransparencyProviderBase>()});
}

std::shared_ptr<TrackHeartbeatSettings> MakeHeartbeatSettings(Kit& kit) {
    const auto settings = kit.Get<TrackSettings>();
    TrackHeartbeatSettings::Builder heartbeat;
    heartbeat.Interval = engine::TimeSpan::FromSeconds(settings->TrackHeartbeatIntervalSecs);
    heartbeat.InitializeForServer = settings->InitializeForServer;
    return heartbeat.Build();
}

std::shared_ptr<TrackHeartbeatBase> MakeHeartbeat(Kit& kit) {
    return std::make_shared<TrackHeartbeat>(kit.Get<BatchedTrackServiceBase>(), kit.Get<IHeartBeat>(),
                                            kit.Get<TrackHooksBase>(), kit.Get<ServiceClientBase>(),
                                            kit.Get<TrackHeartbeatSettings>());
}

}    // namespace

void OrvikDependencyServicesTrack::Init(Core::Orvik::Builder& builder) {
    Core::PackageDataManager::AddPackage(PackageInfo::PackageName, PackageInfo::PackageVersion);
    builder.SetFactory<TrackSettings>(MakeSettings);
    builder.SetFactory<TrackHooks>([](Kit&) { return std::make_shared<TrackHooks>(); });
    builder.SetFactory<TrackHooksBase>([](Kit& kit) { return kit.Get<TrackHooks>(); });
    builder.SetFactory<TrackAppLoadIdProviderBase>(MakeAppLoadIdProvider);
    builder.SetFactory<TrackAppTransparencyProviderBase>(MakeTransparencyProvider);
    builder.SetFactory<TrackServiceJson>(MakeTransport);
    builder.SetFactory<BatchedTrackSettings>([](Kit& kit) { return kit.Get<TrackSettings>()->BatchedTrackSettings; });
    builder.SetFactory<BatchedTrackSettings::Builder>(
        [](Kit&) { return std::make_shared<BatchedTrackSettings::Builder>(BatchedTrackSettings::DefaultBuilder()); });
    builder.SetFactory<NormalPriorityFileTrackStorage>(MakeStorage<NormalPriorityFileTrackStorage>);
    builder.SetFactory<HighPriorityFileTrackStorage>(MakeStorage<HighPriorityFileTrackStorage>);
    builder.SetFactory<ITrackCallPriorityResolver>([](Kit&) { return std::make_shared<TrackCallPriorityResolver>(); });
    builder.SetFactory<BatchedTrackServiceBase>(MakeBatchedService);
    builder.SetFactory<TrackServiceBase>([](Kit& kit) { return kit.Get<BatchedTrackServiceBase>(); });
    builder.SetFactory<TrackHeartbeatSettings>(MakeHeartbeatSettings);
    builder.SetFactory<TrackHeartbeatBase>(MakeHeartbeat);
}

}    // namespace Vantor::Orvik::Services::Track::Impl
