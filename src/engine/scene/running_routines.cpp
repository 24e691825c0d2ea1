#include "engine/scene/running_routines.h"

#include <algorithm>
#include <optional>

#include "engine/base/clock.h"
#include "engine/base/event.h"

namespace engine {

struct RunningRoutines::Running {
    std::uint64_t number;
    Component* owner;
    std::optional<Routine> routine;    // none once it has ended
    bool stepping = false;
    bool stopped = false;
    std::int64_t frame = 0;    // in which it began to wait
    double due = 0;

    // A routine that stops itself runs on to its next wait, and is freed after that.
    void Stop() {
        stopped = true;
        if (!stepping) const auto ending = std::exchange(routine, std::nullopt);
    }

    // Goes on when `ready()`, up to the next wait.
    template <class Ready> void Step(Ready ready) {
        bool goesOn = false;
        stepping = true;
        try {
            goesOn = !ready() || routine->Advance();
        } catch (...) { ReportException(); }
        stepping = false;
        if (stopped || !goesOn) Stop();
    }

    void NoteWait() {
        if (!routine) return;
        const Routine::Wait& wait = routine->Waiting();
        frame = clock.FrameCount();
        due = wait.seconds + (wait.kind == Routine::Wait::Kind::Real ? clock.RealTime() : clock.Time());
    }

    bool IsDue() const {
        constexpr double hair = 1e-6;    // for rounding errors in the sum of frame times
        const Routine::Wait& wait = routine->Waiting();
        switch (wait.kind) {
            case Routine::Wait::Kind::EndOfFrame: return true;
            case Routine::Wait::Kind::Condition: return wait.isTrue();
            case Routine::Wait::Kind::Frame: return frame != clock.FrameCount();
            case Routine::Wait::Kind::Game: return frame != clock.FrameCount() && clock.Time() + hair >= due;
            case Routine::Wait::Kind::Real: return frame != clock.FrameCount() && clock.RealTime() + hair >= due;
        }
        return true;
    }
};

RunningRoutines::RunningRoutines() = default;
RunningRoutines::~RunningRoutines() = default;

std::uint64_t RunningRoutines::Start(Component* owner, Routine routine) {
    _running.push_back(std::make_unique<Running>(Running{++_lastNumber, owner, std::move(routine)}));
    Running& running = *_running.back();
    running.Step([] { return true; });
    running.NoteWait();
    return running.routine ? running.number : 0;
}

void RunningRoutines::Stop(std::uint64_t number) {
    const auto found =
        std::find_if(_running.begin(), _running.end(), [&](const auto& running) { return running->number == number; });
    if (found != _running.end()) (*found)->Stop();
}

// Destructors of a routine's locals may start other routines, so places are counted here, not iterated.
void RunningRoutines::StopOf(const std::function<bool(const Component&)>& owner) {
    for (std::size_t i = 0; i < _running.size(); ++i)
        if (Running& running = *_running[i]; !running.stopped && running.owner && owner(*running.owner)) running.Stop();
}

void RunningRoutines::StopAll() {
    for (std::size_t i = 0; i < _running.size(); ++i) _running[i]->Stop();
}

void RunningRoutines::Step() { StepWhere(false); }
void RunningRoutines::StepEndOfFrame() { StepWhere(true); }

void RunningRoutines::StepWhere(bool endOfFrame) {
    const std::size_t count = _running.size();    // those started meanwhile have run to their first wait
    for (std::size_t i = 0; i < count; ++i) {
        Running& running = *_running[i];
        if (!running.routine || (running.routine->Waiting().kind == Routine::Wait::Kind::EndOfFrame) != endOfFrame)
            continue;
        bool advanced = false;
        running.Step([&] { return advanced = running.IsDue(); });
        if (advanced) running.NoteWait();
    }
    std::erase_if(_running, [](const auto& running) { return !running->routine; });
}

}    // namespace engine
