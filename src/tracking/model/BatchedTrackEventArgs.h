#pragma once
#include "engine/base/enum_names.h"
#include "tracking/model/Taxonomy.h"
#include "tracking/model/TrackEvent.h"

namespace Vantor::Orvik::Services::Track {

// What the batched service tells its listeners. A constructor whose check fails leaves every field at its default.

enum class TrackEventDroppedCause {
    QueueSizeExceeded,
    MaxRetriesReached,
    Canceled,
    CallsSentMaxFloodControl,
    CallsQueuedMaxFloodControl,
    BatchesSentMaxFloodControl,
    ServiceDisposed,
    PreconditionFailed
};
const engine::EnumNames& NamesOf(TrackEventDroppedCause);
using TrackCallDroppedCause = TrackEventDroppedCause;

template <class T> struct CancelableTrackJob {
    std::shared_ptr<T> Job;
    bool IsCanceled = false;
    OptionalText CancelReason{};
};

// A batch about to be sent. Here and in TrackBatchEventArgs an event that wraps a call is listed by that call.
struct CancelableTrackBatchEventArgs {
    std::vector<CancelableTrackJob<TrackCallBase>> TrackCalls{};
    std::vector<CancelableTrackJob<TrackEventBase>> TrackEvents{};
    bool IsHighPriority = false;
};

struct TrackBatchEventArgs {
    TrackBatchEventArgs(const TrackEventList& trackEvents, bool isHighPriority);

    TrackCallList TrackCalls;
    TrackEventList TrackEvents;
    bool IsHighPriority;
};

struct TrackDroppedEventArgs {
    bool IsHighPriority = false;
    TrackEventDroppedCause Cause{};
    OptionalText CancelReason{};
};

struct TrackCallDroppedEventArgs : TrackDroppedEventArgs {
    TrackCallDroppedEventArgs(std::shared_ptr<TrackCallBase> droppedCall, const TrackDroppedEventArgs& drop);
    std::shared_ptr<TrackCallBase> DroppedCall;
};

struct TrackEventDroppedEventArgs : TrackDroppedEventArgs {
    TrackEventDroppedEventArgs(std::shared_ptr<TrackEventBase> droppedEvent, const TrackDroppedEventArgs& drop);
    std::shared_ptr<TrackEventBase> DroppedEvent;
};

struct TrackCallEventArgs {
    explicit TrackCallEventArgs(std::shared_ptr<TrackCallBase> trackCall);
    std::shared_ptr<TrackCallBase> TrackCall;
};

struct TrackEventEventArgs {
    explicit TrackEventEventArgs(std::shared_ptr<TrackEventBase> trackEvent);
    std::shared_ptr<TrackEventBase> TrackEvent;
};

struct OnBatchFlushEventArgs {
    bool Success, IsHighPriority;
};

}    // namespace Vantor::Orvik::Services::Track
