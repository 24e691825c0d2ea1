#include "core_runtime/results/Assert.h"

#include <mutex>

namespace Vantor::Core::Util::Assert {

static std::recursive_mutex callbackMutex;    // the callback may assert, or take itself away
static std::function<void(const AssertionException&)> assertCallback;

void EnableAssertCallback(std::function<void(const AssertionException&)> callback) {
    std::lock_guard lock(callbackMutex);
    assertCallback = std::move(callback);
}

void DisableAssertCallback() { EnableAssertCallback(nullptr); }

void Raise(const std::string& message) {
    const AssertionException exception("Assertion Failed! " + message);
    std::lock_guard lock(callbackMutex);
    const auto callback = assertCallback;
    if (!callback) throw exception;
    callback(exception);
}

}    // namespace Vantor::Core::Util::Assert
