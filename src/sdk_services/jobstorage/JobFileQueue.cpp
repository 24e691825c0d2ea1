/*
 * Keeps jobs in batch files, with the file work done on one worker. Callers change only flags,
 * counters and batch ids, then queue an action, so the order of their calls is the order of the
 * file operations. Init loads what earlier runs left: the worker reads an old file, the main
 * thread hands out its jobs, the owner stores them again, and the old file is deleted once those
 * writes have run. Errors are logged and kept from the caller; _hasMissedJobs carries them to the
 * loading side, which then keeps the old file.
 */
#include "sdk_services/jobstorage/JobFileQueue.h"

#include <limits>
#include <map>

#include "core_runtime/results/MultiPreconditions.h"
#include "core_runtime/storage/FileSystem.h"
#include "engine/base/console.h"
#include "engine/base/format.h"
#include "sdk_services/jobstorage/JobLines.h"

namespace Vantor::Orvik::Services::Common {

namespace Preconditions = Core::ErrorHandling::Preconditions;

namespace {

// Makes this queue the directory's only user, and returns the earlier one.
std::shared_ptr<JobFileQueue> TakeOverDirectory(const std::string& path, const std::shared_ptr<JobFileQueue>& queue) {
    // The map holds weak pointers, so it keeps no queue alive, and entries of destroyed queues are
    // swept out at each call. The result is null if the directory had no living user.
    static std::mutex mutex;
    static std::map<std::string, std::weak_ptr<JobFileQueue>> instances;
    std::lock_guard lock(mutex);
    std::erase_if(instances, [](const auto& entry) { return entry.second.expired(); });
    return std::exchange(instances[path], queue).lock();
}

// No file error reaches the storage's owner.
bool TryFileWork(const std::function<void()>& work, const std::string& failure) try {
    work();
    return true;
} catch (const std::exception& error) {
    engine::console.Error(failure + " (" + error.what() + ")");
    return false;
}

}    // namespace

std::shared_ptr<Core::Util::SingleThreadDispatcher> JobFileQueue::MakeWorker() {
    return std::make_shared<Core::Util::SingleThreadDispatcher>(std::numeric_limits<int>::max());
}

std::shared_ptr<JobFileQueue> JobFileQueue::Create(const FileJobStorageSettings& settings, JobHandlers handlers) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNull(settings.MainThreadDispatcher, "mainThreadDispatcher");
    checks.False(settings.Path.empty(), "!string.IsNullOrEmpty(path)");
    checks.False(settings.FileName.empty(), "!string.IsNullOrEmpty(fileName)");
    checks.NotNull(settings.BatcherSettings, "batcherSettings");
    // An empty Serialize is how the typed storage passes on a missing serializer.
    checks.NotNull(handlers.Serialize, "serializer");
    if (!checks.IsSuccessful()) return nullptr;
    // The constructor is private, so std::make_shared can't call it. A shared pointer must own the
    // queue, as OnMainThread uses weak_from_this.
    const std::shared_ptr<JobFileQueue> queue(new JobFileQueue(settings, std::move(handlers)));
    // The earlier queue finishes its writes and closes its file before the new one can be
    // initialized and rename files. This runs outside the directory mutex, because Dispose blocks.
    if (const auto before = TakeOverDirectory(queue->_path, queue)) before->Dispose();
    return queue;
}

// "data" and "data/" with the job path "trackCalls" both give "data/trackCalls", so either
// spelling finds the same entry in TakeOverDirectory. _files is built from _path and must stay
// declared after it.
JobFileQueue::JobFileQueue(const FileJobStorageSettings& settings, JobHandlers handlers)
    : _mainThreadDispatcher(settings.MainThreadDispatcher)
    , _worker(settings.IoDispatcher ? settings.IoDispatcher : MakeWorker())
    , _batcherSettings(settings.BatcherSettings)
    , _handlers(std::move(handlers))
    , _path(settings.Path + (settings.Path.ends_with('/') ? "" : "/") + settings.JobPath)
    , _files(settings.FileSystem ? settings.FileSystem : std::make_shared<Core::Util::FileSystem>(), _path,
             settings.FileName) {}

// --- the caller's side

bool JobFileQueue::IsRunning() const {
    return Preconditions::True(_initialized && !_disposed, "initialized && !disposed");
}

// Dispose waits for the worker, so its actions may use the queue.
void JobFileQueue::OnWorker(std::function<void()> action) { _worker->Invoke(std::move(action)); }

void JobFileQueue::OnMainThread(std::function<void()> action) {
    // Tested here and again when the action runs, since Dispose may come in between. The weak
    // pointer lets a waiting action outlive the queue; once locked, it keeps the queue alive for
    // the action's raw this.
    if (_disposed || _mainThreadDispatcher->IsDisposed()) return;
    _mainThreadDispatcher->Invoke([weak = weak_from_this(), action = std::move(action)] {
        if (const auto queue = weak.lock(); queue && !queue->_disposed) action();
    });
}

void JobFileQueue::Init() {
    if (!Preconditions::True(!_initialized && !_disposed, "!initialized && !disposed")) return;
    _initialized = true;
    OnWorker([this] { LoadJobs(); });
}

void JobFileQueue::Store(std::any job) {
    const bool isJob = Preconditions::True(job.has_value(), "!job.Equals(default(TJob))");
    if (!IsRunning() || !isJob) return;
    // With a maximum of 100 and 100 writes waiting, the next job isn't written. The flag then
    // keeps the old file being loaded, as the job may have come from it.
    if (_queued >= _batcherSettings->MaxQueuedJobs) {
        _hasMissedJobs = true;
        return;
    }
    // Counted before it is queued, so the worker can't subtract first. The job being written still
    // counts.
    ++_queued;
    OnWorker([this, job = std::move(job)] {
        WriteCall(job);
        --_queued;
    });
}

// The file of a batch that has no answer must not be overwritten, unless every id is taken.
int JobFileQueue::NextFreeBatchId() const {
    // The caller holds _batchMutex. At most MaxConcurrentBatches candidates are tried; if each
    // still waits for its EndBatch, the next id is used anyway and its file is overwritten.
    const int highest = _batcherSettings->MaxConcurrentBatches;
    int id = _currentBatchId;
    for (int tried = 0; tried < highest; ++tried)
        if (id = NextBatchId(id, highest); !_unendedBatches.contains(id)) return id;
    return NextBatchId(_currentBatchId, highest);
}

int JobFileQueue::BeginBatch() {
    if (!IsRunning()) return 0;
    std::unique_lock lock(_batchMutex);
    const int begun = _currentBatchId;
    // Entered before the search, so the batch just begun isn't picked as the next one. The first
    // call returns 0, the id that LoadJobs opens.
    _unendedBatches.insert(begun);
    const int next = _currentBatchId = NextFreeBatchId();
    lock.unlock();
    // Queued behind the earlier stores, so their jobs still go to the file of the returned batch.
    OnWorker([this, next] { SwitchToNewBatch(next); });
    return begun;
}

void JobFileQueue::EndBatch(int batchId) {
    if (!IsRunning()) return;
    {
        std::lock_guard lock(_batchMutex);
        // The id is free at once, though its file still exists. When one thread makes both calls,
        // the deletion is queued before any switch that reuses the id, so it can't hit the new
        // file.
        _unendedBatches.erase(batchId);
    }
    OnWorker([this, batchId] {
        TryFileWork([&] { _files.DeleteBatch(batchId); },
                    engine::Format("Could not delete batchId {0}: {1}", batchId, _path));
    });
}

void JobFileQueue::Dispose() {
    // Set first: new calls are refused and loading stops, while writes already queued still run,
    // as WriteCall doesn't look at the flag. The closing action is queued behind them. A second
    // call returns at once.
    if (_disposed.exchange(true)) return;
    OnWorker([this] { TryFileWork([this] { _files.CloseAndTidy(); }, "Could not close the batch in " + _path); });
    _worker->WaitToFinish();
}

// --- loading. The worker and the main thread take turns, so each frame gets a few jobs. An old file goes only when the
// writes that its jobs caused have run.

void JobFileQueue::LoadJobs() {
    const bool isSetAside = TryFileWork(
        [this] {
            const auto paths = _files.SetAside();
            _oldFiles.assign(paths.begin(), paths.end());
        },
        "Error while getting a file list from the directory " + _path);
    // Opened before any old job is handed over, because the owner stores those again and they need
    // a file. Without it, jobs are skipped until the next batch opens one.
    if (isSetAside) OpenStream(0);    // else it might overwrite an old batch
    ReadNextOldFile();
}

void JobFileQueue::ReadNextOldFile() {
    // A file that can't be read is only taken off the list; it stays on the disk for the next run.
    // The same holds for the files left when the queue is disposed.
    for (; !_disposed && !_oldFiles.empty(); _oldFiles.pop_front()) {
        const auto read = [this] {
            // A negative setting would turn into a huge size, hence the lower bound of 0. More
            // lines than the queue accepts aren't loaded; the newest are taken.
            auto lines = _files.ReadLastLines(_oldFiles.front(), std::max(_batcherSettings->MaxQueuedJobs, 0));
            _oldLines.assign(std::move_iterator(lines.begin()), std::move_iterator(lines.end()));
        };
        if (!TryFileWork(read, "Error while loading jobs from file: " + _oldFiles.front())) continue;
        // From here on the flag speaks for this file alone.
        _hasMissedJobs = false;
        return HandOverNextJobs();
    }
}

void JobFileQueue::HandOverNextJobs() {
    std::vector<std::any> jobs;
    // Damaged lines are counted but don't use up the frame's share. 120 good lines go out as 50,
    // 50 and 20, and a fourth round finds none and finishes the file.
    for (; !_oldLines.empty() && jobs.size() < JobsPerFrame; _oldLines.pop_front()) {
        const std::string& line = _oldLines.front();
        std::any job = ValidateSerializedJobTextLine(line) ? std::any() : _handlers.Deserialize(line);
        if (job.has_value()) jobs.push_back(std::move(job));
        else ++_damagedLines;
    }
    if (jobs.empty()) return FinishOldFile();
    OnMainThread([this, jobs = std::move(jobs)] {
        // A handler may dispose the queue, so this is tested before each job.
        for (const std::any& job : jobs)
            if (!_disposed) _handlers.Loaded(job);
        // Queued after the handlers have run, so the next round comes behind the writes that they
        // stored.
        if (!_disposed) OnWorker([this] { HandOverNextJobs(); });
    });
}

void JobFileQueue::FinishOldFile() {
    const std::string path = std::move(_oldFiles.front());
    _oldFiles.pop_front();
    ReportDamagedJobs(std::exchange(_damagedLines, 0), path);
    // The new copies must be on the disk before the old file goes, or a crash could lose both. A
    // failed flush sets _hasMissedJobs, and the file stays for the next run.
    TryOutput([this] { _files.Flush(); }, "Could not flush the batch in " + _path);
    if (!_hasMissedJobs) TryFileWork([&] { _files.Delete(path); }, "Could not delete " + path);
    ReadNextOldFile();
}

// --- writing. After a failure the file is closed, and nothing is written until the next batch.

bool JobFileQueue::TryOutput(const std::function<void()>& output, const std::string& failure, const std::any& job) {
    bool isFull = false;
    const auto watched = [&] {
        try {
            output();
        } catch (const engine::FileError& error) {
            // Noted here and thrown on, because TryFileWork logs the error but doesn't return its
            // kind.
            isFull = error.kind == engine::FileError::Kind::DiskFull;
            throw;
        }
    };
    if (TryFileWork(watched, failure)) return true;
    _hasMissedJobs = true;
    _files.Close();
    if (isFull) {
        // Gives the space back, at the cost of the jobs already written to this batch. The job is
        // empty when opening or flushing failed.
        TryFileWork([this] { _files.DeleteCurrentBatch(); }, "Could not delete the batch in " + _path);
        OnMainThread([this, job] { _handlers.StorageFull(job); });
    }
    return false;
}

void JobFileQueue::OpenStream(int batchId) {
    TryOutput([&] { _files.Open(batchId); }, engine::Format("Error while opening stream for new batch: {0}", batchId));
}

void JobFileQueue::SwitchToNewBatch(int batchId) {
    // Forces the finished batch to the disk. If that fails, the new file is opened all the same,
    // so one bad batch doesn't stop the next.
    TryOutput([this] { _files.Flush(); },
              engine::Format("Error closing current stream while switching to new batch: {0}", batchId));
    OpenStream(batchId);
}

void JobFileQueue::WriteCall(const std::any& job) {
    static const std::string failure =
        "Could not write job to a file for backup, disabling future writes for the remainder of the batch.";
    // The file is closed after a failure, or was never opened. The flag makes FinishOldFile keep
    // the file that the job may have come from.
    if (!_files.IsOpen()) {
        _hasMissedJobs = true;
        return;
    }
    const auto write = [&] {
        std::string line = _handlers.Serialize(job);
        // A line that doesn't pass the check is left out and the file stays open, whereas an
        // exception from Serialize closes it like a failed write.
        if (!ValidateSerializedJobTextLine(line)) _files.Append(std::move(line));
    };
    TryOutput(write, failure, job);
}

}    // namespace Vantor::Orvik::Services::Common
