#include "tracking/app_load/TrackHooks.h"

#include "core_runtime/results/Preconditions.h"

namespace Vantor::Orvik::Services::Track {

template <class Args>
void TrackHooks::Raise(const engine::SharedEvent<const Args&>& event, std::string_view operation,
                       const Args& args) const {
    if (!Core::ErrorHandling::Preconditions::False(_disposed, "TrackHooks was already disposed when calling {0}()",
                                                   operation))
        return;
    try {
        event.Raise(args);
    } catch (...) { engine::ReportException(); }
}

void TrackHooks::RaiseAppLoadIdInitialized(std::int64_t appLoadId) const {
    Raise(AppLoadIdInitialized, "RaiseAppLoadIdInitialized", {appLoadId});
}

void TrackHooks::RaiseAppLoadIdRefreshed(std::int64_t appLoadId) const {
    Raise(AppLoadIdRefreshed, "RaiseAppLoadIdRefreshed", {appLoadId});
}

void TrackHooks::RaiseTrackCallsGenerated(std::string_view trackType, std::int32_t count) const {
    Raise(TrackCallsGenerated, "RaiseTrackCallsGenerated", {trackType, count});
}

}    // namespace Vantor::Orvik::Services::Track
