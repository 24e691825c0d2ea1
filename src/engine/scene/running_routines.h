#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/routine.h"

namespace engine {

class Component;

// The running routines of all components, in the order started.
class RunningRoutines {
public:
    RunningRoutines();
    ~RunningRoutines();

    // Runs it to the first wait; returns 0 if it ended before. One without an owner ends with the scenes.
    std::uint64_t Start(Component* owner, Routine routine);
    void Stop(std::uint64_t number);
    void StopOf(const std::function<bool(const Component&)>& owner);
    void StopAll();

    void Step();    // those whose wait is over
    void StepEndOfFrame();

private:
    struct Running;
    void StepWhere(bool endOfFrame);

    std::vector<std::unique_ptr<Running>> _running;
    std::uint64_t _lastNumber = 0;
};

}    // namespace engine
