#include "shell/logging/FirebaseCrashReportService.h"

#include <deque>
#include <mutex>

#include "engine/base/errors.h"
#include "engine/device/crash_reports.h"
#include "shell/logging/Logger.h"

namespace Tessaro {
namespace {

template <class Call> void Guard(Call call) try { call(); } catch (...) {
    try {
        engine::crashReports->RecordException(std::current_exception());
    } catch (...) {}    // logging it would lead back here
}

}    // namespace

struct FirebaseCrashReportService::Lines {
    static constexpr std::size_t Most = 1000;

    std::mutex mutex;
    std::deque<std::string> waiting;
    bool isReady = false, isSending = false;

    void Add(const std::string& line) {
        {
            std::lock_guard lock(mutex);
            waiting.push_back(line);
            if (waiting.size() > Most) waiting.pop_front();
        }
        Send();
    }

    // One thread at a time, or the order would be lost; not under the lock, as what is called may write to the log.
    void Send() {
        std::unique_lock lock(mutex);
        if (!isReady || std::exchange(isSending, true)) return;
        while (!waiting.empty()) {
            const std::string line = std::move(waiting.front());
            waiting.pop_front();
            lock.unlock();
            if (!line.empty()) Guard([&] { engine::crashReports->Log(line); });
            lock.lock();
        }
        isSending = false;
    }
};

FirebaseCrashReportService::FirebaseCrashReportService() : _logs(std::make_shared<Lines>()) {
    const auto check = engine::crashReports->CheckDependencies();
    check.WhenDone([check, logs = _logs] {
        const std::string status =
            check.IsCompleted() ? engine::EnumName(check.Result()) : engine::Describe(check.Error()).message;
        if (status != engine::EnumName(engine::CrashReports::Status::Available)) {
            Logger::Error("Could not resolve all Firebase dependencies: {0}", status);
            return;
        }
        if (!engine::crashReports->HasDefaultApplication()) return;
        Logger::Info("Firebase app is ready!");
        {
            std::lock_guard lock(logs->mutex);
            logs->isReady = true;
        }
        logs->Send();
    });
}

void FirebaseCrashReportService::SetUser(const std::string& id) {
    Guard([&] { engine::crashReports->SetUserId(id); });
}

void FirebaseCrashReportService::Log(const std::string& message) { _logs->Add(message); }

void FirebaseCrashReportService::LogException(const std::exception_ptr& exception) {
    Guard([&] { engine::crashReports->RecordException(exception); });
}

}    // namespace Tessaro
