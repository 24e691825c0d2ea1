#pragma once
#include "sdk_services/jobstorage/JobFileQueue.h"
#include "sdk_services/jobstorage/JobLines.h"

namespace Vantor::Orvik::Services::Common {

// Jobs in text files: a batch a file, a job a line. A worker serializes and writes them, so a job must not change once
// it is stored. Loaded jobs come on the main thread, a few each frame. With a setting missing it does nothing.
template <class TJob> class FileJobStorage : public virtual IBatchedJobStorage<TJob> {
public:
    FileJobStorage(const FileJobStorageSettings& settings, std::shared_ptr<const IJobSerializer<TJob>> serializer)
        : _queue(JobFileQueue::Create(settings, serializer ? Handlers(serializer) : JobFileQueue::JobHandlers())) {}
    ~FileJobStorage() override { FileJobStorage::Dispose(); }

    bool IsDisposed() const override { return !_queue || _queue->IsDisposed(); }
    int QueuedCount() const { return _queue ? _queue->QueuedCount() : 0; }    // stored and not written

    void Init() override {
        if (_queue) _queue->Init();
    }
    void Store(TJob job) override {
        if (_queue) _queue->Store(Erased(std::move(job)));
    }
    int BeginBatch() override { return _queue ? _queue->BeginBatch() : 0; }
    void EndBatch(int batchId) override {
        if (_queue) _queue->EndBatch(batchId);
    }
    void Dispose() override {    // blocks until all jobs are written
        if (_queue) _queue->Dispose();
    }

private:
    static std::any Erased(TJob job) { return Core::Util::IsAbsent(job) ? std::any() : std::any(std::move(job)); }
    static TJob Typed(const std::any& job) { return job.has_value() ? std::any_cast<TJob>(job) : TJob(); }

    JobFileQueue::JobHandlers Handlers(const std::shared_ptr<const IJobSerializer<TJob>>& serializer) {
        return {
            .Serialize = [serializer](const std::any& job) { return serializer->Serialize(Typed(job)); },
            .Deserialize = [serializer](const std::string& line) { return Erased(ReadJobLine(*serializer, line)); },
            .Loaded = [this](const std::any& job) { this->OnJobLoaded.RaiseGuarded({Typed(job)}); },
            .StorageFull = [this](const std::any& job) { this->OnInsufficientJobStorage.RaiseGuarded({Typed(job)}); }};
    }

    const std::shared_ptr<JobFileQueue> _queue;
};

}    // namespace Vantor::Orvik::Services::Common
