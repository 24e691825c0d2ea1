/*
 * Collects crash reports in memory, where a test can read them back. Ids and log lines share one
 * list and so keep their order among each other, while exceptions have a list of their own. Both
 * lists are reached only through Copy and Add, which take the mutex.
 */
#pragma once
#include <mutex>
#include <string>
#include <vector>

#include "engine/device/crash_reports.h"

namespace standin {

// Keeps what is reported. CheckDependencies ends when a test completes `dependencies`.
class CrashReports : public engine::CrashReports {
public:
    engine::TaskSource<Status> dependencies;
    bool hasDefaultApplication = true;

    // Returns a copy, as a reference would be read after the lock is gone.
    std::vector<std::string> Lines() const { return Copy(_lines); }    // "user 5", "log text"
    std::vector<std::exception_ptr> Exceptions() const { return Copy(_exceptions); }

    engine::Task<Status> CheckDependencies() override { return dependencies.Task(); }
    bool HasDefaultApplication() const override { return hasDefaultApplication; }
    void SetUserId(const std::string& id) override { Add(_lines, "user " + id); }
    void Log(const std::string& line) override { Add(_lines, "log " + line); }
    void RecordException(const std::exception_ptr& exception) override { Add(_exceptions, exception); }

private:
    template <class List> List Copy(const List& list) const {
        std::lock_guard lock(_mutex);
        return list;
    }
    template <class List> void Add(List& list, typename List::value_type item) {
        std::lock_guard lock(_mutex);
        list.push_back(std::move(item));
    }

    // Mutable, since the const getters lock it too.
    mutable std::mutex _mutex;
    std::vector<std::string> _lines;
    std::vector<std::exception_ptr> _exceptions;
};

}    // namespace standin
