#pragma once
#include "core_runtime/platform/DeviceInfoBase.h"
#include "sdk_services/common/ServiceClientBase.h"
#include "sdk_services/log/ILogService.h"

namespace Vantor::Orvik::Services::Log {

struct QueuedLogResultEventArgs {
    LogBatchResult Result;
};

// Posts entries and metrics to the backend. What comes before a user is signed in waits for that. Made with
// std::make_shared. Only for the thread on which the client raises Ready.
class LogService : public LogServiceBase, public std::enable_shared_from_this<LogService> {
public:
    static constexpr std::size_t maxQueuedLogEntries = 256, maxQueuedPerformanceMetrics = 256;

    // A null `deviceInfo` means DeviceInfo::Instance(). The storage, if any, keeps the waiting entries; its owner
    // starts it. Without a client or settings it is disposed from the start.
    LogService(std::shared_ptr<Common::ServiceClientBase> serviceClient,
               std::shared_ptr<const Common::ServicesSettings> settings,
               std::shared_ptr<Core::Platform::DeviceInfoBase> deviceInfo = {},
               std::shared_ptr<LogJobStorage> fileQueueStorage = {});

    engine::Task<LogResult> Log(const std::string& level, const engine::ValueMap& entry) override;
    engine::Task<LogBatchResult> Log(const std::vector<LogEntry>& entries,
                                     const engine::ValueMap& batchModifiers) override;
    engine::Task<LogResult> LogPerformance(const MetricJob& metric) override;
    engine::Task<LogBatchResult> LogPerformance(const std::vector<MetricJob>& metrics) override;

    bool QueuesDisabled = false;    // everything is sent at once, signed in or not
    engine::SharedEvent<const QueuedLogResultEventArgs&> QueuedLogResultsReceived;

private:
    void OnDispose() override { _onReady.Cancel(); }
    bool SendsAtOnce() const { return QueuesDisabled || _serviceClient->HasUserAuth(); }
    bool QueueEntries(const std::vector<LogEntry>& entries);    // false when they don't all fit
    bool QueueMetrics(const std::vector<MetricJob>& metrics);
    void ListenForSession();
    void FlushQueues();
    void ReportFlush(const engine::Task<LogBatchResult>& sent, std::optional<int> storedBatch);

    std::string AppPath(const std::string& end) const;
    std::string MetricPath(const std::string& end) const;
    engine::Task<LogBatchResult> SendEntries(const std::vector<LogEntry>& entries, const engine::ValueMap& modifiers);
    engine::Task<LogBatchResult> SendMetrics(const std::vector<MetricJob>& metrics);
    template <class R> engine::Task<R> Post(const char* methodName, std::string path, engine::ValueMap body);

    const std::shared_ptr<Common::ServiceClientBase> _serviceClient;
    const std::shared_ptr<const Common::ServicesSettings> _settings;
    const std::shared_ptr<Core::Platform::DeviceInfoBase> _deviceInfo;
    const std::shared_ptr<LogJobStorage> _fileQueueStorage;
    std::vector<LogEntry> _queuedLogEntries;
    std::vector<MetricJob> _queuedPerformanceMetrics;
    engine::Subscription _onReady;
};

}    // namespace Vantor::Orvik::Services::Log
