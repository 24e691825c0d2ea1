#pragma once
#include <optional>

#include "core_runtime/storage/TransferProfile.h"

// Bytes received and sent.
namespace Vantor::Core::Net::Profiling {

namespace TransferProfile = Util::TransferProfile;
using TransferProfile::ProfilerState;

struct NetworkTrafficInfo : TransferProfile::Counts {
    std::uint64_t IncomingTransferredBytes() const { return In.Bytes; }
    std::uint64_t OutgoingTransferredBytes() const { return Out.Bytes; }
    const std::vector<std::uint64_t>& IncomingBytesList() const { return In.BytesList; }
    const std::vector<std::uint64_t>& OutgoingBytesList() const { return Out.BytesList; }
    std::uint64_t IncomingTransfers() const { return In.Transfers; }
    std::uint64_t OutgoingTransfers() const { return Out.Transfers; }
    bool IsTrafficDetected() const { return Any(); }
};

struct NetworkScopeInfo {
    std::string ScopeName;
    std::uint64_t NumberOfCalls = 0;
    NetworkTrafficInfo TrafficInfo;
};

struct UrlTrafficInfo {
    std::string Url;
    NetworkTrafficInfo TrafficInfo;
};

class NetworkProfilingResult : public TransferProfile::ProfilingResult {
public:
    explicit NetworkProfilingResult(ProfilerState state);

    std::vector<NetworkScopeInfo> NetworkScopeInfos() const;
    std::optional<NetworkScopeInfo> GetNetworkScopeInfo(std::string_view scopeName) const;
    std::vector<UrlTrafficInfo> UrlTrafficInfos() const;
    NetworkTrafficInfo TotalTrafficInfo() const { return {_state.Total}; }

    static std::string PrintTrafficInfo(const NetworkTrafficInfo& info);

    // The totals; when extended, one record a URL before them.
    std::vector<engine::ValueMap> GetSummary(const std::string& runId, const std::string& profilingType,
                                             bool extended) const;
};

// Counts all transfers registered here, even if the profiler is off. `caller` comes from GetMethodId.
class NetworkScopeManager : public TransferProfile::ScopeManager {
public:
    static NetworkScopeManager& NetworkScopeManagerInstance();

    // Without the query, which may hold secrets.
    static std::string GetUrlId(const std::string& url) { return url.substr(0, url.find_first_of("?#")); }

    void RegisterNetworkIncomingTransfer(const std::string& url, std::uint64_t dataSize, const std::string& caller) {
        Register(&TransferProfile::Counts::In, GetUrlId(url), dataSize, caller);
    }
    void RegisterNetworkOutgoingTransfer(const std::string& url, std::uint64_t dataSize, const std::string& caller) {
        Register(&TransferProfile::Counts::Out, GetUrlId(url), dataSize, caller);
    }
    NetworkProfilingResult GetNetworkProfilingResult() const { return NetworkProfilingResult(SaveState()); }
};

struct NetworkScope : TransferProfile::Scope {
    NetworkScope(const std::string& name, const std::string& uid)
        : Scope(NetworkScopeManager::NetworkScopeManagerInstance(), name, uid) {}

    static std::string CurrentNetworkScopeUid() {
        return NetworkScopeManager::NetworkScopeManagerInstance().CurrentScopeUid();
    }
    static bool IsNetworkScope() { return !CurrentNetworkScopeUid().empty(); }
};

// Where requests would register their transfers. It is off in this client, and drops them.
namespace NetworkProfiler {

constexpr bool IsEnabled() { return false; }
constexpr bool TryActivate() { return false; }
inline void RegisterNetworkIncomingTransfer(std::string_view /*url*/, std::uint64_t /*dataSize*/) {}
inline void RegisterNetworkOutgoingTransfer(std::string_view /*url*/, std::uint64_t /*dataSize*/) {}

inline NetworkProfilingResult GetNetworkProfilingResult() {
    return NetworkScopeManager::NetworkScopeManagerInstance().GetNetworkProfilingResult();
}
inline ProfilerState SaveState() { return NetworkScopeManager::NetworkScopeManagerInstance().SaveState(); }
inline void SetState(const ProfilerState& state) { NetworkScopeManager::NetworkScopeManagerInstance().SetState(state); }
inline void Reset() { NetworkScopeManager::NetworkScopeManagerInstance().Reset(); }
inline void Dispose() { NetworkScopeManager::NetworkScopeManagerInstance().Dispose(); }

}    // namespace NetworkProfiler

}    // namespace Vantor::Core::Net::Profiling
