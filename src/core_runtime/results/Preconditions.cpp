#include "core_runtime/results/Preconditions.h"

#include <atomic>
#include <memory>

#include "engine/base/format.h"

namespace Vantor::Core::ErrorHandling::Preconditions {

using Callback = std::function<void(const std::string&)>;

static std::atomic<std::shared_ptr<const Callback>> failCallback;

void EnablePreconditionFailCallback(Callback callback) {
    failCallback = callback ? std::make_shared<const Callback>(std::move(callback)) : nullptr;
}

void DisablePreconditionFailCallback() { EnablePreconditionFailCallback(nullptr); }

PreconditionsResult Fail(std::string_view defaultMessage, std::string_view message,
                         std::vector<engine::Value> arguments) {
    std::string text = "Precondition Failed! " + std::string(defaultMessage);
    if (!message.empty()) {
        arguments.emplace_back(defaultMessage);    // the message may use it, as its last argument
        text += ' ' + engine::FormatValuesOrRaw(engine::Culture::Invariant(), message, arguments);
    }
    if (const auto callback = failCallback.load()) (*callback)(text);
    return {std::move(text)};
}

}    // namespace Vantor::Core::ErrorHandling::Preconditions
