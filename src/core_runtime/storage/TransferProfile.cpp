#include "core_runtime/storage/TransferProfile.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"

namespace Vantor::Core::Util::TransferProfile {

using engine::Format;

static double Mean(const Flow& flow) {
    return flow.Transfers == 0 ? 0 : static_cast<double>(flow.Bytes) / static_cast<double>(flow.Transfers);
}

std::string ScopeManager::GetMethodId(std::string_view type, std::string_view method) {
    return Format("{0}/{1}", type, method);
}

ProfilerState ScopeManager::SaveState() const {
    std::lock_guard lock(_mutex);
    return _state;
}

void ScopeManager::SetState(ProfilerState state) {
    std::lock_guard lock(_mutex);
    _state = std::move(state);
}

void ScopeManager::Dispose() {
    std::lock_guard lock(_mutex);
    _state = {};
    _openScopes.clear();
}

std::string ScopeManager::CurrentScopeUid() const {
    std::lock_guard lock(_mutex);
    const auto open = _openScopes.find(std::this_thread::get_id());
    return open == _openScopes.end() ? "" : open->second;
}

void ScopeManager::OnScopeBegin(const std::string& name, const std::string& uid) {
    std::lock_guard lock(_mutex);
    _openScopes[std::this_thread::get_id()] = uid;
    auto scope = std::ranges::find(_state.Scopes, uid, &ProfilerState::Scope::Uid);
    if (scope == _state.Scopes.end()) scope = _state.Scopes.insert(scope, {uid, name});
    ++scope->NumberOfCalls;
}

void ScopeManager::OnScopeEnd(const std::string& previousUid) {
    std::lock_guard lock(_mutex);
    if (previousUid.empty()) _openScopes.erase(std::this_thread::get_id());
    else _openScopes[std::this_thread::get_id()] = previousUid;
}

void ScopeManager::Register(Flow Counts::* direction, const std::string& target, std::uint64_t size,
                            const std::string& caller) {
    if (target.empty()) return;
    const auto count = [&](Counts& counts) {
        (counts.*direction).Bytes += size;
        ++(counts.*direction).Transfers;
    };
    const std::string uid = CurrentScopeUid();
    std::lock_guard lock(_mutex);
    count(_state.Total);

    // An open scope has no record after a reset.
    const auto scope = std::ranges::find(_state.Scopes, uid, &ProfilerState::Scope::Uid);
    if (!uid.empty() && scope != _state.Scopes.end()) {
        count(scope->Moved);
        scope->Moved.TransferCallers.insert(caller);
    }

    auto known = std::ranges::find(_state.Targets, target, &ProfilerState::Target::Id);
    if (known == _state.Targets.end()) known = _state.Targets.insert(known, {target});
    count(known->Moved);
    (known->Moved.*direction).BytesList.push_back(size);
    known->Moved.TransferCallers.insert(caller);
}

Scope::Scope(ScopeManager& manager, const std::string& name, const std::string& uid)
    : _manager(&manager), _parentUid(manager.CurrentScopeUid()) {
    manager.OnScopeBegin(name, uid);
}

void Scope::Dispose() {
    if (ScopeManager* manager = std::exchange(_manager, nullptr)) manager->OnScopeEnd(_parentUid);
}

std::string ProfilingResult::Print(const Counts& counts, const Wording& wording) {
    return Format("{6}={0} bytes ({1} transfers), {7}={2} bytes ({3} transfers), {6}_average={4} bytes, "
                  "{7}_average={5} bytes",
                  counts.Out.Bytes, counts.Out.Transfers, counts.In.Bytes, counts.In.Transfers, Mean(counts.Out),
                  Mean(counts.In), wording.out, wording.in);
}

std::string ProfilingResult::ToString() const {
    std::string text = Format(_wording->heading, Print(_state.Total, *_wording));
    for (const auto& scope : _state.Scopes)
        text +=
            Format("Place: \"{0}\" {1}, calls={2}\n", scope.Name, Print(scope.Moved, *_wording), scope.NumberOfCalls);
    text += _wording->targetsHeading;
    for (const auto& [id, moved] : _state.Targets) text += Format(_wording->targetLine, id, Print(moved, *_wording));
    return text + '\n';
}

double ProfilingResult::GetMedianOfUlongs(const std::vector<std::uint64_t>& sorted) {
    if (sorted.empty()) return 0;
    return (static_cast<double>(sorted[(sorted.size() - 1) / 2]) + static_cast<double>(sorted[sorted.size() / 2])) / 2;
}

double ProfilingResult::RoundToSignificantDigits(double number, int digits) {
    if (number == 0) return 0;
    // A power of ten below one isn't exact, so the number is multiplied or divided by one above.
    const double decimals = digits - std::floor(std::log10(std::abs(number))) - 1;
    const double power = std::pow(10.0, std::abs(decimals));
    return decimals >= 0 ? engine::RoundToEven(number * power) / power : engine::RoundToEven(number / power) * power;
}

engine::ValueMap ProfilingResult::NewRecord(const std::string& runId) {
    return {{"dateTime", engine::ValueText(engine::clock.LocalNow(), "o")}, {"runId", runId}};
}

engine::ValueMap ProfilingResult::WithFigures(engine::ValueMap record, const Counts& counts) const {
    constexpr int digits = 6;
    const auto addBytes = [&record](const std::string& name, const Flow& flow) {
        std::vector<std::uint64_t> sizes = flow.BytesList;
        std::ranges::sort(sizes);
        record.Set(name + "BytesTotal", flow.Bytes);
        record.Set(name + "BytesMin", sizes.empty() ? 0 : sizes.front());
        record.Set(name + "BytesMax", sizes.empty() ? 0 : sizes.back());
        record.Set(name + "BytesMean", RoundToSignificantDigits(Mean(flow), digits));
        record.Set(name + "BytesMedian", RoundToSignificantDigits(GetMedianOfUlongs(sizes), digits));
    };
    const std::string in = _wording->in, out = _wording->out, target = _wording->target;
    addBytes(in, counts.In);
    addBytes(out, counts.Out);
    record.Set(in + "Transfers", counts.In.Transfers);
    record.Set(out + "Transfers", counts.Out.Transfers);
    if (const auto& callers = counts.TransferCallers; !callers.empty())
        record.Set(target + "Callers", engine::ValueList(callers.begin(), callers.end()));
    return record;
}

engine::ValueMap ProfilingResult::WithTotals(engine::ValueMap record) const {
    const std::string in = _wording->in, out = _wording->out;
    record.Set(in + "BytesSummary", _state.Total.In.Bytes);
    record.Set(out + "BytesSummary", _state.Total.Out.Bytes);
    record.Set(in + "TransfersSummary", _state.Total.In.Transfers);
    record.Set(out + "TransfersSummary", _state.Total.Out.Transfers);
    return record;
}

}    // namespace Vantor::Core::Util::TransferProfile
