#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

namespace engine {

// What goes on in the frame's motion phase: tweens, delayed calls and clips, in the order in which they were started.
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

void StartMoving(const std::shared_ptr<Moving>& moving);    // one that is over too, again
std::vector<std::shared_ptr<Moving>> AllMoving();
void StepMotion();    // the frame's phase

void Guarded(const std::function<void()>& action);    // what it throws is reported to the console; none does nothing
constexpr double Hair = 1e-6;                         // seconds by which a sum of frames may miss the moment

}    // namespace engine
