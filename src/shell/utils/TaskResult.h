#pragma once
#include <memory>
#include <optional>
#include <utility>

#include "shell/events/Error.h"

namespace Tessaro {

// What an operation came to: a value, or why it didn't work.
template <class T> struct TaskResult {
    TaskResult() = default;
    TaskResult(T value) : SuccessValue(std::move(value)) {}
    TaskResult(const Tessaro::Error& error) : Error(error.Copy()) {}

    std::optional<T> SuccessValue;
    std::shared_ptr<const Tessaro::Error> Error;    // keeps its kind, such as WebError
};

}    // namespace Tessaro
