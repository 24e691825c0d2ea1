/*
 * Grants permission through a posted call, so the caller holds the task before its answer.
 */
#include "engine/device/push.h"

#include "engine/async/main_thread.h"

namespace engine {

Task<PushPermission> Push::AskPermission() {
    TaskSource<PushPermission> answer;
    mainThread.Post([answer] { answer.SetResult(PushPermission::Authorized); });
    return answer.Task();
}

}    // namespace engine
