#pragma once
#include <memory>
#include <string>

#include "engine/base/value.h"
#include "sdk_services/jobstorage/IBatchedJobStorage.h"

namespace Vantor::Orvik::Services::Log {

// One entry of the remote log. An empty level or source is reported, and leaves it empty.
struct LogEntry {
    LogEntry(std::string level, engine::ValueMap entry);
    LogEntry(const std::string& source,
             const std::string& level);    // a source that is no object becomes an error entry

    std::string SerializeData() const;
    friend bool operator==(const LogEntry& a, const LogEntry& b) { return a.SerializeData() == b.SerializeData(); }

    std::string Level;    // as "error"; without a comma
    engine::ValueMap Entry;
};

// An entry as it waits in batchers and storages.
using LogJob = std::shared_ptr<const LogEntry>;
using LogJobStorage = Common::IBatchedJobStorage<LogJob>;

// A deep copy: a storage's worker reads it while the caller goes on with its own.
LogJob MakeLogJob(const LogEntry& entry);

class LogJobSerializer : public Common::IJobSerializer<LogJob> {
public:
    std::string Serialize(const LogJob& job) const override { return job->SerializeData(); }
    LogJob Deserialize(const std::string& data, const std::string& additional) const override {
        return std::make_shared<LogEntry>(data, additional);
    }
};

}    // namespace Vantor::Orvik::Services::Log
