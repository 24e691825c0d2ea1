#pragma once
#include <deque>
#include <mutex>
#include <optional>

#include "tracking/storage/IBatchedTrackStorage.h"

namespace Vantor::Orvik::Services::Track {

// Decides when a storage may forget a batch. A storage batch holds whatever was stored between two posts, which may be
// more than the post carries, so it is ended only when none of its events waits. An event delivered meanwhile may come
// back after a restart; the backend knows it by its uuid and index. Any thread.
class StoredTrackEvents {
public:
    // Without a storage, or with a disposed one, nothing here does anything.
    StoredTrackEvents(std::shared_ptr<IBatchedTrackStorage> storage, int maxGivenUp);

    void Store(const std::shared_ptr<TrackEventBase>& event);    // also again, after a failed post
    void BeforePost();
    void Forget(TrackEventBase& event);                                     // delivered, or unwanted
    void KeepForNextStart(const std::shared_ptr<TrackEventBase>& event);    // this run has given it up
    void EndSettledBatches();

private:
    struct Batch {
        std::uint64_t Number;    // unlike the storage's ids, never used twice
        std::size_t Lines = 0, Waiting = 0;
        std::deque<std::shared_ptr<TrackEventBase>> GivenUp{};

        std::size_t ObsoleteLines() const { return Lines - Waiting - GivenUp.size(); }
    };

    bool IsOn() const { return _storage && !_storage->IsDisposed(); }
    Batch* StopWaitingFor(TrackEventBase& event);    // the batch that holds it, if one does
    void AddGivenUp(Batch& batch, std::shared_ptr<TrackEventBase> event) const;
    bool IsWorthEnding(const Batch& batch) const;
    void CloseOpenBatch();
    void EndClosedBatch();

    const std::shared_ptr<IBatchedTrackStorage> _storage;
    const std::size_t _maxGivenUp;

    std::mutex _mutex;    // for all below, and for the order of the calls to the storage
    Batch _open{1};
    std::optional<Batch> _closed;    // one at most: a storage may have no more than two ids
    int _closedId = 0;
};

}    // namespace Vantor::Orvik::Services::Track
