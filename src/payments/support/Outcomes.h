#pragma once
#include <exception>
#include <memory>
#include <optional>
#include <string>

#include "core_runtime/results/Result.h"
#include "engine/async/task.h"

namespace Vantor::Payments::IAP {

using PlainResult = Core::Util::Result<>;
using Failure = std::shared_ptr<Core::Util::ErrorInfo<>>;

inline Failure MakeFailure(std::string message, std::exception_ptr exception = {}) {
    return std::make_shared<Core::Util::ErrorInfo<>>(std::move(message), nullptr, std::move(exception));
}

// A result with a code of its own kind. Derived records add what a success brings.
template <class Code> struct CodedResult : Core::Util::Result<Code> {
    explicit CodedResult(Code code, std::optional<std::string> message = {}, Failure innerError = {},
                         std::exception_ptr exception = {})
        : Core::Util::Result<Code>(std::make_shared<Core::Util::ErrorInfo<Code>>(
              code, std::move(message), std::move(innerError), std::move(exception))) {}

protected:
    CodedResult() = default;
};

// A task that has its result already.
template <class T> engine::Task<T> Finished(T result) { return engine::Task<T>::From(std::move(result)); }

namespace Impl {

inline PlainResult Failed(std::string message, std::exception_ptr exception = {}) {
    return PlainResult(MakeFailure(std::move(message), std::move(exception)));
}

// Ends with the task and never throws: the caller then looks at the task. A fault counts as seen.
engine::Task<> Ended(const engine::Task<>& task);
inline void Forget(const engine::Task<>& task) { static_cast<void>(Ended(task)); }

// The task that the call gives, or a faulted one when the call throws.
template <class Call> auto Started(Call call) -> decltype(call()) {
    try {
        return call();
    } catch (...) { return decltype(call())::Failed(std::current_exception()); }
}

// Of a task that has ended.
template <class T> bool Succeeded(const engine::Task<T>& task) {
    return task.IsCompleted() && task.Result().IsSuccessful();
}
std::optional<std::string> FaultMessage(const engine::Task<>& task);    // none unless it faulted
template <class T> std::string FailureMessage(const engine::Task<T>& task) {
    return task.IsCompleted() ? task.Result().ErrorInfo()->Message : FaultMessage(task).value_or("cancelled");
}

std::string MessageOf(const std::exception_ptr& exception);

// What log texts show in place of a receipt, a signature or a purchase token.
inline constexpr const char* Masked = "***";

}    // namespace Impl

}    // namespace Vantor::Payments::IAP
