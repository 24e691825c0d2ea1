#include "engine/scene/routine.h"

namespace engine {

bool Routine::Run() const {
    if (IsDone()) return false;
    const auto& inner = _handle.promise().inner;
    if (inner && inner->Run()) return true;
    _handle.resume();
    return !_handle.done();
}

bool Routine::Advance() {
    const bool goesOn = Run();
    if (_handle)
        if (const auto error = std::exchange(_handle.promise().error, nullptr)) std::rethrow_exception(error);
    return goesOn;
}

const Routine::Wait& Routine::Waiting() const {
    const promise_type* promise = &_handle.promise();
    while (promise->inner) promise = &promise->inner->_handle.promise();
    return promise->wait;
}

bool Routine::promise_type::InnerWait::await_ready() const { return !outer.inner->Run(); }

void Routine::promise_type::InnerWait::await_resume() const {
    std::exchange(outer.inner, nullptr)->Advance();    // it has ended: only its error can come of this
}

}    // namespace engine
