#include "tracking/model/BatchedTrackEventArgs.h"

#include "core_runtime/results/Preconditions.h"

namespace Vantor::Orvik::Services::Track {

namespace Preconditions = Core::ErrorHandling::Preconditions;

const engine::EnumNames& NamesOf(TrackEventDroppedCause) {
    using enum TrackEventDroppedCause;
    static const auto names =
        engine::MakeEnumNames<TrackEventDroppedCause>({{QueueSizeExceeded, "QueueSizeExceeded"},
                                                       {MaxRetriesReached, "MaxRetriesReached"},
                                                       {Canceled, "Canceled"},
                                                       {CallsSentMaxFloodControl, "CallsSentMaxFloodControl"},
                                                       {CallsQueuedMaxFloodControl, "CallsQueuedMaxFloodControl"},
                                                       {BatchesSentMaxFloodControl, "BatchesSentMaxFloodControl"},
                                                       {ServiceDisposed, "ServiceDisposed"},
                                                       {PreconditionFailed, "PreconditionFailed"}});
    return names;
}

TrackBatchEventArgs::TrackBatchEventArgs(const TrackEventList& trackEvents, bool isHighPriority)
    : IsHighPriority(isHighPriority) {
    for (const auto& event : trackEvents) {
        if (event->TrackCall()) TrackCalls.push_back(event->TrackCall());
        else TrackEvents.push_back(event);
    }
}

TrackCallDroppedEventArgs::TrackCallDroppedEventArgs(std::shared_ptr<TrackCallBase> droppedCall,
                                                     const TrackDroppedEventArgs& drop)
    : TrackDroppedEventArgs(Preconditions::NotNull(droppedCall, "droppedCall") ? drop : TrackDroppedEventArgs())
    , DroppedCall(std::move(droppedCall)) {}

TrackEventDroppedEventArgs::TrackEventDroppedEventArgs(std::shared_ptr<TrackEventBase> droppedEvent,
                                                       const TrackDroppedEventArgs& drop)
    : TrackDroppedEventArgs(Preconditions::NotNull(droppedEvent, "droppedEvent") ? drop : TrackDroppedEventArgs())
    , DroppedEvent(std::move(droppedEvent)) {}

TrackCallEventArgs::TrackCallEventArgs(std::shared_ptr<TrackCallBase> trackCall) : TrackCall(std::move(trackCall)) {
    Preconditions::NotNull(TrackCall, "trackCall");
}

TrackEventEventArgs::TrackEventEventArgs(std::shared_ptr<TrackEventBase> trackEvent)
    : TrackEvent(std::move(trackEvent)) {
    Preconditions::NotNull(TrackEvent, "trackEvent");
}

}    // namespace Vantor::Orvik::Services::Track
