#pragma once
#include <any>
#include <atomic>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <set>
#include <string>

#include "core_runtime/dispatch/BatcherSettings.h"
#include "core_runtime/dispatch/SingleThreadDispatcher.h"
#include "sdk_services/jobstorage/BatchFiles.h"

namespace Vantor::Orvik::Services::Common {

struct FileJobStorageSettings {
    std::shared_ptr<Core::Util::ThreadDispatcherBase> MainThreadDispatcher;    // raises the events
    std::string JobPath;                                                       // the sub-directory, as "trackCalls"
    std::string Path;                                                          // its parent directory
    std::string FileName;                                                      // the prefix, as "TrackCalls"
    std::shared_ptr<const Core::Util::BatcherSettings> BatcherSettings;

    // Shared by storages that pass jobs on to each other; MakeWorker makes it. Left out, the storage has a worker of
    // its own.
    std::shared_ptr<Core::Util::SingleThreadDispatcher> IoDispatcher = {};
    std::shared_ptr<Core::Util::IFileSystem> FileSystem = {};    // the system's unless given
};

// The work of a FileJobStorage, for jobs of any type. Callers only queue work; the worker alone touches the files.
class JobFileQueue : public std::enable_shared_from_this<JobFileQueue> {
public:
    // The operations of the typed storage. An empty std::any is the empty job.
    struct JobHandlers {
        std::function<std::string(const std::any&)> Serialize;       // on the worker
        std::function<std::any(const std::string&)> Deserialize;     // on the worker
        std::function<void(const std::any&)> Loaded, StorageFull;    // on the main thread, never after Dispose
    };

    static constexpr std::size_t JobsPerFrame = 50;    // loaded jobs handed over in one frame

    // Disposes the queue that had this directory before. Reports a missing setting, and returns null.
    static std::shared_ptr<JobFileQueue> Create(const FileJobStorageSettings& settings, JobHandlers handlers);

    // A worker that drops nothing: the queue limits its writes itself, and must never lose a switch to a new file or a
    // deletion.
    static std::shared_ptr<Core::Util::SingleThreadDispatcher> MakeWorker();

    void Init();
    void Store(std::any job);
    int BeginBatch();
    void EndBatch(int batchId);
    void Dispose();    // blocks until all jobs are written
    bool IsDisposed() const { return _disposed; }
    int QueuedCount() const { return _queued; }

private:
    JobFileQueue(const FileJobStorageSettings& settings, JobHandlers handlers);
    bool IsRunning() const;    // reports an error when not
    int NextFreeBatchId() const;
    void OnWorker(std::function<void()> action);
    void OnMainThread(std::function<void()> action);

    // On the worker.
    void LoadJobs();
    void ReadNextOldFile();
    void HandOverNextJobs();
    void FinishOldFile();
    void OpenStream(int batchId);
    void SwitchToNewBatch(int batchId);
    void WriteCall(const std::any& job);
    bool TryOutput(const std::function<void()>& output, const std::string& failure, const std::any& job = {});

    const std::shared_ptr<Core::Util::ThreadDispatcherBase> _mainThreadDispatcher;
    const std::shared_ptr<Core::Util::SingleThreadDispatcher> _worker;
    const std::shared_ptr<const Core::Util::BatcherSettings> _batcherSettings;
    const JobHandlers _handlers;
    const std::string _path;
    std::atomic<bool> _initialized = false, _disposed = false;
    std::atomic<int> _queued = 0;                // writes that wait
    std::atomic<bool> _hasMissedJobs = false;    // since the old file was read, a job wasn't written

    std::mutex _batchMutex;    // for the batch ids below
    int _currentBatchId = 0;
    std::set<int> _unendedBatches;

    // The worker's own.
    BatchFiles _files;
    std::deque<std::string> _oldFiles;    // the first is being loaded
    std::deque<std::string> _oldLines;    // what is left of it
    int _damagedLines = 0;
};

}    // namespace Vantor::Orvik::Services::Common
