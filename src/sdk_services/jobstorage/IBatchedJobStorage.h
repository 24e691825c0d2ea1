#pragma once
#include <string>

#include "engine/base/event.h"

namespace Vantor::Orvik::Services::Common {

// A job is a pointer, or another type that can be empty: IsAbsent tells.

template <class TJob> struct JobEventArgs {
    TJob Job;
};

template <class TJob> struct InsufficientJobStorageEventArgs {
    TJob JobCall;    // empty when it wasn't a job's write that failed
};

// Keeps the jobs of a batching service until they are sent, and returns the unsent ones at the next start. Its owner
// subscribes, calls Init, and then stores every job it queues, also the loaded ones and those of a failed send.
template <class TJob> class IBatchedJobStorage {
public:
    virtual ~IBatchedJobStorage() = default;

    engine::SharedEvent<const JobEventArgs<TJob>&> OnJobLoaded;    // never an empty job
    engine::SharedEvent<const InsufficientJobStorageEventArgs<TJob>&> OnInsufficientJobStorage;

    virtual bool IsDisposed() const = 0;
    virtual void Init() = 0;
    virtual void Store(TJob job) = 0;
    virtual int BeginBatch() = 0;              // the id of all jobs stored since the last call
    virtual void EndBatch(int batchId) = 0;    // forgets them
    virtual void Dispose() = 0;
};

// A job as one line of text, and back. A file storage calls it on its worker thread.
template <class TJob> class IJobSerializer {
public:
    virtual ~IJobSerializer() = default;
    virtual std::string Serialize(const TJob& job) const = 0;    // with a comma in it

    // From what stands before and behind the line's last comma. For a damaged line it throws, or gives the empty job.
    virtual TJob Deserialize(const std::string& data, const std::string& additional) const = 0;
};

}    // namespace Vantor::Orvik::Services::Common
