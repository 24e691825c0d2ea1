/*
 * Reads how a task ended as plain values, so that callers need no catch.
 */
#include "payments/support/Outcomes.h"

#include "engine/base/errors.h"

namespace Vantor::Payments::IAP::Impl {

engine::Task<> Ended(const engine::Task<>& task) {
    const engine::TaskSource<> ended;
    task.WhenDone([ended, task] {
        // The error is not passed on: the returned task succeeds even when the given one failed.
        task.Error();
        ended.SetResult();
    });
    return ended.Task();
}

std::optional<std::string> FaultMessage(const engine::Task<>& task) {
    const auto error = task.Error();
    return error ? std::optional(MessageOf(error)) : std::nullopt;
}

std::string MessageOf(const std::exception_ptr& exception) { return engine::Describe(exception).message; }

}    // namespace Vantor::Payments::IAP::Impl
