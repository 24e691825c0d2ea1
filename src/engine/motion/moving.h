#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

namespace engine {

// What goes on in the frame's motion phase: tweens, delayed calls and clips, in the order started.
class Moving {
public:
    virtual ~Moving() = default;
    virtual void Step(double seconds) = 0;    // of game time; not in the frame that started it
    virtual bool IsOver() const = 0;

private:
    friend void StartMoving(const std::shared_ptr<Moving>&);
    friend void StepMotion();
    bool _isListed = false;
    std::int64_t _frame = 0;    // in which it was started
};

void StartMoving(const std::shared_ptr<Moving>& moving);    // also restarts one that is over
std::vector<std::shared_ptr<Moving>> AllMoving();
void StepMotion();

void Guarded(const std::function<void()>& action);    // exceptions are reported to the console; may be empty
constexpr double Hair = 1e-6;                         // seconds, for rounding errors in the sum of frame times

}    // namespace engine
