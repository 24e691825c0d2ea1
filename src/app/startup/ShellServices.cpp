/*
 * Builds the services on which much of the start rests: the log, preferences, crash reports,
 * timing, event handling, screens and audio. The log goes to the static Logger; the other results
 * go into the locator, where later steps find them, so the order of calls counts. CreateLogger and
 * CreatePreferences both need KovelaDeviceInfo for the data folder. StartLog takes just a folder,
 * so it can run with no service registered.
 */
#include "app/Register.h"
#include "app/contexts/TransitionManager.h"
#include "app/startup/Steps.h"
#include "core_runtime/dispatch/MainThreadDispatcher.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/device/crash_note.h"
#include "engine/device/device.h"
#include "engine/scene/scenes.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/KovelaDeviceInfo.h"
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
#include "shell/utils/Constants.h"

namespace Tessaro {

// Makes a node with this name, adds a T to it and locks the reference, which gives the shared_ptr
// that the locator takes.
template <class T> static std::shared_ptr<T> MakeSceneObject(const char* name) {
    return engine::Ref<T>(engine::Node::Make(name)->Add<T>()).Lock();
}

void StartLog(const std::string& folder) {
    const engine::GraphicsInfo graphics = engine::device.Graphics();
    Logging::LoggerConfig::Builder config;
    config.LogPrefix = "tessaro-";
    // Log times are in UTC, so the heading shows both clocks at one moment: "At 20300105 14:30 the
    // player's clock showed 20300105 16:30" tells that the player is two hours ahead. Trim drops
    // the joining space when the graphics name or version is empty.
    config.Heading = engine::Format("System: {0}\nGraphics: {1}\nBuild: {2} {3}\n", engine::device.OperatingSystem(),
                                    engine::Trim(graphics.name + ' ' + graphics.version), BuildInfo::VersionAndNumber(),
                                    engine::BuildId()) +
                     engine::Format("Times: UTC. At {0:yyyyMMdd HH:mm} the player's clock showed {1:yyyyMMdd HH:mm}\n",
                                    engine::clock.UtcNow(), engine::clock.LocalNow());
    config.CrashNote = engine::TakeCrashNote(folder) + '\n';
    config.RotationThreshold = 7;
    config.AutoSaveInterval = engine::TimeSpan::FromSeconds(5);
    config.Path = folder;
    config.EnableNativeLogs = true;
    const auto system = std::make_shared<Logging::LoggingSystem>();
    system->Initialize(config.Build());
    // Logger gets the system only after Initialize, so no line sent through Logger reaches it
    // before it is configured.
    Logger::SetLogger(system);
}

void CreateLogger(IServiceLocator& locator) { StartLog(locator.Require<KovelaDeviceInfo>()->PersistentDataPath()); }

void CreatePreferences(IServiceLocator& locator) {
    Register<BinaryPrefs, IPrefs>(locator, locator.Require<KovelaDeviceInfo>()->PersistentDataPath(),
                                  std::make_shared<EmptyFileSystemSyncer>());
    // Read back through the interface just registered. An empty uid means that there is nothing to
    // report. The line goes to Logger, so CreateLogger should have run.
    const auto uid = locator.Require<IPrefs>()->GetReadableData<std::string>(Constants::PrefKeyUserId);
    if (!uid.empty()) Logger::Info("The last sign-in had the uid {0}", uid);
}

void CreateTimingManager(IServiceLocator& locator) { Register<TweenTimingManager, ITimingManager>(locator); }

engine::Subscription CreateCrashReportService(IServiceLocator& locator) {
    const auto service = Register<FirebaseCrashReportService, ICrashReportService>(locator);
    service->SetAppVersion(BuildInfo::VersionAndNumber());
    // Outside production the service is still registered and knows the version, but the
    // subscription is empty and no log lines are passed to it.
    if (BuildInfo::Environment != Web::Environment::Production) return {};
    // The handler holds a shared_ptr to the service, so the service lives at least as long as the
    // handler.
    return Logger::Subscribe([service](const std::string& line) { service->Log(line); });
}

void CreateLocalizationController(IServiceLocator& locator) {
    Register<LocalizationController, ILocalizationController>(locator, locator);
}

void SetApplicationEventHandler(IServiceLocator& locator) {
    // These two are components on scene nodes, so they are made there first and then added to the
    // locator as finished objects.
    locator.Add<IApplicationEventHandler>(MakeSceneObject<ApplicationEventHandler>("ApplicationEventHandler"));
    locator.Add<IJSMessageReceiver>(MakeSceneObject<JSMessageReceiver>("JSMessageReceiver"));
}

void CreateTransitionManager(IServiceLocator& locator) { Register<TransitionManager, ITransitionManager>(locator); }

void CreateEventExecutor(IServiceLocator& locator) { Register<FrameEventExecutor, IEventExecutor>(locator); }

void CreateThreadDispatcher(IServiceLocator& locator) {
    Register<Vantor::Core::Util::MainThreadDispatcher, Vantor::Core::Util::ThreadDispatcherBase>(locator);
}

void CreateFpsLogger(IServiceLocator& locator) { Register<FpsLogger, IFpsLogger>(locator); }

void CreateAudioController(IServiceLocator& locator) {
    // The mixer is looked up in the scenes, not made here, so it has to be there when this step
    // runs.
    const engine::Ref<IAudioMixerService> audioMixerService = engine::scenes.First<AudioMixerService>();
    Register<AudioController, IAudioController>(locator, audioMixerService, locator);
}

void CreateAutoDisplayService(IServiceLocator& locator) {
    Register<AutoDisplayService, IAutoDisplayViewService>(locator, locator);
}

}    // namespace Tessaro
