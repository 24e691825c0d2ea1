#pragma once
#include <mutex>

#include "core_runtime/platform/DeviceInfoBase.h"
#include "core_runtime/storage/PreferencesBase.h"
#include "sdk_services/common/ServiceClientBase.h"
#include "tracking/app_load/TrackHooks.h"
#include "tracking/model/TrackServiceBase.h"

namespace Vantor::Orvik::Services::Track {

// The id that ties events to the run that made them: a cold one for each start, a warm one for each refresh. The events
// that announce an id are logged through `trackService`.
class TrackAppLoadIdProviderBase {
public:
    virtual ~TrackAppLoadIdProviderBase() = default;
    virtual OptionalLong CurrentAppLoadId(TrackServiceBase& trackService) = 0;
    virtual OptionalLong ColdAppLoadId(TrackServiceBase& trackService) = 0;
    virtual OptionalLong InitializeAppLoadId(TrackServiceBase& trackService,
                                             std::string_view action = TrackServiceBase::DeprecatedApiAction,
                                             bool analyticsTriggered = false) = 0;
    virtual OptionalLong RefreshAppLoadId(TrackServiceBase& trackService,
                                          std::string_view action = TrackServiceBase::DeprecatedApiAction,
                                          bool analyticsTriggered = false) = 0;
};

// Made with std::make_shared. Any thread.
class TrackAppLoadIdProvider : public TrackAppLoadIdProviderBase,
                               public std::enable_shared_from_this<TrackAppLoadIdProvider> {
public:
    static constexpr std::string_view PREFS_COLD_APP_LOAD_ID_KEY = "Vantor_ORVIK_Services_Track_cold_app_load_id";
    static constexpr std::string_view PREFS_COLD_APP_LOAD_ID_COUNT_KEY =
        "Vantor_ORVIK_Services_Track_cold_app_load_id_counter";
    // Holds the newest warm id until its events are confirmed.
    static constexpr std::string_view PREFS_WARM_APP_LOAD_ID_KEY = "Vantor_ORVIK_Services_Track_warm_app_load_id";

    struct Setup {
        std::shared_ptr<Core::Util::PreferencesBase> Prefs;
        std::shared_ptr<Common::ServiceClientBase> ServiceClient;
        std::shared_ptr<TrackHooks> Hooks;
        std::shared_ptr<Core::Platform::DeviceInfoBase> DeviceInfo{};    // null: DeviceInfo::Instance()
        OptionalText AppVersion{};
        bool InitializeForServer = false;
    };
    explicit TrackAppLoadIdProvider(Setup setup);    // without a collaborator it reports that, and makes no ids

    OptionalLong CurrentAppLoadId(TrackServiceBase& trackService) override;
    OptionalLong ColdAppLoadId(TrackServiceBase& trackService) override;
    OptionalLong InitializeAppLoadId(TrackServiceBase& trackService, std::string_view action,
                                     bool analyticsTriggered) override;
    OptionalLong RefreshAppLoadId(TrackServiceBase& trackService, std::string_view action,
                                  bool analyticsTriggered) override;

private:
    void StartColdId(TrackServiceBase& trackService, const std::string& action, bool analyticsTriggered);
    std::int64_t StartWarmId(TrackServiceBase& trackService, const std::string& action, bool analyticsTriggered);
    void ConfirmWarmId(std::int64_t id);

    Setup _setup;
    bool _isUsable;

    // Recursive: the events logged under it ask for the current id, and a queued request is confirmed at once.
    std::recursive_mutex _appLoadIdLock;
    OptionalLong _currentAppLoadId, _coldAppLoadId;
    std::int64_t _warmAppLoadIdCounter = 0;
};

}    // namespace Vantor::Orvik::Services::Track
