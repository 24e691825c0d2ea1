#pragma once
#include <cstdint>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "engine/base/value.h"

// What the storage and the network profiler have in common: counting bytes by target (a file, a URL) and by the scope
// of code that moved them.
namespace Vantor::Core::Util::TransferProfile {

struct Flow {
    std::uint64_t Bytes = 0, Transfers = 0;
    std::vector<std::uint64_t> BytesList;    // of each transfer; kept for targets only
};

struct Counts {
    Flow In, Out;
    std::set<std::string> TransferCallers;

    bool Any() const { return In.Transfers != 0 || Out.Transfers != 0; }
};

// Scopes and targets are in order of first use.
struct ProfilerState {
    struct Scope {
        std::string Uid, Name;
        std::uint64_t NumberOfCalls = 0;
        Counts Moved = {};
    };
    struct Target {
        std::string Id;
        Counts Moved = {};
    };
    std::vector<Scope> Scopes;
    std::vector<Target> Targets;
    Counts Total;
};

// Any thread; each has its own innermost scope.
class ScopeManager {
public:
    static std::string GetMethodId(std::string_view type, std::string_view method);

    ProfilerState SaveState() const;
    void SetState(ProfilerState state);
    void Reset() { SetState({}); }
    void Dispose();    // also forgets which scopes are open

    std::string CurrentScopeUid() const;    // empty outside of any scope
    void OnScopeBegin(const std::string& name, const std::string& uid);
    void OnScopeEnd(const std::string& previousUid);

protected:
    // Counts nothing without a target.
    void Register(Flow Counts::* direction, const std::string& target, std::uint64_t size, const std::string& caller);

private:
    mutable std::mutex _mutex;
    ProfilerState _state;
    std::map<std::thread::id, std::string> _openScopes;
};

// While it is open, its thread's transfers count for it. Close it on that thread.
class Scope {
public:
    Scope(const Scope&) = delete;
    ~Scope() { Dispose(); }
    void Dispose();
    bool IsDisposed() const { return !_manager; }

protected:
    Scope(ScopeManager& manager, const std::string& name, const std::string& uid);

private:
    ScopeManager* _manager;
    const std::string _parentUid;
};

// The words in which one of the profilers reports.
struct Wording {
    const char *heading, *targetsHeading, *targetLine;
    const char *in, *out, *target;
};

// What was counted up to one moment.
class ProfilingResult {
public:
    std::string ToString() const;

    static double GetMedianOfUlongs(const std::vector<std::uint64_t>& sorted);    // 0 for an empty list
    static double RoundToSignificantDigits(double number, int digits);            // halves to even

protected:
    ProfilingResult(ProfilerState state, const Wording& wording) : _state(std::move(state)), _wording(&wording) {}

    static std::string Print(const Counts& counts, const Wording& wording);

    // WithFigures and WithTotals add their figures to a record that NewRecord has begun.
    static engine::ValueMap NewRecord(const std::string& runId);
    engine::ValueMap WithFigures(engine::ValueMap record, const Counts& counts) const;
    engine::ValueMap WithTotals(engine::ValueMap record) const;

    ProfilerState _state;

private:
    const Wording* _wording;
};

}    // namespace Vantor::Core::Util::TransferProfile
