/*
 * Answers both requests with NoStoreError. AnswerLater posts the result with its own copy of the
 * source, so the task is returned before it completes.
 */
#include "engine/device/review.h"

#include "engine/async/main_thread.h"

namespace engine {

Task<ReviewAnswer> Review::RequestFlow() { return AnswerLater({.error = NoStoreError}); }
Task<ReviewAnswer> Review::LaunchFlow(const std::string&) { return AnswerLater({.error = NoStoreError}); }

Task<ReviewAnswer> Review::AnswerLater(ReviewAnswer answer) {
    TaskSource<ReviewAnswer> source;
    mainThread.Post([source, answer = std::move(answer)] { source.SetResult(answer); });
    return source.Task();
}

}    // namespace engine
