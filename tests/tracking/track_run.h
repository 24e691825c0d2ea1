/*
 * Builds a kit container with the track package from a set of options and drives it from the
 * test's own thread. Construction reports the network as online, SignIn hands the service client a
 * session, and Flush forces an attempt of the normal queue and waits for its outcome. Results come
 * from other threads, so the waiting methods keep stepping frames of zero length and the game
 * clock gains nothing by waiting. Services are looked up in the container at each call, so nothing
 * obtained here should be used once the run is gone.
 */
#pragma once
#include "core_runtime/net/NetStatus.h"
#include "core_runtime/storage/InMemoryPreferences.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"
#include "tests/support/wait.h"
#include "tracking/OrvikDependencyServicesTrack.h"
#include "tracking/batched/BatchedTrackService.h"
#include "tracking/storage/TrackStorages.h"

namespace tests {

namespace Core = Vantor::Core;
namespace Common = Vantor::Orvik::Services::Common;
using namespace Vantor::Orvik::Services::Track;

struct TrackedDevice : Core::Platform::DeviceInfoBase {
    std::string PersistentDataPath() const override { return Folder; }
    Core::Util::ClientId ClientId() const override { return Core::Util::ClientId::AndroidPhone; }

    // Build overwrites this with the folder from the options, so a value set beforehand is lost.
    std::string Folder;
};

// One run of the program as far as tracking goes: the kit's container with the track package, online, not signed in.
class TrackRun {
public:
    static constexpr const char* AppId = "5001";

    // Prefs and Device are shared pointers, so a copy of the options shares them: a second run
    // built from the same options finds the preferences that the first one left.
    struct Options {
        std::string Folder{};    // empty: nothing is stored
        // Loopback, so a run whose test names no backend stays on this machine.
        std::string Address = "http://127.0.0.1:1/";
        BatchedTrackSettings::Builder Limits = BatchedTrackSettings::DefaultBuilder();
        std::shared_ptr<Core::Util::PreferencesBase> Prefs = std::make_shared<Core::Util::InMemoryPreferences>();
        std::shared_ptr<TrackedDevice> Device = std::make_shared<TrackedDevice>();
        std::shared_ptr<Core::Util::IFileSystem> Files{};    // of the normal queue; none: the system's
    };

    // The probe that Build installs answers None, so the online state has to be set by hand once
    // the container exists.
    explicit TrackRun(const Options& options) : _kit(Build(options)) { SetOnline(true); }

    template <class T> std::shared_ptr<T> Get() const { return _kit->Get<T>(); }
    // The shared pointer is a temporary; the reference relies on the container holding the service
    // as well.
    BatchedTrackServiceBase& Track() const { return *Get<BatchedTrackServiceBase>(); }
    void SetOnline(bool isOnline) const { Get<Core::Net::NetStatusBase>()->SetIsOnline(isOnline); }

    // Token and player id are set before the session is handed over, so whoever reacts to the new
    // session finds it complete. The token runs until the latest possible time, however far a test
    // moves the clock.
    void SignIn(std::int64_t player, const std::string& token) const {
        const auto session = std::make_shared<Common::ServiceSession>("", Kesh(player), Snid::Meridane, Snuid("77"));
        session->SetToken(token, engine::DateTime::Max());
        session->SetPlayerId(Pid(player));
        Get<Common::ServiceClientBase>()->SetSession(session);
    }

    // Steps frames of no time until something has come from another thread.
    static bool Await(const std::function<bool()>& done) {
        return WaitUntil(done, [] { engine::StepFrame(0); });
    }
    bool AwaitWrites() const {
        return Await([&] { return Get<NormalPriorityFileTrackStorage>()->QueuedCount() == 0; });
    }

    // One attempt of the normal queue, which must hold an event: whether it succeeded.
    bool Flush() const {
        std::optional<bool> success;
        // Subscribed before the sending starts, or an attempt that ends at once would be missed.
        const auto listening = Track().OnBatchFlush.Subscribe([&](const OnBatchFlushEventArgs& flush) {
            // Keeps the first outcome of the normal queue; a high priority flush or a later
            // attempt leaves it as it is.
            if (!flush.IsHighPriority && !success) success = flush.Success;
        });
        Track().SendImmediately();
        if (!Await([&] { return success.has_value(); })) throw std::runtime_error("The attempt never ended.");
        return *success;
    }

private:
    static std::shared_ptr<Core::Orvik> Build(const Options& options) {
        using Kit = Core::Orvik::Initializer;
        using Core::Util::ThreadDispatcherBase;
        Core::Orvik::Builder builder({.AppId = AppId, .AppVersion = "3.1.4"});
        builder.Register<Impl::OrvikDependencyServicesTrack>();
        builder.Register<Core::Util::OrvikDependencyCoreUtilPlatform>();
        builder.Register<Core::Net::OrvikDependencyCoreNetPlatform>();
        // The options are const but the device behind the pointer is not: this changes the
        // caller's object, and with it the path of an earlier run that shares the device.
        options.Device->Folder = options.Folder;
        builder.Set<Core::Platform::DeviceInfoBase>(std::shared_ptr<Core::Platform::DeviceInfoBase>(options.Device));
        builder.Set(options.Prefs);
        builder.Set(options.Limits);
        builder.SetFactory<Core::Net::NetStatusBase>([](Kit& kit) {
            return std::make_shared<Core::Net::ReachabilityNetStatus>([] { return engine::Reachability::None; },
                                                                      kit.Get<Core::Net::NetSettings>(),
                                                                      kit.Get<ThreadDispatcherBase>());
        });
        // Holds the options by reference, as the storage factory below does, so the caller's
        // options must still exist whenever one of them runs.
        builder.AddDecorator<Common::ServicesSettings>([&](Kit&, std::shared_ptr<Common::ServicesSettings> settings) {
            settings->VantorServiceUrl = options.Address;
            return settings;
        });
        if (options.Files)
            builder.SetFactory<NormalPriorityFileTrackStorage>([&](Kit& kit) {
                const FileTrackStorageSetup setup{.MainThreadDispatcher = kit.Get<ThreadDispatcherBase>(),
                                                  .TrackCallFactory = std::make_shared<JsonTrackCallFactory>(),
                                                  .Path = options.Folder,
                                                  .FileSystem = options.Files};
                return std::make_shared<NormalPriorityFileTrackStorage>(setup, *kit.Get<BatchedTrackSettings>());
            });
        return builder.Build(true);
    }

    const std::shared_ptr<Core::Orvik> _kit;
};

}    // namespace tests
