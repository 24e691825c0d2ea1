#pragma once
#include "tracking/model/BatchedTrackEventArgs.h"
#include "tracking/model/TrackServiceBase.h"

namespace Vantor::Orvik::Services::Track {

// A track service that queues. It reports each dropped or loaded event once: to the listeners for calls if the event
// wraps a call and there are any, else to those for events.
class BatchedTrackServiceBase : public TrackServiceBase {
public:
    engine::SharedEvent<CancelableTrackBatchEventArgs&> OnBeforeSend;
    engine::SharedEvent<const TrackBatchEventArgs&> OnAfterSent;       // posted, and not to be tried again
    engine::SharedEvent<const OnBatchFlushEventArgs&> OnBatchFlush;    // at the end of every attempt
    engine::SharedEvent<const TrackCallDroppedEventArgs&> OnCallDropped;
    engine::SharedEvent<const TrackEventDroppedEventArgs&> OnTrackEventDropped;
    engine::SharedEvent<const TrackCallEventArgs&> OnTrackCallLoaded;
    engine::SharedEvent<const TrackEventEventArgs&> OnTrackEventLoaded;

    // While paused it goes on queuing, and sends only on SendImmediately.
    virtual void PauseBatchers() {}
    virtual void ResumeBatchers() {}
    virtual void Dispose() = 0;
};

}    // namespace Vantor::Orvik::Services::Track
