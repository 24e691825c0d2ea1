/*
 * Keeps counts for the open and the closed storage batch and decides from them when one can end.
 * Store counts an event into the open batch, BeforePost closes that batch, Forget and
 * KeepForNextStart settle events, and EndSettledBatches ends what has settled. An event carries
 * the number of the batch it waits in.
 */
#include "tracking/storage/StoredTrackEvents.h"

namespace Vantor::Orvik::Services::Track {

StoredTrackEvents::StoredTrackEvents(std::shared_ptr<IBatchedTrackStorage> storage, int maxGivenUp)
    : _storage(std::move(storage)), _maxGivenUp(std::max(maxGivenUp, 0)) {}

void StoredTrackEvents::Store(const std::shared_ptr<TrackEventBase>& event) {
    if (!IsOn()) return;
    std::lock_guard lock(_mutex);
    if (event->_awaitedIn == _open.Number) return;
    StopWaitingFor(*event);
    event->_awaitedIn = _open.Number;
    ++_open.Lines;
    ++_open.Waiting;
    _storage->Store(event);
}

void StoredTrackEvents::BeforePost() {
    std::lock_guard lock(_mutex);
    if (IsOn() && !_closed) CloseOpenBatch();
}

void StoredTrackEvents::Forget(TrackEventBase& event) {
    std::lock_guard lock(_mutex);
    StopWaitingFor(event);
}

void StoredTrackEvents::KeepForNextStart(const std::shared_ptr<TrackEventBase>& event) {
    std::lock_guard lock(_mutex);
    // An event that waits in neither batch is ignored, so a second call doesn't add it twice.
    if (Batch* batch = StopWaitingFor(*event)) AddGivenUp(*batch, event);
}

void StoredTrackEvents::EndSettledBatches() {
    if (!IsOn()) return;
    std::lock_guard lock(_mutex);
    if (_closed && IsWorthEnding(*_closed)) EndClosedBatch();
    if (_closed || _open.Lines == 0 || !IsWorthEnding(_open)) return;
    CloseOpenBatch();
    EndClosedBatch();
}

StoredTrackEvents::Batch* StoredTrackEvents::StopWaitingFor(TrackEventBase& event) {
    const std::uint64_t number = std::exchange(event._awaitedIn, 0);
    // Batch numbers start at 1, so the 0 of an event that isn't waiting matches neither batch.
    Batch* batch = number == _open.Number ? &_open : _closed && number == _closed->Number ? &*_closed : nullptr;
    if (batch) --batch->Waiting;
    return batch;
}

void StoredTrackEvents::AddGivenUp(Batch& batch, std::shared_ptr<TrackEventBase> event) const {
    batch.GivenUp.push_back(std::move(event));
    if (batch.GivenUp.size() > _maxGivenUp) batch.GivenUp.pop_front();
}

// Ending a batch writes its given-up events again. It is worth it once it frees as many lines as it writes.
bool StoredTrackEvents::IsWorthEnding(const Batch& batch) const {
    // With 5 lines, none waiting and 2 given up, 3 are obsolete and the batch can end; with 3
    // given up, 2 are obsolete and it stays.
    const std::size_t obsolete = _open.ObsoleteLines() + (_closed ? _closed->ObsoleteLines() : 0);
    return batch.Waiting == 0 && obsolete >= batch.GivenUp.size();
}

void StoredTrackEvents::CloseOpenBatch() {
    _closed = std::exchange(_open, Batch{_open.Number + 1});
    _closedId = _storage->BeginBatch();
}

void StoredTrackEvents::EndClosedBatch() {
    // Written again before the old batch ends, so a given-up event is always in one of them.
    for (auto& event : _closed->GivenUp) {
        _storage->Store(event);
        ++_open.Lines;
        AddGivenUp(_open, std::move(event));
    }
    _storage->EndBatch(_closedId);
    _closed.reset();
}

}    // namespace Vantor::Orvik::Services::Track
