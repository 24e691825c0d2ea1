#include "tracking/app_load/TrackAppTransparencyProvider.h"

#include "core_runtime/results/MultiPreconditions.h"
#include "core_runtime/util/TimeUtil.h"
#include "engine/base/event.h"

namespace Vantor::Orvik::Services::Track {

TrackAppTransparencyProvider::TrackAppTransparencyProvider(const std::shared_ptr<Core::Util::PreferencesBase>& prefs,
                                                           bool initializeForServer) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNull(prefs, "prefs");
    checks.False(initializeForServer, "initializeForServer");
    if (!checks.IsSuccessful()) return;
    try {
        InitializeAppTransparency(*prefs);
    } catch (...) { engine::ReportException(); }
}

void TrackAppTransparencyProvider::InitializeAppTransparency(Core::Util::PreferencesBase& prefs) {
    if (prefs.HasKey(PREFS_INSTALL_APP_LOAD_TIMESTAMP_SECS)) return;
    prefs.SetLong(PREFS_INSTALL_APP_LOAD_TIMESTAMP_SECS, Core::Util::TimeUtil::CurrentTimestamp());
    prefs.Save();
}

}    // namespace Vantor::Orvik::Services::Track
