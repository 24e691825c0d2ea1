/*
 * Builds log entries from a level and a map or from stored JSON text, and writes them back as one
 * line that LogJobSerializer can restore.
 */
#include "sdk_services/log/LogEntry.h"

#include "core_runtime/json/Json.h"
#include "core_runtime/results/MultiPreconditions.h"
#include "core_runtime/util/CollectionsUtil.h"

namespace Vantor::Orvik::Services::Log {

LogEntry::LogEntry(std::string level, engine::ValueMap entry) {
    // Returns with both members empty, so the entry passed in is dropped along with the missing
    // level.
    if (!Core::ErrorHandling::Preconditions::False(level.empty(), "string.IsNullOrEmpty(level)")) return;
    Level = std::move(level);
    Entry = std::move(entry);
}

LogEntry::LogEntry(const std::string& source, const std::string& level) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.False(source.empty(), "string.IsNullOrEmpty(source)");
    checks.False(level.empty(), "string.IsNullOrEmpty(level)");
    if (!checks.IsSuccessful()) return;
    if (const auto object = Core::JsonUtil::Json::Deserialize(source).Map()) {
        Level = level;
        Entry = std::move(*object);
    } else {
        // An unreadable source isn't lost: its text and level travel on inside an error entry.
        Level = "error";
        Entry.Set("DeserializationError", "source = " + source + "; level = " + level);
    }
}

// The level goes last because JSON has commas of its own: {"a":1,"b":2},error is split at the last
// comma by ReadJobLine.
std::string LogEntry::SerializeData() const { return Core::JsonUtil::Json::Serialize(Entry) + "," + Level; }

LogJob MakeLogJob(const LogEntry& entry) {
    return std::make_shared<LogEntry>(entry.Level, Core::Util::CollectionsUtil::CloneDictionary(entry.Entry));
}

}    // namespace Vantor::Orvik::Services::Log
