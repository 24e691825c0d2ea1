/*
 * Lets callers combine, convert and unwrap results without writing the success check themselves.
 * The source result is left in place, and the outcome comes back as a result or as a plain value.
 * A mapper or handler runs only for the outcome it belongs to, so a failed result never reaches
 * the success function.
 */
#pragma once
#include <stdexcept>

#include "core_runtime/results/Result.h"

namespace Vantor::Core::Util {

// Combine and convert results with a value. All of these mark it as checked.
namespace ResultExtensions {

template <class TValue, class TError>
Result<TValue, TError> And(const Result<TValue, TError>& result, const Result<TValue, TError>& other) {
    // Both results exist before the call, so a failed first one doesn't save the work behind the
    // second. If both failed, the first error is returned.
    return result.IsSuccessful() ? other : result;
}
template <class TValue, class TError>
Result<TValue, TError> Or(const Result<TValue, TError>& result, const Result<TValue, TError>& other) {
    return result.IsSuccessful() ? result : other;
}

template <class TValue, class TError, class Mapper> auto Map(const Result<TValue, TError>& result, Mapper&& mapper) {
    using Mapped = Result<std::decay_t<std::invoke_result_t<Mapper, const TValue&>>, TError>;
    // The error goes over whole, with the details that MapError drops. The decay lets a mapper
    // return a reference: one giving `const std::string&` makes a result that holds a
    // `std::string`.
    return result.IsSuccessful() ? Mapped::Success(mapper(result.SuccessValue())) : Mapped::Error(result.ErrorInfo());
}
template <class TValue, class TError,
          class Mapper>    // drops the old error's message, inner error and exception
auto MapError(const Result<TValue, TError>& result, Mapper&& mapper) {
    using Mapped = Result<TValue, std::decay_t<std::invoke_result_t<Mapper, TError>>>;
    return result.IsSuccessful() ? Mapped::Success(result.SuccessValue()) : Mapped::Error(mapper(result.ErrorValue()));
}

template <class TValue, class TError, class OnSuccess, class OnError>    // returns the called function's result
auto Match(const Result<TValue, TError>& result, OnSuccess&& onSuccess, OnError&& onError) {
    // Both functions must return types that a conditional expression can join, or both return
    // void.
    return result.IsSuccessful() ? onSuccess(result.SuccessValue()) : onError(result.ErrorValue());
}

template <class TValue, class TError> TValue SuccessOrElse(const Result<TValue, TError>& result, TValue other) {
    // The caller computes `other` even when it isn't needed.
    return result.IsSuccessful() ? result.SuccessValue() : std::move(other);
}
template <class TValue, class TError> TValue SuccessOrDefault(const Result<TValue, TError>& result) {
    return result.GetValueOrDefaultOnError();
}
template <class TValue, class TError> TValue SuccessOrThrow(const Result<TValue, TError>& result) {
    // The exception has a fixed text and carries nothing of the result's error.
    return result.IsSuccessful() ? result.SuccessValue() : throw std::runtime_error("Result was not successful.");
}

}    // namespace ResultExtensions

namespace ResultHelper {

template <std::derived_from<Result<>> AnyResult> AnyResult DropErrors(AnyResult result) {
    // Works on the by-value parameter and returns the caller's own derived type, not a bare
    // `Result<>`.
    result.DiscardErrors();
    return result;
}

}    // namespace ResultHelper

}    // namespace Vantor::Core::Util
