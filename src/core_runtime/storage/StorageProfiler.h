#pragma once
#include <optional>

#include "core_runtime/storage/TransferProfile.h"

// Bytes read from files and written to them.
namespace Vantor::Core::Util::Storage::Profiling {

using TransferProfile::ProfilerState;

struct StorageTransferInfo : TransferProfile::Counts {
    std::uint64_t InputBytes() const { return In.Bytes; }
    std::uint64_t OutputBytes() const { return Out.Bytes; }
    const std::vector<std::uint64_t>& InputBytesList() const { return In.BytesList; }
    const std::vector<std::uint64_t>& OutputBytesList() const { return Out.BytesList; }
    std::uint64_t InputTransfers() const { return In.Transfers; }
    std::uint64_t OutputTransfers() const { return Out.Transfers; }
    bool IsTransferDetected() const { return Any(); }
};

struct StorageScopeInfo {
    std::string ScopeName;
    std::uint64_t NumberOfCalls = 0;
    StorageTransferInfo TransferInfo;
};

struct FileTransferInfo {
    std::string FileName;
    StorageTransferInfo TransferInfo;
};

class StorageProfilingResult : public TransferProfile::ProfilingResult {
public:
    explicit StorageProfilingResult(ProfilerState state);

    std::vector<StorageScopeInfo> StorageScopeInfos() const;
    std::optional<StorageScopeInfo> GetStorageScopeInfo(std::string_view scopeName) const;
    std::vector<FileTransferInfo> FileTransferInfos() const;
    StorageTransferInfo TotalTransferInfo() const { return {_state.Total}; }

    static std::string PrintTransferInfo(const StorageTransferInfo& info);
    std::vector<engine::ValueMap> GetSummary(const std::string& runId) const;    // one record a file, then the totals
};

// Counts all transfers registered here, even if the profiler is off. `caller` comes from GetMethodId.
class StorageScopeManager : public TransferProfile::ScopeManager {
public:
    static StorageScopeManager& StorageScopeManagerInstance();
    static std::string GetFileId(const std::string& path);    // the full path; empty when there is none

    void RegisterStorageInputTransfer(const std::string& file, std::uint64_t dataSize, const std::string& caller) {
        Register(&TransferProfile::Counts::In, GetFileId(file), dataSize, caller);
    }
    void RegisterStorageOutputTransfer(const std::string& file, std::uint64_t dataSize, const std::string& caller) {
        Register(&TransferProfile::Counts::Out, GetFileId(file), dataSize, caller);
    }
    StorageProfilingResult GetStorageProfilingResult() const { return StorageProfilingResult(SaveState()); }
};

struct StorageScope : TransferProfile::Scope {
    StorageScope(const std::string& name, const std::string& uid)
        : Scope(StorageScopeManager::StorageScopeManagerInstance(), name, uid) {}

    static std::string CurrentStorageScopeUid() {
        return StorageScopeManager::StorageScopeManagerInstance().CurrentScopeUid();
    }
    static bool IsStorageScope() { return !CurrentStorageScopeUid().empty(); }
};

// Where file operations register their transfers. It is off in this client, and drops them.
namespace StorageProfiler {

constexpr bool IsEnabled() { return false; }
constexpr bool TryActivate() { return false; }
inline void RegisterStorageInputTransfer(std::string_view /*file*/, std::uint64_t /*dataSize*/) {}
inline void RegisterStorageOutputTransfer(std::string_view /*file*/, std::uint64_t /*dataSize*/) {}

inline StorageProfilingResult GetStorageProfilingResult() {
    return StorageScopeManager::StorageScopeManagerInstance().GetStorageProfilingResult();
}
inline ProfilerState SaveState() { return StorageScopeManager::StorageScopeManagerInstance().SaveState(); }
inline void SetState(const ProfilerState& state) { StorageScopeManager::StorageScopeManagerInstance().SetState(state); }
inline void Reset() { StorageScopeManager::StorageScopeManagerInstance().Reset(); }
inline void Dispose() { StorageScopeManager::StorageScopeManagerInstance().Dispose(); }

}    // namespace StorageProfiler

}    // namespace Vantor::Core::Util::Storage::Profiling
