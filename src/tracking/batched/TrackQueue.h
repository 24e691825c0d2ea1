#pragma once
#include "core_runtime/dispatch/Batcher.h"
#include "tracking/storage/StoredTrackEvents.h"

namespace Vantor::Orvik::Services::Track {

// All that the batched service has once for each priority: the batcher, the storage, and the numbering of events.
class TrackQueue {
public:
    using EventBatcher = Core::Util::Batcher<std::shared_ptr<TrackEventBase>>;

    static constexpr std::int32_t LOG_EVENTS_UNIQUE_BATCH_SIZE = 100, LOG_EVENTS_HIGH_PRIORITY_UNIQUE_BATCH_SIZE = 50;

    TrackQueue(bool isHighPriority, const std::shared_ptr<Core::Util::BatcherSettings>& settings,
               std::shared_ptr<IBatchedTrackStorage> storage, EventBatcher::RunJobRetryTypeDelegate send);

    void AssignPosition(TrackEvent& event);    // the next uuid and index, also to its call
    void Add(const std::shared_ptr<TrackEventBase>& event);

    // Each frame calls Tick, or TickBlocked while nothing can be posted: a batcher that ticked then would prepare a
    // full batch in every frame, until flood control drops it. TickBlocked is true once an interval while events wait.
    void Tick();
    bool TickBlocked();

private:
    const std::shared_ptr<Core::Util::IHeartBeat> _ticks = std::make_shared<Core::Util::IHeartBeat>();
    std::optional<engine::TimeSpan> _blockedSince;    // real time

    std::mutex _positionMutex;    // for the uuid and the index
    std::string _currentBatchUuid;
    std::int32_t _nextRecordIndex = 0;

public:
    const bool IsHighPriority;
    const std::shared_ptr<IBatchedTrackStorage> Storage;    // may be null
    StoredTrackEvents Stored;
    EventBatcher Batcher;
};

}    // namespace Vantor::Orvik::Services::Track
