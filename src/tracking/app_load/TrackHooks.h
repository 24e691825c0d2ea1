#pragma once
#include <atomic>
#include <cstdint>
#include <string_view>

#include "engine/base/event.h"

namespace Vantor::Orvik::Services::Track {

struct AppLoadIdInitializedEventArgs {
    std::int64_t AppLoadId;
};

struct AppLoadIdRefreshedEventArgs {
    std::int64_t AppLoadId;
};

struct TrackCallsGeneratedEventArgs {
    std::string_view TrackType;
    std::int32_t Count;
};

// What goes on inside tracking, for the heartbeat. Handlers run on the thread that raises.
class TrackHooksBase {
public:
    virtual ~TrackHooksBase() = default;
    virtual void Dispose() = 0;

    engine::SharedEvent<const AppLoadIdInitializedEventArgs&> AppLoadIdInitialized;
    engine::SharedEvent<const AppLoadIdRefreshedEventArgs&> AppLoadIdRefreshed;
    engine::SharedEvent<const TrackCallsGeneratedEventArgs&> TrackCallsGenerated;
};

// Raises the events. If a handler throws, those after it aren't called, and the caller notices nothing.
class TrackHooks : public TrackHooksBase {
public:
    void RaiseAppLoadIdInitialized(std::int64_t appLoadId) const;
    void RaiseAppLoadIdRefreshed(std::int64_t appLoadId) const;
    void RaiseTrackCallsGenerated(std::string_view trackType, std::int32_t count = 1) const;
    void Dispose() override { _disposed = true; }

private:
    template <class Args>
    void Raise(const engine::SharedEvent<const Args&>& event, std::string_view operation, const Args& args) const;

    std::atomic<bool> _disposed = false;
};

}    // namespace Vantor::Orvik::Services::Track
