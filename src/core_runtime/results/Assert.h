#pragma once
#include <functional>
#include <optional>
#include <stdexcept>
#include <string_view>

#include "core_runtime/util/TextOf.h"
#include "engine/scene/routine.h"

namespace Vantor::Core::Util {

struct AssertionException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Like the preconditions, but a failed one throws, unless a callback takes it. A message is a format for the arguments
// after it.
namespace Assert {

using Message = std::optional<std::string_view>;

void EnableAssertCallback(std::function<void(const AssertionException&)> callback);
void DisableAssertCallback();
void Raise(const std::string& message);

template <class... Arguments> void Fail(Message message = {}, const Arguments&... arguments) {
    Raise(message ? engine::Format(*message, arguments...) : "Should not reach this point.");
}

template <class... Arguments> void True(bool statement, Message message = {}, const Arguments&... arguments) {
    if (!statement) Fail(message.value_or("Statement not true."), arguments...);
}
template <class... Arguments> void False(bool statement, Message message = {}, const Arguments&... arguments) {
    if (statement) Fail(message.value_or("Statement not false."), arguments...);
}
template <class Object, class... Arguments>
void Null(const Object& object, Message message = {}, const Arguments&... arguments) {
    if (object) Fail(message.value_or("Object is not null, when it's supposed to be null."), arguments...);
}
template <class Object, class... Arguments>
void NotNull(const Object& object, Message message = {}, const Arguments&... arguments) {
    if (!object) Fail(message.value_or("Object is null, when it's suppose to be not null."), arguments...);
}

template <class T, class U, class... Arguments>
void Equal(const T& expected, const U& actual, Message message = {}, const Arguments&... arguments) {
    if (expected == actual) return;
    if (message) Fail(message, arguments...);
    else Fail("{0} expected, but {1} actual.", TextOf(expected), TextOf(actual));
}
template <class T, class U, class... Arguments>
void NotEqual(const T& expected, const U& actual, Message message = {}, const Arguments&... arguments) {
    if (!(expected == actual)) return;
    if (message) Fail(message, arguments...);
    else Fail("{0} is equal to expected.", TextOf(actual));
}

// Same and NotSame take pointers.
template <class T, class U, class... Arguments>
void Same(const T& expected, const U& actual, Message message = {}, const Arguments&... arguments) {
    if (expected == actual) return;
    if (message) Fail(message, arguments...);
    else Fail("{0} expected, but is not same as {1} actual.", TextOf(expected), TextOf(actual));
}
template <class T, class U, class... Arguments>
void NotSame(const T& expected, const U& actual, Message message = {}, const Arguments&... arguments) {
    if (!(expected == actual)) return;
    if (message) Fail(message, arguments...);
    else Fail("{0} expected, but is same as {0} actual.", TextOf(expected));
}

// For conditions that become true later. It checks nothing.
inline engine::Routine Becomes(const auto&...) { co_return; }

}    // namespace Assert

}    // namespace Vantor::Core::Util
