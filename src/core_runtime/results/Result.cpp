#include "core_runtime/results/Result.h"

#include <mutex>

#include "engine/base/errors.h"

namespace Vantor::Core::Util {

static std::mutex trackingMutex;
static std::vector<Result<>> trackedResults;

ErrorInfo<>::ErrorInfo(std::optional<std::string> message, std::shared_ptr<ErrorInfo> innerError,
                       std::exception_ptr exception)
    : Exception(std::move(exception)), InnerError(std::move(innerError)) {
    Message = message      ? *std::move(message)
              : InnerError ? InnerError->Message
              : Exception  ? engine::Describe(Exception).message
                           : "";
}

std::string ErrorInfo<>::ToString() const {
    if (Exception) {
        const engine::ErrorDetails details = engine::Describe(Exception);
        return engine::Format("Error={0}, Message={1}, Exception Type={2}, Exception Message={3}, Stack Trace: {4}",
                              ErrorText(), Message, details.type, details.message, details.trace);
    }
    return engine::Format("Error={0}, Message={1}.{2}", ErrorText(), Message,
                          InnerError ? "  Inner Error: \n" + InnerError->ToString() : "");
}

Result<>::Result(std::shared_ptr<Util::ErrorInfo<>> error) : Result() {
    _state->error = error ? std::move(error) : std::make_shared<Util::ErrorInfo<>>();
    AnyError.Raise(*this);
}

void Result<>::Track() const {
    std::lock_guard lock(trackingMutex);
    trackedResults.push_back(*this);
}

std::vector<Result<>> Result<>::DrainTrackedResults() {
    std::unique_lock lock(trackingMutex);
    const auto results = std::exchange(trackedResults, {});
    lock.unlock();
    for (const Result& result : results)
        if (!result.PeekSuccessful() && !result.IsErrorChecked()) UncheckedError.Raise(result);
    return results;
}

std::string Result<>::ToString() const { return PeekSuccessful() ? "Success" : "Error: " + _state->error->ToString(); }

}    // namespace Vantor::Core::Util
