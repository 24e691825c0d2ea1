#include "core_runtime/storage/StorageProfiler.h"

#include <filesystem>

namespace Vantor::Core::Util::Storage::Profiling {

static constexpr TransferProfile::Wording StorageWording = {
    .heading = "\nStorage Profiling Results:\nTotal: {0}\n------------\nStorage transfer per places in code:\n",
    .targetsHeading = "\n------------\nStorage transfer per files:\n",
    .targetLine = "File: \"{0}\" {1}\n",
    .in = "input",
    .out = "output",
    .target = "file"};

StorageProfilingResult::StorageProfilingResult(ProfilerState state)
    : ProfilingResult(std::move(state), StorageWording) {}

std::vector<StorageScopeInfo> StorageProfilingResult::StorageScopeInfos() const {
    std::vector<StorageScopeInfo> infos;
    for (const auto& scope : _state.Scopes) infos.push_back({scope.Name, scope.NumberOfCalls, {scope.Moved}});
    return infos;
}

std::optional<StorageScopeInfo> StorageProfilingResult::GetStorageScopeInfo(std::string_view scopeName) const {
    for (const StorageScopeInfo& info : StorageScopeInfos())
        if (info.ScopeName == scopeName) return info;
    return {};
}

std::vector<FileTransferInfo> StorageProfilingResult::FileTransferInfos() const {
    std::vector<FileTransferInfo> infos;
    for (const auto& [file, moved] : _state.Targets) infos.push_back({file, {moved}});
    return infos;
}

std::string StorageProfilingResult::PrintTransferInfo(const StorageTransferInfo& info) {
    return Print(info, StorageWording);
}

std::vector<engine::ValueMap> StorageProfilingResult::GetSummary(const std::string& runId) const {
    std::vector<engine::ValueMap> records;
    engine::ValueMap start = NewRecord(runId);
    for (const auto& [file, moved] : _state.Targets) {
        if (!moved.Any()) continue;
        engine::ValueMap record = start;
        record.Set("profilingType", "storageProfiling");
        record.Set("file", file);
        records.push_back(WithFigures(std::move(record), moved));
    }
    start.Set("profilingType", "storageProfilingSummary");
    records.push_back(WithTotals(std::move(start)));
    return records;
}

StorageScopeManager& StorageScopeManager::StorageScopeManagerInstance() {
    static StorageScopeManager instance;
    return instance;
}

std::string StorageScopeManager::GetFileId(const std::string& path) {
    std::error_code unknown;
    return std::filesystem::absolute(path, unknown).lexically_normal().string();
}

}    // namespace Vantor::Core::Util::Storage::Profiling
