#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

namespace Vantor::Core::ErrorHandling {

// True when the check passed; otherwise it says why not.
struct PreconditionsResult {
    std::optional<std::string> ErrorMessage;

    operator bool() const { return !ErrorMessage; }
};

// Checks of arguments and state. A failed one never throws: it tells the callback, and the caller decides what follows.
// A message is a format for the arguments after it.
namespace Preconditions {

inline constexpr std::string_view TrueDefaultMessage = "Statement is not true.",
                                  FalseDefaultMessage = "Statement is not false.",
                                  NullObjectDefaultMessage = "Object is not null when it's supposed to be null.",
                                  NotNullObjectDefaultMessage = "Object is null when it's supposed to be not null.",
                                  NullStructDefaultMessage =
                                      "Nullable struct is not null when it's supposed to be null.",
                                  NotNullStructDefaultMessage =
                                      "Nullable struct is null when it's supposed to be not null.",
                                  NullOrEmptyDefaultMessage =
                                      "String is not null or empty when it's supposed to be null or empty.",
                                  NotNullOrEmptyDefaultMessage =
                                      "String is null or empty when it's supposed to be not null or empty.";

// Called on the thread of the failed check.
void EnablePreconditionFailCallback(std::function<void(const std::string&)> callback);
void DisablePreconditionFailCallback();
inline void SetEnableModalDialog(bool) {}    // there is no such dialog

PreconditionsResult Fail(std::string_view defaultMessage, std::string_view message,
                         std::vector<engine::Value> arguments);

template <class... Arguments>
PreconditionsResult CheckForFailure(bool ok, std::string_view defaultMessage, std::string_view message = {},
                                    const Arguments&... arguments) {
    if (ok) [[likely]]
        return {};
    return Fail(defaultMessage, message, {engine::Value(arguments)...});
}

// A text, or a pointer to one or an optional one.
template <class Text> bool IsNullOrEmpty(const Text& text) {
    if constexpr (requires { text->empty(); }) return !text || text->empty();
    else if constexpr (std::is_pointer_v<Text>) return !text || !*text;
    else return std::string_view(text).empty();
}

template <class... Arguments>
PreconditionsResult True(bool statement, std::string_view message = {}, const Arguments&... arguments) {
    return CheckForFailure(statement, TrueDefaultMessage, message, arguments...);
}
template <class... Arguments>
PreconditionsResult False(bool statement, std::string_view message = {}, const Arguments&... arguments) {
    return CheckForFailure(!statement, FalseDefaultMessage, message, arguments...);
}
template <class Object, class... Arguments>    // any kind of pointer, or a function
PreconditionsResult Null(const Object& object, std::string_view message = {}, const Arguments&... arguments) {
    return CheckForFailure(!object, NullObjectDefaultMessage, message, arguments...);
}
template <class Object, class... Arguments>
PreconditionsResult NotNull(const Object& object, std::string_view message = {}, const Arguments&... arguments) {
    return CheckForFailure(static_cast<bool>(object), NotNullObjectDefaultMessage, message, arguments...);
}
template <class T, class... Arguments>
PreconditionsResult NullStruct(const std::optional<T>& value, std::string_view message = {},
                               const Arguments&... arguments) {
    return CheckForFailure(!value, NullStructDefaultMessage, message, arguments...);
}
template <class T, class... Arguments>
PreconditionsResult NotNullStruct(const std::optional<T>& value, std::string_view message = {},
                                  const Arguments&... arguments) {
    return CheckForFailure(value.has_value(), NotNullStructDefaultMessage, message, arguments...);
}
template <class Text, class... Arguments>
PreconditionsResult NullOrEmpty(const Text& text, std::string_view message = {}, const Arguments&... arguments) {
    return CheckForFailure(IsNullOrEmpty(text), NullOrEmptyDefaultMessage, message, arguments...);
}
template <class Text, class... Arguments>
PreconditionsResult NotNullOrEmpty(const Text& text, std::string_view message = {}, const Arguments&... arguments) {
    return CheckForFailure(!IsNullOrEmpty(text), NotNullOrEmptyDefaultMessage, message, arguments...);
}

}    // namespace Preconditions

}    // namespace Vantor::Core::ErrorHandling
