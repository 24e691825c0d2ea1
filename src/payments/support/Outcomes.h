#pragma once
#include <exception>
#include <memory>
#include <optional>
#include <string>

#include "core_runtime/tasks/Outcomes.h"

namespace Vantor::Payments::IAP {

using PlainResult = Core::Util::Result<>;
using Failure = std::shared_ptr<Core::Util::ErrorInfo<>>;

inline Failure MakeFailure(std::string message, std::exception_ptr exception = {}) {
    return std::make_shared<Core::Util::ErrorInfo<>>(std::move(message), /*innerError=*/nullptr, std::move(exception));
}

// A result whose failures have a code. Derived records add what a success brings.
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

using Core::Tasks::Ended, Core::Tasks::FailureMessage, Core::Tasks::FaultMessage, Core::Tasks::Started,
    Core::Tasks::Succeeded;

// What log texts show in place of a receipt, a signature or a purchase token.
inline constexpr const char* Masked = "***";

}    // namespace Impl

}    // namespace Vantor::Payments::IAP
