#include "tracking/batched/TrackQueue.h"

#include "engine/base/clock.h"
#include "engine/base/guid.h"

namespace Vantor::Orvik::Services::Track {

TrackQueue::TrackQueue(bool isHighPriority, const std::shared_ptr<Core::Util::BatcherSettings>& settings,
                       std::shared_ptr<IBatchedTrackStorage> storage, EventBatcher::RunJobRetryTypeDelegate send)
    : IsHighPriority(isHighPriority)
    , Storage(std::move(storage))
    , Stored(Storage, settings ? settings->MaxQueuedJobs : 0)
    , Batcher(_ticks, std::move(send), settings) {}

void TrackQueue::AssignPosition(TrackEvent& event) {
    const std::int32_t recordsPerUuid =
        IsHighPriority ? LOG_EVENTS_HIGH_PRIORITY_UNIQUE_BATCH_SIZE : LOG_EVENTS_UNIQUE_BATCH_SIZE;
    {
        std::lock_guard lock(_positionMutex);
        if (_currentBatchUuid.empty() || _nextRecordIndex >= recordsPerUuid) {
            _currentBatchUuid = engine::Guid::Random().ToText();
            _nextRecordIndex = 0;
        }
        event.BatchUuidAndIndex(_currentBatchUuid, _nextRecordIndex++);
    }
    if (const auto& call = event.TrackCall()) {
        call->BatchUuid = event.BatchUuid();
        call->BatchIndex = event.BatchIndex();
    }
}

void TrackQueue::Add(const std::shared_ptr<TrackEventBase>& event) {
    Stored.Store(event);    // before the batcher gets the event, which may send or drop it at once
    Batcher.Add(event);
}

void TrackQueue::Tick() {
    _blockedSince.reset();
    _ticks->HeartBeat.Raise();
}

bool TrackQueue::TickBlocked() {
    if (Batcher.IsPaused() || Batcher.QueuedJobs() == 0) return false;
    const engine::TimeSpan now = engine::clock.RealSpan();
    if (!_blockedSince) _blockedSince = now;
    if (now - *_blockedSince < Batcher.IntervalTimeSpan()) return false;
    _blockedSince = now;
    return true;
}

}    // namespace Vantor::Orvik::Services::Track
