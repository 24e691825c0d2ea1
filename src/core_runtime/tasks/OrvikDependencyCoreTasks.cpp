#include "core_runtime/tasks/OrvikDependencyCoreTasks.h"

#include "core_runtime/tasks/TaskUtil.h"

namespace Vantor::Core::Tasks {

void OrvikDependencyCoreTasks::Init(Orvik::Builder& builder) {
    builder.AddDecorator<Util::ThreadDispatcherBase>([](auto&, std::shared_ptr<Util::ThreadDispatcherBase> dispatcher) {
        TaskUtil::SetThreadDispatcherFactory([weak = std::weak_ptr(dispatcher)] { return weak.lock(); });
        return dispatcher;
    });
}

}    // namespace Vantor::Core::Tasks
