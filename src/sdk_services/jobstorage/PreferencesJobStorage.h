/*
 * Keeps jobs in numbered batches of text lines, so that those not yet delivered outlast a restart.
 * Init comes first and hands each job left from the last run to OnJobLoaded, whose handler is
 * expected to store it again. Store then adds to the current batch, BeginBatch closes that batch
 * and returns its id, and EndBatch deletes it once its jobs are dealt with. Calls before Init or
 * after Dispose fail a check and change nothing.
 */
#pragma once
#include "core_runtime/dispatch/BatcherSettings.h"
#include "core_runtime/results/MultiPreconditions.h"
#include "sdk_services/jobstorage/JobLines.h"
#include "sdk_services/jobstorage/PreferenceBatches.h"

namespace Vantor::Orvik::Services::Common {

// Jobs in a preference store. Synchronous, even the events of Init. Not thread-safe. If an argument is null, it is
// disposed from the start.
template <class TJob> class PreferencesJobStorage : public virtual IBatchedJobStorage<TJob> {
public:
    PreferencesJobStorage(std::shared_ptr<Core::Util::PreferencesBase> prefs,
                          std::shared_ptr<const Core::Util::BatcherSettings> batcherSettings, std::string prefsPrefix,
                          std::shared_ptr<const IJobSerializer<TJob>> serializer)
        : PrefsPrefix(std::move(prefsPrefix))
        , _prefs(std::move(prefs))
        , _batcherSettings(std::move(batcherSettings))
        , _serializer(std::move(serializer))
        , _batches(_prefs, PrefsPrefix) {
        // The checks look at the members, as the parameters have been moved from by now.
        Core::ErrorHandling::MultiPreconditions checks;
        checks.NotNull(_prefs, "prefs");
        checks.NotNull(_batcherSettings, "batcherSettings");
        checks.NotNull(_serializer, "serializer");
        _disposed = !checks.IsSuccessful();
    }

    const std::string PrefsPrefix;
    int MaxCallsPerBatch = 100;
    bool SavePreferences = true;    // after every change

    bool IsDisposed() const override { return _disposed; }

    void Init() override {
        Core::ErrorHandling::MultiPreconditions checks;
        checks.True(!_initialized && !_disposed, "!initialized && !disposed");
        checks.True(this->OnJobLoaded.HasHandlers(), "OnJobLoaded");
        if (!checks.IsSuccessful()) return;
        // Set before the loop: a handler that stores a loaded job calls Store while Init still
        // runs, and would be refused otherwise.
        _initialized = true;
        int damaged = 0;
        // TakeAll first deletes all keys, as the event's handler stores each job again.
        for (const std::string& line : _batches.TakeAll(_batcherSettings->MaxConcurrentBatches)) {
            const TJob job = ReadJobLine(*_serializer, line);
            if (Core::Util::IsAbsent(job)) ++damaged;
            else this->OnJobLoaded.RaiseGuarded({job});
        }
        ReportDamagedJobs(damaged, PrefsPrefix);
    }

    void Store(TJob job) override {
        // Evaluated before the state check, so an absent job is reported even when the storage
        // isn't running.
        const bool isJob =
            Core::ErrorHandling::Preconditions::False(Core::Util::IsAbsent(job), "!job.Equals(default(TJob))");
        if (!IsRunning("Store: initialized && !disposed") || !isJob) return;
        // The serializer runs inside Change too, so a std::exception it throws is reported and the
        // job isn't stored.
        Change([&] { _batches.Append(_currentBatchId, _serializer->Serialize(job), MaxCallsPerBatch); });
    }

    // With 2 concurrent batches the ids run 0, 1, 2, 0. The first call returns 0, and later jobs
    // go to batch 1, so EndBatch(0) can't delete them. An id that comes round again loses the
    // lines it still has, through Restart.
    int BeginBatch() override {
        if (!IsRunning("BeginBatch: initialized && !disposed")) return 0;
        const int next = NextBatchId(_currentBatchId, _batcherSettings->MaxConcurrentBatches);
        _batches.Restart(next);
        return std::exchange(_currentBatchId, next);
    }

    void EndBatch(int batchId) override {
        if (IsRunning("EndBatch: initialized && !disposed")) Change([&] { _batches.Delete(batchId); });
    }

    // Saves at the first call only. A storage that lacked an argument is disposed already, so a
    // null _prefs isn't touched.
    void Dispose() override {
        if (!std::exchange(_disposed, true) && SavePreferences) _prefs->Save();
    }

private:
    bool IsRunning(std::string_view check) const {
        return Core::ErrorHandling::Preconditions::True(_initialized && !_disposed, check);
    }

    // No failure reaches the owner.
    template <class Action> void Change(Action action) try {
        action();
        if (SavePreferences) _prefs->Save();
    } catch (const std::exception&) { engine::ReportException(); }

    const std::shared_ptr<Core::Util::PreferencesBase> _prefs;
    const std::shared_ptr<const Core::Util::BatcherSettings> _batcherSettings;
    const std::shared_ptr<const IJobSerializer<TJob>> _serializer;
    // Must stay below _prefs, from which it is built: members are initialized in the order of
    // their declaration.
    PreferenceBatches _batches;
    int _currentBatchId = 0;
    bool _initialized = false, _disposed = false;
};

}    // namespace Vantor::Orvik::Services::Common
