/*
 * Keeps the list of everything in motion and steps it once a frame. StartMoving adds to it, and
 * StepMotion drops what is over after all steps are done.
 */
#include "engine/motion/moving.h"

#include "engine/base/clock.h"
#include "engine/base/event.h"

namespace engine {

static std::vector<std::shared_ptr<Moving>> all;

void StartMoving(const std::shared_ptr<Moving>& moving) {
    // Marks the frame even for one already listed, which then keeps its place but skips this
    // frame's step.
    moving->_frame = clock.FrameCount();
    if (!std::exchange(moving->_isListed, true)) all.push_back(moving);
}

std::vector<std::shared_ptr<Moving>> AllMoving() { return all; }

void StepMotion() {
    for (std::size_t place = 0; place < all.size(); ++place) {    // it may grow meanwhile
        // A copy, since a step may add to the list and move its elements.
        const auto moving = all[place];
        if (!moving->IsOver() && moving->_frame != clock.FrameCount()) moving->Step(clock.Delta());
    }
    std::vector<std::shared_ptr<Moving>> over;    // freed after the loop, as destructors may start others
    std::erase_if(all, [&](const auto& moving) {
        if (!moving->IsOver()) return false;
        moving->_isListed = false;
        over.push_back(moving);
        return true;
    });
}

void Guarded(const std::function<void()>& action) {
    if (!action) return;
    try {
        action();
    } catch (...) { ReportException(); }
}

}    // namespace engine
