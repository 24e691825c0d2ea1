#include "core_runtime/tasks/QueloExtensions.h"

#include "core_runtime/tasks/TaskUtil.h"

namespace Vantor::Core::Tasks::QueloExtensions {

engine::Task<bool> Details::TimesOut(const engine::Task<>& task, engine::TimeSpan limit, const Dispatcher& dispatcher,
                                     const engine::CancellationToken& forceTimeout) {
    const engine::TaskSource<bool> timedOut;
    const engine::CancellationSource delayEnds;
    const auto forced = std::make_shared<engine::Subscription>();
    timedOut.Task().WhenDone([delayEnds, forced] { delayEnds.Cancel(); });    // keeps `forced` alive until the end
    task.WhenDone([timedOut] { timedOut.SetResult(false); });
    *forced = forceTimeout.WhenCancelled([timedOut] { timedOut.SetResult(true); });
    TaskUtil::Delay(limit, delayEnds.Token(), dispatcher).WhenDone([timedOut] { timedOut.SetResult(true); });
    return timedOut.Task();
}

void SafeWait(const engine::Task<>& task, engine::TimeSpan timeout) {
    if (engine::Wait(task, timeout)) task.Error();
}

}    // namespace Vantor::Core::Tasks::QueloExtensions
