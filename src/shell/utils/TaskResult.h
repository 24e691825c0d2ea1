#pragma once
#include <optional>
#include <utility>

#include "shell/events/Error.h"

namespace Tessaro {

// What an operation came to: a value, or why it didn't work.
template <class T> struct TaskResult {
    TaskResult() = default;
    TaskResult(T value) : SuccessValue(std::move(value)) {}
    TaskResult(Tessaro::Error error) : Error(std::move(error)) {}

    std::optional<T> SuccessValue;
    std::optional<Tessaro::Error> Error;
};

}    // namespace Tessaro
