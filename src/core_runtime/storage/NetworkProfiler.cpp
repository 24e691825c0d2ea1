#include "core_runtime/storage/NetworkProfiler.h"

namespace Vantor::Core::Net::Profiling {

static constexpr TransferProfile::Wording NetworkWording = {
    .heading = "\nNetwork Profiling Results:\nTotal: {0}\n------------\nNetwork traffic per places in code:\n",
    .targetsHeading = "\n------------\nNetwork traffic per URLs:\n",
    .targetLine = "URL: \"{0}\" {1}\n",
    .in = "incoming",
    .out = "outgoing",
    .target = "url"};

NetworkProfilingResult::NetworkProfilingResult(ProfilerState state)
    : ProfilingResult(std::move(state), NetworkWording) {}

std::vector<NetworkScopeInfo> NetworkProfilingResult::NetworkScopeInfos() const {
    std::vector<NetworkScopeInfo> infos;
    for (const auto& scope : _state.Scopes) infos.push_back({scope.Name, scope.NumberOfCalls, {scope.Moved}});
    return infos;
}

std::optional<NetworkScopeInfo> NetworkProfilingResult::GetNetworkScopeInfo(std::string_view scopeName) const {
    for (const NetworkScopeInfo& info : NetworkScopeInfos())
        if (info.ScopeName == scopeName) return info;
    return {};
}

std::vector<UrlTrafficInfo> NetworkProfilingResult::UrlTrafficInfos() const {
    std::vector<UrlTrafficInfo> infos;
    for (const auto& [url, moved] : _state.Targets) infos.push_back({url, {moved}});
    return infos;
}

std::string NetworkProfilingResult::PrintTrafficInfo(const NetworkTrafficInfo& info) {
    return Print(info, NetworkWording);
}

std::vector<engine::ValueMap> NetworkProfilingResult::GetSummary(const std::string& runId,
                                                                 const std::string& profilingType,
                                                                 bool extended) const {
    std::vector<engine::ValueMap> records;
    engine::ValueMap start = NewRecord(runId);
    for (const auto& [url, moved] : _state.Targets) {
        if (!extended || !moved.Any()) continue;
        engine::ValueMap record = start;
        record.Set("url", url);
        record.Set("profilingType", profilingType);
        records.push_back(WithFigures(std::move(record), moved));
    }
    start.Set("profilingType", profilingType + "Summary");
    records.push_back(WithTotals(std::move(start)));
    return records;
}

NetworkScopeManager& NetworkScopeManager::NetworkScopeManagerInstance() {
    static NetworkScopeManager instance;
    return instance;
}

}    // namespace Vantor::Core::Net::Profiling
