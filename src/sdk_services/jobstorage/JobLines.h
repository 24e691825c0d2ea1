#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core_runtime/util/TextOf.h"
#include "sdk_services/jobstorage/IBatchedJobStorage.h"

namespace Vantor::Orvik::Services::Common {

// Why the line can't be a job's; none when it can.
std::optional<std::string> ValidateSerializedJobTextLine(std::string_view line);

// The empty job for a damaged line.
template <class TJob> TJob ReadJobLine(const IJobSerializer<TJob>& serializer, const std::string& line) try {
    const std::size_t comma = line.rfind(',');
    if (comma == std::string::npos) return TJob();
    return serializer.Deserialize(line.substr(0, comma), line.substr(comma + 1));
} catch (const std::exception&) { return TJob(); }

// One line on the console, unless the count is zero.
void ReportDamagedJobs(int count, const std::string& place);

// Ids count from 0 to the number of concurrent batches, and then begin again.
inline int NextBatchId(int batchId, int maxConcurrentBatches) {
    return batchId < maxConcurrentBatches ? batchId + 1 : 0;
}

}    // namespace Vantor::Orvik::Services::Common
