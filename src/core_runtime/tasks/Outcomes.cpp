#include "core_runtime/tasks/Outcomes.h"

#include "engine/base/errors.h"

namespace Vantor::Core::Tasks {

engine::Task<> Ended(const engine::Task<>& task) {
    const engine::TaskSource<> ended;
    task.WhenDone([ended, task] {
        task.Error();
        ended.SetResult();
    });
    return ended.Task();
}

std::optional<std::string> FaultMessage(const engine::Task<>& task) {
    const auto error = task.Error();
    return error ? std::optional(engine::Describe(error).message) : std::nullopt;
}

}    // namespace Vantor::Core::Tasks
