#include "core_runtime/results/Assert.h"

#include <mutex>

namespace Vantor::Core::Util::Assert {

static std::mutex callbackMutex;
static std::function<void(const AssertionException&)> assertCallback;

void EnableAssertCallback(std::function<void(const AssertionException&)> callback) {
    std::lock_guard lock(callbackMutex);
    assertCallback = std::move(callback);
}

void DisableAssertCallback() { EnableAssertCallback(nullptr); }

void Raise(const std::string& message) {
    const AssertionException exception("Assertion Failed! " + message);
    std::lock_guard lock(callbackMutex);
    if (!assertCallback) throw exception;
    assertCallback(exception);
}

}  // namespace Vantor::Core::Util::Assert
